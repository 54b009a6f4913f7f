import { DatabaseSync } from 'node:sqlite';
import { CONTAS } from './dados/contas.ts';
import { geraConta } from './dados/gera-conta.ts';

/* `npx node demo/grava-conta.ts sap sap.db` writes what a device of the account holds, and prints the account itself. */

const [identificadorConta, arquivo] = process.argv.slice(2);
const conta = CONTAS.find((outra) => outra.identificadorConta === identificadorConta);
if (!conta || !arquivo) throw new Error('Diga uma conta da demonstração e um arquivo.');
const vendas = new DatabaseSync(arquivo);
vendas.exec('PRAGMA synchronous = OFF; PRAGMA journal_mode = OFF');
geraConta({ vendas, agenda: new DatabaseSync(':memory:') }, { conta, escala: 'normal', hoje: new Date() });
vendas.close();
console.log(JSON.stringify(conta));

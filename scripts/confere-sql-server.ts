import { readFileSync } from 'node:fs';
import antlr, { type TSqlParserListener } from 'antlr4ts-sql';

/* Reads the statements that the unit tests have written to a file, and names those that SQL Server would refuse. */

/** The grammar takes any name for a function. These are there, and the translation uses them. */
const FUNCOES = /^(LEN|LOWER|NCHAR|OBJECT_ID|REPLACE|ROUND|SUBSTRING|TRIM|UPPER)$/i;

const gramatica = new antlr.antlr4tsSQL(antlr.SQLDialect.TSQL);

const linhas = readFileSync(process.argv[2], 'utf8').trimEnd().split('\n');
const comandos = new Map(linhas.map((linha) => JSON.parse(linha) as [string, string]));
const recusados = [...comandos].flatMap(([sql, traduzido]) => {
  const erro = erroDe(traduzido);
  return erro ? [`${erro}\n  ${sql}\n  ${traduzido}\n`] : [];
});
console.log(recusados.join('\n') || `${comandos.size} comandos sem erro`);
process.exitCode = recusados.length ? 1 : 0;

function erroDe(sql: string): string | undefined {
  const erros: string[] = [];
  const deSintaxe = {
    syntaxError: (_: unknown, _simbolo: unknown, _linha: number, coluna: number) => {
      erros.push(
        `Não se espera ${sql.slice(coluna, coluna + 20) || 'o fim'} depois de ${sql.slice(0, coluna).slice(-40)}`,
      );
    },
  };
  const leitor = gramatica.getParser(gramatica.getTokens(sql, [deSintaxe]), [deSintaxe]);
  const deFuncoes: TSqlParserListener = {
    exitScalar_function_name: ({ start }) => {
      const nome = sql.slice(start.startIndex, start.stopIndex + 1);
      if (!FUNCOES.test(nome)) erros.push(`A função ${nome} não existe`);
    },
  };
  antlr.ParseTreeWalker.DEFAULT.walk(deFuncoes, gramatica.getParseTree(leitor));
  return erros[0];
}

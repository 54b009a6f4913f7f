import { soma } from '../../../public/util/soma';
import type { Coluna } from './coluna';

interface QuantidadeAchada {
  quantidades: readonly Coluna[];
  caixas?: Coluna;
  possiveis: readonly Coluna[];
}

/** The column to read, and those between which the seller may choose. */
interface Melhor {
  melhor?: Coluna;
  possiveis: readonly Coluna[];
}

export function quantidadeComTitulo(livres: readonly Coluna[], escolhida: string): QuantidadeAchada {
  const inteiras = livres.filter(({ quantidades }) => quantidades >= 0.5).map(comNome);
  const aEscolher = inteiras.filter((coluna) => papel(coluna) !== 'alheio' && !ehCodigo(coluna));
  const doVendedor = inteiras.find(({ nome }) => nome === escolhida);
  const caixas = inteiras.find((coluna) => papel(coluna) === 'caixas');
  const lojas = lojasDe(aEscolher.filter((coluna) => coluna !== caixas && livres.includes(coluna)));
  if (lojas.length && !doVendedor) return { quantidades: lojas, possiveis: [] };
  const conta = pelaConta(livres);
  const { melhor, possiveis } = peloTitulo(livres, aEscolher, conta) ?? soPelosNumeros(aEscolher, conta, caixas);
  const achada = doVendedor ?? (melhor && (emUnidades(melhor, livres, conta) ?? melhor));
  return {
    quantidades: achada ? [achada] : [],
    caixas: doVendedor || (achada && achada === conta) ? undefined : caixas,
    possiveis,
  };
}

/** "Qtd", "Un/cx" and "Total": boxes, what each of them holds, and the units that makes. */
function emUnidades(caixas: Coluna, livres: readonly Coluna[], conta: Coluna | undefined): Coluna | undefined {
  if (conta?.titulo?.papel === 'total' && conta.titulo.emUnidades) return conta;
  const conteudos = livres.filter((coluna) => coluna.titulo?.porCaixa || papel(coluna) === 'caixas');
  return livres.find(
    (total) => papel(total) === 'total' && conteudos.some((conteudo) => multiplica(caixas, conteudo, total)),
  );
}

/** The column whose title says most clearly what was ordered; undefined where none does. */
function peloTitulo(
  livres: readonly Coluna[],
  aEscolher: readonly Coluna[],
  conta: Coluna | undefined,
): Melhor | undefined {
  const comTitulo = livres
    .filter((coluna) => ['quantidade', 'unidade'].includes(papel(coluna) ?? ''))
    .filter((coluna) => coluna.quantidades > 0 || coluna.emPalavras >= 0.5)
    .filter((coluna) => coluna.titulo!.peso > 0)
    // Of equal titles the last one is this order's: what was ordered before stands in front of it.
    .sort((a, b) => b.titulo!.peso - a.titulo!.peso || a.alheias - b.alheias || b.i - a.i);
  const pedidas = comTitulo.filter((coluna) => !ehNumeroDoPedido(coluna, comTitulo.length > 1));
  const melhor = pedidas.find((coluna) => coluna === conta && pedidas[0].titulo!.peso < 4) ?? pedidas.at(0);
  if (!melhor) return undefined;
  const { peso } = melhor.titulo!;
  if (peso < 2) return { melhor, possiveis: aEscolher };
  const rivais = pedidas.filter(
    (outra) =>
      outra !== melhor && peso < 4 && outra.titulo!.peso > 1 && outra.quantidades > 0 && !iguais(outra, melhor),
  );
  return { melhor, possiveis: rivais.length ? [melhor, ...rivais].sort((a, b) => a.i - b.i) : [] };
}

function ehCodigo(coluna: Coluna): boolean {
  const { papel, soCodigo } = coluna.titulo ?? {};
  return (papel === 'codigo' || papel === 'nome') && (soCodigo === true || ehCodigoProprio(coluna));
}

/** The only numbers under a title that nobody knows are most likely ordered; the seller sees from where they are. */
function soPelosNumeros(aEscolher: readonly Coluna[], conta: Coluna | undefined, caixas: Coluna | undefined): Melhor {
  if (caixas) return { possiveis: aEscolher.length > 1 ? aEscolher : [] };
  const [sozinha, ...outras] = aEscolher.filter(
    (coluna) => !ehContagem(coluna) && !ehCodigoProprio(coluna) && papel(coluna) !== 'total',
  );
  const naConta = conta && papel(conta) !== 'alheio' ? conta : undefined;
  return { melhor: naConta ?? (outras.length ? undefined : sozinha), possiveis: aEscolher };
}

function papel({ titulo }: Coluna) {
  return titulo?.papel;
}

/** Without titles the quantity stands behind the product; what comes before is some code. */
export function quantidadeSemTitulo(livres: readonly Coluna[], fim: number, escolhida: string): QuantidadeAchada {
  const inteiras = livres.filter(({ quantidades }) => quantidades >= 0.5).map(comNome);
  const conta = pelaConta(livres);
  const depois = inteiras.filter(({ i }) => i > fim);
  const antes = inteiras.filter((coluna) => coluna.i < fim && !ehContagem(coluna) && !ehCodigoProprio(coluna));
  const pedidasAntes = antes.filter((coluna) => !numeraProdutos(coluna));
  const melhor =
    inteiras.find(({ i }) => i === conta?.i) ??
    inteiras.find(({ comUnidade }) => comUnidade >= 0.5) ??
    depois.find((coluna) => ![constante, ehContagem, ehCodigoProprio, temCentavos].some((outra) => outra(coluna))) ??
    pedidasAntes[0] ??
    depois[0] ??
    antes[0];
  const possiveis = depois.length ? [...pedidasAntes, ...depois] : antes;
  const rivais = conta
    ? []
    : possiveis.filter((outra) => outra !== melhor && !(constante(outra) && outra.valores.length > 5));
  const doVendedor = inteiras.find(({ nome }) => nome === escolhida);
  return {
    quantidades: melhor ? [doVendedor ?? melhor] : [],
    possiveis: rivais.length ? [melhor, ...rivais].sort((a, b) => a.i - b.i) : [],
  };
}

/** A column without a title is known by what stands in it. */
function comNome(coluna: Coluna): Coluna {
  if (coluna.nome) return coluna;
  return { ...coluna, nome: `${coluna.i + 1}ª coluna: ${coluna.valores.filter(Boolean).slice(0, 3).join(', ')}…` };
}

/** The columns of several shops: together they make a total, or they have the same title. */
function lojasDe(colunas: readonly Coluna[]): readonly Coluna[] {
  const abertas = colunas.filter(
    (coluna) => papel(coluna) !== 'total' && (papel(coluna) !== 'quantidade' || coluna.titulo!.peso > 1),
  );
  for (const total of colunas) {
    if (papel(total) === 'loja') continue;
    const outras = abertas.filter((coluna) => coluna !== total);
    if (outras.length > 1 && somam(outras, total)) return outras;
  }
  const lojas = colunas.filter((coluna) => papel(coluna) === 'loja');
  if (lojas.length > 1 && !colunas.some((coluna) => papel(coluna) === 'quantidade')) return lojas;
  const iguais = colunas.filter(
    (coluna) => papel(coluna) === 'quantidade' && coluna.titulo!.peso > 1 && repetida(coluna, colunas),
  );
  return iguais.length > 1 ? iguais : deCadaUm(colunas);
}

/** "Qtd matriz" and "Qtd filial": none of those that most clearly are ordered is meant for all. */
function deCadaUm(colunas: readonly Coluna[]): readonly Coluna[] {
  const quantidades = colunas.filter((coluna) => papel(coluna) === 'quantidade');
  const maior = Math.max(...quantidades.map(({ titulo }) => titulo!.peso));
  const pedidas = quantidades.filter(({ titulo }) => titulo!.peso === maior);
  const donos = new Set(pedidas.flatMap(({ titulo }) => titulo!.de || []));
  return donos.size > 1 && donos.size === pedidas.length ? pedidas : [];
}

function repetida({ nome, titulo }: Coluna, colunas: readonly Coluna[]): boolean {
  const ultima = (outro: string) =>
    outro
      .replace(/ \(\dª\)$/, '')
      .split(' ')
      .at(-1);
  return colunas.some(
    (outra) => outra.nome !== nome && outra.titulo?.peso === titulo?.peso && ultima(outra.nome) === ultima(nome),
  );
}

function somam(parcelas: readonly Coluna[], total: Coluna): boolean {
  const linhas = total.valores.flatMap((valor, r) => (valor ? [r] : []));
  const certas = linhas.filter((r) => soma(parcelas, ({ valores }) => valores[r] ?? 0) === total.valores[r]);
  const juntas = linhas.filter((r) => parcelas.filter(({ valores }) => valores[r]).length > 1);
  return certas.length > 0 && certas.length >= linhas.length * 0.9 && juntas.length > 0;
}

function iguais(uma: Coluna, outra: Coluna): boolean {
  return uma.valores.every((valor, r) => valor === outra.valores[r]);
}

/** The column that times a price gives a total. */
function pelaConta(colunas: readonly Coluna[]): Coluna | undefined {
  const comNumeros = colunas.filter(({ valores }) => valores.some(Boolean));
  const quebradas = comNumeros.filter(({ valores }) => valores.some((valor) => valor && !Number.isInteger(valor)));
  return comNumeros.find(
    (quantidade) =>
      quantidade.quantidades >= 0.5 &&
      quebradas.some(
        (preco) =>
          preco !== quantidade &&
          comNumeros.some((total) => total !== preco && total !== quantidade && multiplica(quantidade, preco, total)),
      ),
  );
}

function multiplica(quantidade: Coluna, preco: Coluna, total: Coluna): boolean {
  const linhas = quantidade.valores.flatMap((q, r) => {
    const [p, t] = [preco.valores[r], total.valores[r]];
    return q && p && t ? [{ q, p, t }] : [];
  });
  const certas = linhas.filter(({ q, p, t }) => ehConta(q, p, t));
  return certas.some(({ q }) => q > 1) && certas.length >= linhas.length * 0.8;
}

/** A quantity times a price, which may have been rounded, is the total. Neither times 1 nor without cents does that say much. */
export function ehConta(quantidade = 0, preco = 0, total = 0): boolean {
  return quantidade * preco * total > 0 && Math.abs(quantidade * preco - total) <= 0.006 * quantidade + 0.01;
}

/** Of one order, the same in each of its rows. */
function ehNumeroDoPedido(coluna: Coluna, haOutras: boolean): boolean {
  const [numero = 0] = coluna.valores;
  return coluna.titulo?.peso === 2 && constante(coluna) && numero >= (haOutras ? 100 : 1000);
}

function constante({ valores }: Coluna): boolean {
  const cheios = valores.filter((valor) => valor !== undefined);
  return cheios.length > 1 && new Set(cheios).size === 1;
}

/** Prices, though most of them may be whole. */
function temCentavos({ valores }: Coluna): boolean {
  return valores.some((valor) => valor !== undefined && !Number.isInteger(valor));
}

/** The rows of a short list, or the shop's own codes: higher than one orders, or some of them and none twice. */
function numeraProdutos({ valores }: Coluna): boolean {
  const cheios = valores.filter((valor) => valor !== undefined);
  const altos = cheios.filter((valor) => valor > 120).length;
  const nenhumDuasVezes = new Set(cheios).size === cheios.length;
  return cheios.join() === '1,2' || altos > cheios.length / 2 || (altos > 0 && nenhumDuasVezes);
}

/** 1, 2, 3… */
function ehContagem({ valores }: Coluna): boolean {
  const cheios = valores.filter((valor) => valor !== undefined);
  return cheios.length > 2 && cheios.every((valor, i) => valor === cheios[0] + i);
}

/** As a rule numbers of four digits and more, none of them twice. */
export function ehCodigoProprio({ valores }: Pick<Coluna, 'valores'>): boolean {
  const cheios = valores.filter((valor) => valor !== undefined);
  return new Set(cheios).size === cheios.length && cheios.filter((valor) => valor >= 1000).length > cheios.length / 2;
}

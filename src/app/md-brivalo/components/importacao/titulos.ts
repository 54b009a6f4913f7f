import type { CelulaLida } from '../../../public/arquivos/le-planilha';
import { semCaixaNemAcento } from '../../../public/util/contem-texto';

/** What the column under a title holds. */
export type Papel =
  | 'codigo'
  | 'nome'
  /** Belongs to the name, such as its pack. */
  | 'complemento'
  | 'quantidade'
  /** Quantities in boxes. */
  | 'caixas'
  /** The unit in which each quantity is meant. */
  | 'unidade'
  /** The sum of several columns, in units or in money. */
  | 'total'
  /** One of several shops, or a column that names the shop of each row. */
  | 'loja'
  | 'fabricante'
  /** Says of each row whether it is wanted. */
  | 'aceite'
  /** Says of each row whether it is taken back. */
  | 'recusa'
  /** How many of those ordered are taken back. */
  | 'canceladas'
  /** Prices, stock, turnover and whatever else orders nothing. */
  | 'alheio';

export interface Titulo {
  papel: Papel;
  /** Of several quantities the one that says more clearly that it is ordered: "Qtd aprovada", "Qtd pedida", "Qtd", "Pedido", "Sugestão". */
  peso: number;
  /** "Qtd un": they are no boxes, whatever the column beside it says. */
  emUnidades?: boolean;
  /** Unlike a "Cód", a "Nº" may say how many. */
  soCodigo?: boolean;
  /** "Un/cx": how many a box holds. */
  porCaixa?: boolean;
  /** Of "Qtd loja 1" or "Qtd Ana" the words that say whose they are. */
  de?: string;
}

/** The weight of "Qtd aprovada", from which nothing is taken back any more. */
export const APROVADA = 6;

/** Words and their short forms, as titles have them; most of the systems of shops shorten in a way of their own. */
const PALAVRAS = {
  codigo: 'ean gtin barra barras barcode upc cean codbar codbarra codbarras codean cb',
  proprio: 'cod codigo cd code sku ref referencia id codprod codproduto',
  numero: 'nr num numero no n seq sequencia ordem',
  nome:
    'nome nm descricao desc descr ds dsc produto produtos prod item itens medicamento medicamentos mercadoria mercadorias ' +
    'merc material materiais artigo artigos discriminacao especificacao denominacao remedio remedios product products ' +
    'description name item items goods producto productos descripcion articulo articulos nombre',
  complemento:
    'apresentacao apresentacoes apres apresent dosagem dose concentracao conc tamanho tam sabor cor variacao complemento ' +
    'size strength presentacion fragrancia gramatura conteudo',
  quantidade:
    'qtd qtde qtdes qtds qnt qnts qntd qntde qt qtt qde qtdd qtidade quant quants quantidade quantidades quantid qty quantity ' +
    'quantities quanto quantos quantas qtos qtas cantidad cant',
  unidades: 'unidades unids units',
  pedido:
    'pedir ped pedido pedidos pedida pedidas compra compras comprar comprado solicitada solicitado solicitadas solicitacao ' +
    'solic encomenda encomendar necessidade necessaria necessario necessidades necess nec desejada desejado order ordered request ' +
    'requested cotar cotacao repor reposicao falta faltas faltante quer quero requisicao requisitada req adquirir',
  sugestao: 'sugestao sugestoes sugerido sugerida sug suggested sugerencia sugerido',
  unidade: 'un und unds unid unidade uni um medida uom unit u pc pcs peca pecas',
  embalagem: 'emb embal embalagem',
  caixa: 'cx cxs caixa caixas dun fardo fardos fd display pack packs box boxes case cases volume volumes master',
  preco:
    'preco precos prc pr valor valores vl vlr vr custo price precio liquido liq bruto desconto descontos pmc pf st ipi icms ' +
    'margem cost amount importe reais',
  unitario: 'unitario unit unitaria',
  total: 'total totais tot subtotal geral soma',
  parado:
    'estoque estoques est estq estoq saldo disponivel disp stock inventario existencia giro media med venda vendas vend ' +
    'vendida vendido vendidas saida saidas min minimo minima max maximo maxima ult ultima ultimo ultimas anterior mensal curva ' +
    'dias cobertura cob ponto sales demanda transito pendente devolucao faturado faturada atendida atendido entregue recebida recebido bonus bonif bonificacao bonificada multiplo',
  atual: 'atual',
  padrao: 'padrao',
  outro:
    'data dt validade ncm cest lote lotes cnpj fornecedor fornecedores ' +
    'linha categoria cat grupo secao setor obs observacao observacoes cfop classe classificacao principio ativo ' +
    'comprador vendedor cliente prazo registro ms controlado tipo prateleira local corredor substancia familia ' +
    'departamento fone telefone',
  situacao: 'status situacao',
  aceite:
    'aprovado aprovada aprovar autorizado autorizada autorizar confirmado confirmada confirmar liberado liberada aceito aceita ' +
    'incluir',
  recusa: 'cancelado cancelada cancelados cancelar cancelamento excluido excluida excluir nao',
  fabricante: 'marca lab labs laboratorio laboratorios fabricante fab brand',
  loja: 'loja lojas lj filial filiais fil matriz deposito pdv store sucursal tienda',
  nenhuma:
    'de do da dos das e o a para p por em na com c of to the el la interno int completa comercial s x nosso sua seu',
} as const;

type Ideia = keyof typeof PALAVRAS;

const IDEIA_DE = new Map<string, Ideia>(
  (Object.entries(PALAVRAS) as [Ideia, string][]).flatMap(([ideia, palavras]) =>
    palavras.split(' ').map((palavra) => [palavra, ideia] as const),
  ),
);

/** "QTD/CX", "un. por caixa" or "CX C/" is what a box holds. */
const POR_CAIXA =
  /\b(cx|caixa|emb|embalagem|fardo|fd|display)\W*\b(c|com)\W*$|(\/|\bp\b|\bpor\b|\bna\b|\bc\b|\bcom\b|\bin\b|\bper\b)\W*(cxs?|caixas?|emb|embal|embalagem|fardo|fd|display|box|case|pack)\b/;

/** A title has no other words: "BARRA DE CEREAL" is a product, and "12 unidades" a quantity. */
export function leTitulo(titulo: string): Titulo | undefined {
  if (/^\d+\s*\p{L}/u.test(titulo)) return undefined;
  const ideias = new Set<Ideia>();
  for (const palavra of palavrasDoTitulo(titulo)) {
    const ideia = IDEIA_DE.get(palavra);
    if (!ideia) return undefined;
    ideias.add(ideia);
  }
  return papelDe(ideias, titulo);
}

/** Where a row surely has the titles, words that nobody knows do no harm: "Qtd Farmácia Ana". */
export function leTituloSolto(titulo: string): Titulo | undefined {
  return papelDe(new Set(palavrasDoTitulo(titulo).flatMap((palavra) => IDEIA_DE.get(palavra) ?? [])), titulo);
}

/** Of a form, which has the title in front of each value: "Produto: Gaze", "Qtd: 12". */
function semRotulo(celula: CelulaLida): CelulaLida {
  const [inteiro, rotulo, valor] = (typeof celula === 'string' && /^([^:\d]{2,30}):\s*(.+)$/s.exec(celula)) || [];
  const titulo = inteiro && leTitulo(rotulo);
  if (!titulo) return celula;
  // "Pedido: 4512" is the number of an order.
  return ['codigo', 'nome'].includes(titulo.papel) || (titulo.papel === 'quantidade' && titulo.peso > 2)
    ? valor
    : celula;
}

/** "qtd 12" or "pedir 12" in each row of a column: the word names the column. */
export function semRotulos(linhas: readonly (readonly CelulaLida[])[]): CelulaLida[][] {
  const ROTULADO = /^(\p{L}[^\d:]*?)[\s.=-]+(\d+(?:\s*\p{L}{1,8}\.?)?)$/u;
  const largura = Math.max(0, ...linhas.map(({ length }) => length));
  const rotuladas = Array.from({ length: largura }, (_, i) => {
    const celulas = linhas.map((linha) => String(linha[i] ?? '').trim()).filter(Boolean);
    const rotulos = new Set(celulas.map((celula) => ROTULADO.exec(celula)?.[1] ?? ''));
    return celulas.length > 1 && rotulos.size === 1 && leTitulo([...rotulos][0])?.papel === 'quantidade';
  });
  return linhas.map((linha) =>
    linha.map((celula, i) =>
      semRotulo(rotuladas[i] ? (ROTULADO.exec(String(celula ?? '').trim())?.[2] ?? '') : celula),
    ),
  );
}

function papelDe(ditas: ReadonlySet<Ideia>, titulo: string): Titulo | undefined {
  const ideias = ditas.has('unidades') ? new Set([...ditas, 'quantidade', 'unidade']) : ditas;
  const tem = (...outras: readonly Ideia[]) => outras.some((ideia) => ideias.has(ideia));
  const quantidade = tem('quantidade', 'pedido', 'sugestao');
  const e = (papel: Papel, peso = 0): Titulo => ({
    papel,
    peso,
    emUnidades: tem('unidade'),
    soCodigo: tem('proprio'),
    de: deQuem(titulo),
  });
  if (tem('codigo')) return e(tem('caixa') ? 'alheio' : 'codigo', 1);
  if (tem('recusa') && tem('quantidade')) return e(/cancel|exclu/i.test(titulo) ? 'canceladas' : 'alheio');
  if (tem('recusa')) return e('recusa');
  if (tem('parado', 'preco') || /[%$]/.test(titulo)) return e('alheio');
  if (tem('padrao') && tem('caixa', 'embalagem')) return e('alheio');
  if (tem('unidade', 'quantidade', 'embalagem', 'caixa') && POR_CAIXA.test(semCaixaNemAcento(titulo)))
    return { ...e('alheio'), porCaixa: true };
  if (tem('situacao') && !tem('quantidade')) return e('aceite');
  if (quantidade && !tem('quantidade') && tem('proprio', 'numero', 'outro')) return e('alheio');
  if (quantidade && tem('caixa', 'embalagem')) return e('caixas', 1);
  if (tem('quantidade')) {
    // "Qtd atual" is most likely what the shop has.
    return e(
      'quantidade',
      tem('sugestao') || (tem('atual') && !tem('pedido'))
        ? 1
        : tem('aceite')
          ? APROVADA
          : tem('pedido')
            ? 5
            : tem('total')
              ? 4
              : 3,
    );
  }
  if (tem('unitario')) return e('alheio');
  if (tem('total')) return e('total');
  if (tem('nome')) return e('nome', tem('proprio', 'numero') ? 0 : 1);
  if (tem('sugestao')) return e('quantidade', 1);
  if (tem('pedido')) return e('quantidade', 2);
  if (tem('aceite')) return e('aceite');
  if (tem('loja')) return e('loja');
  if (tem('fabricante')) return e('fabricante');
  if (tem('complemento')) return e('complemento');
  if (tem('unidade', 'embalagem')) return e('unidade', tem('unidade') ? 2 : 0);
  if (tem('caixa')) return e('caixas');
  if (tem('proprio', 'numero')) return e('codigo');
  return tem('outro') ? e('alheio') : undefined;
}

/** Shops and names, but no days: "Ped. 23/12" is no one's. */
function deQuem(titulo: string): string {
  if (/\d\/\d/.test(titulo)) return '';
  const palavras = palavrasDoTitulo(titulo);
  const nomes = palavras.filter(
    (palavra, i) =>
      [undefined, 'loja'].includes(IDEIA_DE.get(palavra)) ||
      (palavra.length === 1 && i > 0 && i === palavras.length - 1),
  );
  return [...nomes, ...(titulo.match(/\d+/g) ?? [])].join(' ');
}

/** "COD_BARRAS", "qtdePedida" and "DESCRPROD" are two words each. */
function palavrasDoTitulo(titulo: string): readonly string[] {
  const separadas = titulo.replace(/(\p{Ll})(?=\p{Lu})/gu, '$1 ').replace(/[ºª°]/g, '');
  return (semCaixaNemAcento(separadas).match(/[a-z]+/g) ?? []).flatMap((palavra) => emDuas(palavra) ?? [palavra]);
}

function emDuas(palavra: string): readonly string[] | undefined {
  if (IDEIA_DE.has(palavra) || palavra.length > 20) return undefined;
  for (let fim = palavra.length - 2; fim > 1; fim--) {
    const partes = [palavra.slice(0, fim), palavra.slice(fim)];
    if (partes.every((parte) => IDEIA_DE.has(parte) && IDEIA_DE.get(parte) !== 'nenhuma')) return partes;
  }
  return undefined;
}

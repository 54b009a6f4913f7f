/*
 * Generates the clients and the rows that hang on them: sellers, addresses, contacts, documents,
 * companies and banners. novoCliente first builds each client in memory, then the rows are derived
 * from that list, which is returned so that other generators can refer to the same clients. Traits
 * come partly from the position in the list or the id and partly from draws on one shared Sorteio.
 */
import { type Cidade, CIDADES } from './cidades.ts';
import { HEITOR, MARINA, SUPERVISORA, type VendedorDaConta } from './contas.ts';
import { cnpj, cpf } from './documentos.ts';
import { EMPRESAS } from './empresas.ts';
import type { Gerador, LinhaDe } from './gerador.ts';
import { Sorteio, umEmCada } from './sorteio.ts';

/** What a seller can run into. The first clients have one each, in this order. */
const SITUACOES = [
  'em dia',
  'título vencido',
  'bloqueado',
  'sem limite',
  'limite estourado',
  'documentação vencida',
  'sem contato',
] as const;

/**
 * The keys are column names of cliente_endereco, since geraClientes spreads the object straight
 * into the row.
 */
type Endereco = Record<'logradouro' | 'numero' | 'bairro' | 'cidade' | 'uf' | 'cep', string>;

export interface Cliente {
  id: number;
  razaoSocial: string;
  fantasia: string;
  cpfCnpj: string;
  cidade: Cidade;
  endereco: Endereco;
  vendedor: VendedorDaConta;
  situacao: (typeof SITUACOES)[number];
  canal: string;
  /** CLIENTE.classificacaoFiscal */
  classeFiscal: string;
  /** More than a year for those who never bought. */
  diasSemComprar: number;
  /** Days that one of its bills is overdue, 0 when none is. */
  atraso: number;
  /** Its head office, itself included; 0 outside a chain. */
  matrizId: number;
}

/**
 * Ids run on from here without gaps. Several traits depend on remainders of the id, so another
 * start moves them to other clients; pagaCedo, for one, first holds for 1004.
 */
const PRIMEIRO_ID = 1001;
/** Term in days of the bill that is overdue. */
export const PRAZO_DO_ATRASO = 28;
/**
 * linhaDe asks this twice for one client, and only a client without the term may get 'N' for the
 * medicine plan.
 */
const semPrazoEtico = umEmCada(23);
/** Gets no long terms. */
export const pagaCedo = ({ id }: Pick<Cliente, 'id'>) => id % 7 === 3;
/** In every such run of clients the first three are a chain. */
const REDE_A_CADA = 20;

/**
 * With 7 types, 33 names and 26 surnames there are 6006 combinations. That must stay at least the
 * number of clients and share no factor with the step 7919, or combinations would repeat.
 */
const TIPOS = ['FARMÁCIA', 'DROGARIA', 'PERFUMARIA', 'DROGAFARMA', 'FARMÁCIA E DROGARIA', 'CLÍNICA', 'MERCADO'];
/**
 * The pattern also swallows the line break and indentation before a bar, so the list can wrap
 * without spaces getting into the names.
 */
const NOMES = `ARAÇÁ|ARAUCÁRIA|BACUPARI|BEM-TE-VI|BUTIÁ|CAMBUCI|CAMBUÍ|CANELEIRA|COLEIRINHO|CURICACA|GRALHA AZUL
  |GRUMIXAMA|GUABIJU|GUARITÁ|IMBUIA|IPÊ ROXO|JABUTICABEIRA|JACARANDÁ|JATOBÁ|JERIVÁ|JURITI|MANACÁ|OLHO D'ÁGUA|PAINEIRA
  |PEROBA|PITANGUEIRA|QUARESMEIRA|QUERO-QUERO|SABIÁ-LARANJEIRA|SAÍRA|SERIEMA|TICO-TICO|TUCANEIRA`.split(/\s*\|/);
const SOBRENOMES = `ALBUQUERQUE|AMARANTE|BITTENCOURT|CARDOSO|CASTANHEIRA|CORDEIRO|DORNELES|ESTRELA|FAGUNDES|FIGUEIRÓ
  |GONÇALVES|GUIMARÃES|KOWALSKI|LACERDA|MENEGHETTI|MOREIRA|NEGRÃO|OLIVEIRA|PACHECO|PEÇANHA|QUEIRÓS|RIBAS|SCHMITT
  |TEIXEIRA|VASCONCELOS|ZANELLA`.split(/\s*\|/);
const PRENOMES = ['ADRIANA', 'ANTÔNIO', 'BEATRIZ', 'CECÍLIA', 'DANILO', 'FÁTIMA', 'ÍRIS', 'JOÃO', 'LÚCIA', 'TIAGO'];
const RUAS = ['RUA DAS ACÁCIAS', 'AVENIDA BRASIL', 'RUA XV DE NOVEMBRO', 'RUA DO COMÉRCIO', 'TRAVESSA DA MATRIZ'];
const CANAIS = ['FARMA INDEPENDENTE', 'PERFUMARIA', 'HOSPITALAR'];
/**
 * The index is the banner code. The first entry is for clients outside a chain, so linhaDe picks
 * among the others for chains.
 */
const BANDEIRAS = ['INDEPENDENTE', 'REDE ARATIBA', 'REDE POPULAR DO SUL', 'ASSOCIAÇÃO FARMACÊUTICA VALE VERDE'];
/**
 * Order matters: documentosDe lets the first two expire. The controlled one stays last, so that
 * leaving it out does not shift the others.
 */
const DOCUMENTOS = [
  { tipo: 'ALVARA DE FUNCIONAMENTO', controlado: 0 },
  { tipo: 'ALVARA SANITÁRIO', controlado: 0 },
  { tipo: 'CRF - RESPONSABILIDADE TÉCNICA', controlado: 0 },
  { tipo: 'LICENÇA AE (CONTROLADOS)', controlado: 1 },
];

export function geraClientes(gerador: Gerador): Cliente[] {
  const sorteio = new Sorteio('clientes');
  // Gives ids 1001 to 1600, or up to 6000 for the large set.
  const clientes = Array.from({ length: gerador.grande ? 5_000 : 600 }, (_, i) => novoCliente(i, sorteio));
  // Flattens the results, so a client may contribute several rows or none, as one without contacts
  // does.
  const deCada = <L>(linhas: (cliente: Cliente) => L[]) => clientes.flatMap(linhas);

  gerador.insere(
    'CLIENTE',
    clientes.map((cliente) => linhaDe(cliente, sorteio)),
  );
  gerador.insere(
    'CLIENTE_VENDEDOR',
    deCada(({ id, vendedor }) => [{ clienteId: id, vendedorId: vendedor.vendedorId }]),
  );
  gerador.insere(
    'cliente_endereco',
    deCada(({ id, endereco }) => [{ clienteId: id, ...endereco }]),
  );
  gerador.insere(
    'cliente_contato',
    deCada((cliente) => contatosDe(cliente, sorteio)),
  );
  gerador.insere(
    'cliente_documento',
    deCada((cliente) => documentosDe(gerador, cliente, sorteio)),
  );
  gerador.insere(
    'documento_obrigatorio',
    DOCUMENTOS.map(({ tipo, controlado }) => ({ descricaoTipoDocumento: tipo, controlado })),
  );
  gerador.insere(
    'cliente_empresa',
    deCada(({ id }) => EMPRESAS.map((e) => ({ clienteId: id, empresaId: e.id }))),
  );
  gerador.insere(
    'CLIENTE_BANDEIRA',
    BANDEIRAS.map((nome, i) => ({ codigoBandeira: String(i), nomeBandeira: nome })),
  );
  return clientes;
}

function novoCliente(i: number, sorteio: Sorteio): Cliente {
  // For i = 22 the position is 2 and the head office is at 20. The client gets id 1023, matrizId
  // 1021 and, as a company, the CNPJ root of the head office with branch number 3.
  const posicao = i % REDE_A_CADA;
  const daRede = posicao < 3;
  const matriz = daRede ? i - posicao : i;
  // Steps through all combinations of the name's parts, so that no two clients share one.
  const nome = (i * 7919) % (TIPOS.length * NOMES.length * SOBRENOMES.length);
  // Reads the number like mixed digits: for i = 1 it is 1913, which gives type 2, name 9 and
  // surname 8, thus PERFUMARIA CURICACA FAGUNDES.
  const fantasia = `${TIPOS[nome % TIPOS.length]} ${NOMES[Math.floor(nome / TIPOS.length) % NOMES.length]}`;
  const sobrenome = SOBRENOMES[Math.floor(nome / (TIPOS.length * NOMES.length))];
  const cidade = i < SITUACOES.length ? CIDADES[0] : sorteio.um(CIDADES);
  const ehPessoa = i % 33 === 32;
  // Past the end of the list the lookup is undefined and the draw decides; its second half may
  // still yield 'em dia'.
  const situacao = SITUACOES[i] ?? (sorteio.chance(70) ? 'em dia' : sorteio.um(SITUACOES));
  // Some are so late that they get no more orders.
  const atraso = situacao === 'título vencido' ? [45, 10, 80][i % 3] : 0;
  // Drawing the upper limit first makes recent purchases more frequent than old ones. An overdue
  // client is capped below: with 10 days late and a term of 28, at most 38 days have passed,
  // because the unpaid purchase itself was that recent.
  const dias = i < SITUACOES.length ? i : sorteio.inteiro(0, sorteio.um([15, 30, 90, 420]));
  // The supervisor's turn comes before the state, so position 19 is hers even in SC.
  return {
    id: PRIMEIRO_ID + i,
    razaoSocial: ehPessoa
      ? `${sorteio.um(PRENOMES)} ${sorteio.um(SOBRENOMES)} ${sobrenome}`
      : `${fantasia} ${sobrenome} LTDA`,
    fantasia: sorteio.chance(4) ? '' : fantasia,
    cpfCnpj: ehPessoa ? cpf(200_000_000 + i * 97) : cnpj(20_000_000 + matriz * 131, i - matriz + 1),
    cidade,
    endereco: enderecoEm(cidade, sorteio),
    vendedor: posicao === 19 ? SUPERVISORA : cidade.uf === 'SC' ? HEITOR : MARINA,
    canal: daRede ? 'REDES' : sorteio.um(CANAIS),
    classeFiscal: sorteio.um(['1', '2', '3']),
    situacao,
    diasSemComprar: atraso ? Math.min(dias, atraso + PRAZO_DO_ATRASO) : dias,
    atraso,
    matrizId: daRede ? PRIMEIRO_ID + matriz : 0,
  };
}

/**
 * statusAtivo is 1 for a blocked client and 0 for the others. codigoPagador falls back to the
 * client's own id because matrizId is 0 outside a chain.
 */
function linhaDe(cliente: Cliente, sorteio: Sorteio): Partial<LinhaDe<'CLIENTE'>> {
  // Derived from the head office, so that a whole chain shows one banner: matrizId 1021 leaves
  // remainder 1 and gets index 2.
  const bandeira = cliente.matrizId ? 1 + (cliente.matrizId % (BANDEIRAS.length - 1)) : 0;
  return {
    id: cliente.id,
    razaoSocial: cliente.razaoSocial,
    fantasia: cliente.fantasia,
    cpfCnpj: cliente.cpfCnpj,
    inscricaoEstadual: String(900_000_000 + cliente.id * 13),
    statusAtivo: Number(cliente.situacao === 'bloqueado'),
    classe: sorteio.um(['A', 'B', 'C']),
    tipoPreco: sorteio.inteiro(1, 3),
    prazoMedioMaximo: sorteio.um([0, 28, 45, 60]),
    codigoPlanoPagamento: pagaCedo(cliente) ? 4 : 6,
    // A few have no term for prescription medicines; half of those do not need one.
    prazoIdEtico: semPrazoEtico(cliente) ? null : pagaCedo(cliente) ? 2 : 3,
    prazoIdGenerico: pagaCedo(cliente) ? 3 : 4,
    utilizaPlanoPagamentoMedicamento: semPrazoEtico(cliente) && cliente.id % 2 ? 'N' : 'S',
    codigoPagador: String(cliente.matrizId || cliente.id),
    idMatriz: cliente.matrizId,
    classificacaoFiscal: cliente.classeFiscal,
    clienteSt: 1,
    perfilCliente: sorteio.um([1, 3, 3, 3]),
    codCliTipo: sorteio.um(['F', 'P']),
    canalVenda: cliente.canal,
    segmentoId: 1,
    cidadeId: cliente.cidade.codigo,
    uf: cliente.cidade.uf,
    transportadora: `ROTA ${cliente.cidade.nome}`,
    nomeGrupoCliente: cliente.matrizId ? `GRUPO ${cliente.matrizId}` : '',
    bandeira: BANDEIRAS[bandeira],
    codigoBandeira: String(bandeira),
    descricaoBandeira: BANDEIRAS[bandeira],
    descricaoRamoAtividade: 'COMÉRCIO VAREJISTA DE PRODUTOS FARMACÊUTICOS',
    nomeContatoUm: sorteio.um(PRENOMES),
    telefoneContatoUm: telefone(sorteio),
    emailContatoUm: `compras@cliente${cliente.id}.example`,
    quantidadeDiasSemComprar: cliente.diasSemComprar,
  };
}

/**
 * The suffix starts at 100 so that it has three digits without padding.
 */
function enderecoEm({ nome, uf, cep, bairros }: Cidade, sorteio: Sorteio): Endereco {
  return {
    logradouro: sorteio.um(RUAS),
    numero: String(sorteio.inteiro(10, 4800)),
    bairro: sorteio.um(bairros),
    cidade: nome,
    uf,
    cep: `${cep}-${sorteio.inteiro(100, 999)}`,
  };
}

function contatosDe({ id, situacao }: Cliente, sorteio: Sorteio): Partial<LinhaDe<'cliente_contato'>>[] {
  // Only the contact table stays empty; linhaDe still fills the contact columns of CLIENTE.
  if (situacao === 'sem contato') return [];
  // Drawn once, so that phone and e-mail name the same person.
  const responsavelContato = sorteio.um(PRENOMES);
  const telefonePrincipal = {
    tipoContato: 2,
    descricaoTipoContato: 'Telefone',
    principal: 1,
    contato: telefone(sorteio),
  };
  const email = { tipoContato: 6, descricaoTipoContato: 'E-mail', contato: `compras@cliente${id}.example` };
  return [telefonePrincipal, email].map((contato) => ({ clienteId: id, responsavelContato, ...contato }));
}

export function vendeControlados(clienteId: number): boolean {
  // 1001 leaves remainder 2 and may buy them, 1002 leaves 0 and may not. geraBloqueios relies on
  // this too.
  return clienteId % 3 !== 0;
}

function documentosDe(
  gerador: Gerador,
  { id, situacao }: Cliente,
  sorteio: Sorteio,
): Partial<LinhaDe<'cliente_documento'>>[] {
  // The index counts after the filter. An expired client gets the offset -40 for both ALVARA
  // entries, while the rest stay valid for 20 days or more.
  return DOCUMENTOS.filter(({ controlado }) => !controlado || vendeControlados(id)).map(({ tipo }, i) => ({
    clienteId: id,
    descricaoTipoDocumento: tipo,
    numero: String(sorteio.inteiro(100_000, 999_999)),
    dataVencimento: gerador.dia(situacao === 'documentação vencida' && i < 2 ? -40 : sorteio.inteiro(20, 600)),
  }));
}

function telefone(sorteio: Sorteio): string {
  // The lower bounds keep both halves at four digits without padding.
  return `(41) 9${sorteio.inteiro(8000, 9999)}-${sorteio.inteiro(1000, 9999)}`;
}

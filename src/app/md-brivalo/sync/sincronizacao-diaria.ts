import { inject, Service } from '@angular/core';
import { VENDAS_MANTIDAS } from '../../esquema/vendas-aparelho';
import { SincronizaAgenda } from '../../md-agenda/sync/sincroniza-agenda';
import { CargaInicialUtil } from '../../public/conta/carga-inicial.util';
import { ValidaFlagsUtil } from '../../public/conta/valida-flags.util';
import { ApiService, type OpcoesDaChamada } from '../../public/lib/zumel/api.service';
import { BaseStorageProvider, EmStorage } from '../../public/providers/base-storage.provider';
import { faltouEspaco } from '../../public/providers/banco/falha-do-banco';
import { SQLiteBrivaloProvider } from '../../public/providers/sqlite-brivalo.provider';
import { DatabaseUtil } from '../../public/suporte/database.util';
import { DateUtil } from '../../public/util/date.util';
import { EnumStatusAuditoria } from '../../public/conta/auditoria-sync.dto';
import { PedidoTempMultiempresaRepository } from '../repositories/pedido-temp-multiempresa.repository';
import { VerbaRetidaRepository } from '../repositories/verba-retida.repository';
import { NoticialUtil } from '../util/noticial.util';
import type { OpcoesDaSync } from '../../public/sincronizacao/corrida-da-sync';
import { BaixaTabelas, FalhaNaTabela, type TabelaDaSync } from '../../public/sincronizacao/baixa-tabelas';
import { soAgenda } from '../../public/conta/edicao';
import { ConexaoUtil } from '../../public/conta/conexao.util';
import { TABELAS_DOS_RETORNOS } from './tabelas-dos-retornos';
import { TabelasMantidas } from './tabelas-mantidas';

const CORRIDAS_GUARDADAS = 30;

/** What no account sells without. */
const INDISPENSAVEIS = [
  'CLIENTE',
  'empresa',
  'PRODUTO',
  'estoque_lote',
  'TABELA_PRECO',
  'TABELA_PRECO_PRODUTO',
  'prazo',
];

/** How long a download took, and how it ended. */
export interface CorridaDaSync {
  dataHora: string;
  segundos: number;
  tabelas: number;
  falha?: string;
}

/** The full download of an account, and that of one table out of its list. */
@Service()
export class SincronizacaoDiaria {
  private readonly api = inject(ApiService);
  private readonly baixaTabelas = inject(BaixaTabelas);
  private readonly tabelasMantidas = inject(TabelasMantidas);
  private readonly conexaoUtil = inject(ConexaoUtil);
  private readonly cargaInicialUtil = inject(CargaInicialUtil);
  private readonly validaFlagsUtil = inject(ValidaFlagsUtil);
  private readonly dateUtil = inject(DateUtil);
  private readonly noticialUtil = inject(NoticialUtil);
  private readonly databaseUtil = inject(DatabaseUtil);
  private readonly vendas = inject(SQLiteBrivaloProvider);
  private readonly sincronizaAgenda = inject(SincronizaAgenda);
  private readonly storage = inject(BaseStorageProvider);
  private readonly verbaRetidaRepository = inject(VerbaRetidaRepository);
  private readonly partesRepository = inject(PedidoTempMultiempresaRepository);

  /** The last run lacked the room that the copy takes: the next one does without. */
  private semCopia = false;
  /** What the last run left undone. */
  tabelasRestantes: TabelaDaSync[] = [];

  /** Only a run that fetched everything counts as the seller's sync of today. */
  async executa(opcoes: OpcoesDaSync): Promise<void> {
    const inicio = Date.now();
    const dia = this.dateUtil.hoje();
    const daConta = await this.tabelas({ sinal: opcoes.sinal, insiste: true });
    if (!daConta.length) throw new Error('O servidor não trouxe nenhuma tabela.');
    const tabelas = [
      ...(await this.esquecidas(daConta)),
      ...daConta,
      ...(await this.sincronizaAgenda.tabelasParaBaixar()),
    ];
    this.tabelasRestantes = tabelas;
    this.conexaoUtil.auditoriaId = 0;
    let falha: string | undefined;
    try {
      if (!this.semCopia && (await this.vendas.jaSincronizado())) {
        await this.databaseUtil.fazerBackupDatabase(this.vendas.nomeDataBase, { avisa: false });
      }
      await this.tabelasMantidas.atualiza();
      const enviados = await this.verbaRetidaRepository.findPedidosEnviados();
      await this.noticialUtil.mantemMarcas(() => this.baixa(tabelas, opcoes));
      this.tabelasRestantes = [];
      await this.verbaRetidaRepository.liberaDesconhecidos(enviados);
      await this.vendas.apagaTabelasAlheias(tabelas.map(({ descricao }) => descricao));
      await this.databaseUtil.registraUltimaSync('brivalo', dia);
      this.semCopia = false;
      await this.sincronizaAgenda.registraData(tabelas, dia);
      await this.conexaoUtil.registraAuditoria({ status: EnumStatusAuditoria.CONCLUIDO });
      await this.validaFlagsUtil.validaFlags(this.cargaInicialUtil.dadosGerais.identificadorConta);
    } catch (erro) {
      falha = String(erro);
      this.semCopia = faltouEspaco(erro);
      if (this.semCopia) await this.databaseUtil.deleteBackupDatabaseAndApp(this.vendas.nomeDataBase);
      await this.registraFalha(erro, tabelas);
      throw erro;
    } finally {
      const segundos = Math.round((Date.now() - inicio) / 100) / 10;
      await this.guardaCorrida({
        dataHora: this.dateUtil.getDataHoraFormatadaUSA(),
        segundos,
        tabelas: tabelas.length,
        falha,
      });
    }
  }

  async idDaTabela(nome: string): Promise<number | undefined> {
    return (await this.tabelasDaConta([nome])).at(0)?.id;
  }

  /** In the order of the names. Few accounts have every table. */
  async tabelasDaConta(nomes: readonly string[]): Promise<TabelaDaSync[]> {
    return comEstesNomes(await this.tabelas(), nomes);
  }

  /** An id that no table has fetches nothing, and answers false. The state of the orders brings all that follows from it. */
  async executaUma(id: number, opcoes: OpcoesDaSync): Promise<boolean> {
    const todas = await this.tabelas();
    const tabelas = todas.filter((tabela) => tabela.id === id);
    const retornos = comEstesNomes(tabelas, ['retorno_status_pedido']).length > 0;
    const baixar = retornos ? comEstesNomes(todas, Object.keys(TABELAS_DOS_RETORNOS)) : tabelas;
    await this.baixa(baixar, opcoes);
    return tabelas.length > 0;
  }

  /** A run that breaks off may have brought other terms all the same. */
  private async baixa(tabelas: readonly TabelaDaSync[], opcoes: OpcoesDaSync): Promise<void> {
    try {
      await this.baixaTabelas.baixar('brivalo', tabelas, opcoes);
    } finally {
      await this.partesRepository.seguePrazosDoServidor();
    }
  }

  /** Those of the account. None may empty a table of unsent work, whatever its server says. */
  private async tabelas(opcoes?: Pick<OpcoesDaChamada, 'sinal' | 'insiste'>): Promise<TabelaDaSync[]> {
    const { enderecoVtx, listaVendedoresIds } = this.cargaInicialUtil;
    const params = { vendedoresIds: listaVendedoresIds.join(',') };
    const url = `${enderecoVtx}api/sync/tabelas`;
    const todas = await this.api.get<TabelaDaSync[]>(url, {
      params,
      exige: 'length',
      semLoader: true,
      ...opcoes,
    });
    const mantidas = Object.keys(VENDAS_MANTIDAS).map((tabela) => tabela.toLowerCase());
    return todas.filter(({ descricao }) => !mantidas.includes(descricao.toLowerCase()));
  }

  /**
   * A list may come with gaps. What this device sells with is fetched all the same, before anything else: without it the
   * run fails, and all data stay as they were.
   */
  private async esquecidas(daConta: readonly TabelaDaSync[]): Promise<TabelaDaSync[]> {
    if (soAgenda(this.cargaInicialUtil.dadosGerais)) return [];
    const faltam = INDISPENSAVEIS.filter((nome) => !comEstesNomes(daConta, [nome]).length);
    const existem = await Promise.all(faltam.map((nome) => this.vendas.existeTabela(nome)));
    return faltam.filter((_, i) => existem[i]).map((descricao) => ({ id: 0, descricao }));
  }

  private async registraFalha(erro: unknown, tabelas: TabelaDaSync[]): Promise<void> {
    if (!(erro instanceof FalhaNaTabela)) return;
    this.tabelasRestantes = tabelas.slice(tabelas.indexOf(erro.tabela));
    const { status, message: mensagem, tabela } = erro;
    const { descricao, banco = 'brivalo' } = tabela;
    await this.conexaoUtil.registraAuditoria({ status, mensagem, banco, tabela: descricao });
  }

  private async guardaCorrida(corrida: CorridaDaSync): Promise<void> {
    const corridas = (await this.storage.getItem<CorridaDaSync[]>(EmStorage.LOG_SINCRONIZACAO_BRIVALO)) ?? [];
    await this.storage.setItem([...corridas, corrida].slice(-CORRIDAS_GUARDADAS), EmStorage.LOG_SINCRONIZACAO_BRIVALO);
  }
}

function comEstesNomes(tabelas: readonly TabelaDaSync[], nomes: readonly string[]): TabelaDaSync[] {
  return nomes.flatMap((nome) => tabelas.filter(({ descricao }) => descricao.toLowerCase() === nome.toLowerCase()));
}

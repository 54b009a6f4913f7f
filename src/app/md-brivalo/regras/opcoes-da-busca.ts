import type { FlagsDaConta } from '../../public/conta/flags-da-conta';
import type { Integracao } from '../contrato/integracao';
import type { OpcaoBuscaProduto } from '../model/opcao-busca-produto';

/** A place that the product search looks in, when it is ticked. */
export interface CampoDaBuscaDeProdutos {
  val: OpcaoBuscaProduto;
  isChecked: boolean;
}

interface Conta {
  integracao: Pick<Integracao, 'opcoesDeBusca'>;
  flags: Pick<FlagsDaConta, 'ramoAtuacao' | 'utilizaRegraPadraoQuarvoDois'>;
}

/** The places that the account can search, of which the name is ticked. */
export function opcoesPadrao({ integracao, flags }: Conta): CampoDaBuscaDeProdutos[] {
  const doRamo: OpcaoBuscaProduto[] =
    flags.ramoAtuacao === 'AUTOMOTIVO'
      ? ['Cód', 'Orig', flags.utilizaRegraPadraoQuarvoDois ? 'Barra' : 'Aplic', 'Desc', 'Forn', 'Ref']
      : ['Cód', 'Barra', 'Desc', 'Forn', 'P.A'];
  return [...doRamo, ...integracao.opcoesDeBusca].map((val) => ({ val, isChecked: val === 'Desc' }));
}

/** The choice after a tap on `val`. Without `varias`, one place is searched at a time. None is ticked: none is left. */
export function escolheOpcao(
  opcoes: readonly CampoDaBuscaDeProdutos[],
  val: string,
  varias: boolean,
): CampoDaBuscaDeProdutos[] {
  return opcoes.map((opcao) => {
    const tocada = opcao.val === val;
    if (varias) return tocada ? { ...opcao, isChecked: !opcao.isChecked } : opcao;
    return { ...opcao, isChecked: tocada };
  });
}

/** Scanners type a code of 11 to 14 digits. */
export function eCodigoDeBarras(texto: string): boolean {
  return /^\d{11,14}$/.test(texto.trim());
}

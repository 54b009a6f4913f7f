/** Whether the lines of a promotion go together. Only SAP and PIRETH sell promotions that are no kits. */
export function vendidaComoKit(promocao: { tipoPromocao?: string | null }, emTipoIntegracao: string): boolean {
  return promocao.tipoPromocao === 'F' || !['SAP', 'PIRETH'].includes(emTipoIntegracao);
}

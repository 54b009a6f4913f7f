import { dataDoBanco } from '../../public/util/dia';
import { esteMes, type Periodo } from '../../public/util/periodo';

/** The periods that the lists of the agenda offer. Days are yyyy-mm-dd. */
export const PERIODOS: Readonly<Record<string, (agora: Date) => Periodo>> = {
  'Dia Atual': (agora) => ({ inicio: dataDoBanco(agora), fim: dataDoBanco(agora) }),
  'Semana Atual': (agora) => {
    const segunda = agora.getDate() - ((agora.getDay() + 6) % 7);
    const dia = (numero: number) => dataDoBanco(new Date(agora.getFullYear(), agora.getMonth(), numero));
    return { inicio: dia(segunda), fim: dia(segunda + 6) };
  },
  'Mês Atual': esteMes,
};

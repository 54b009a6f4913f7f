import type { MessageService } from '../../../public/lib/zumel/message.service';

/** Asked before a form that has not been sent is left: it keeps nothing. */
export function confirmaSaida(messageService: MessageService): Promise<boolean> {
  const texto = 'Sair sem enviar? O que você preencheu nesta tela será perdido.';
  return messageService.alertaComRetorno('atencao', texto, 'Sair');
}

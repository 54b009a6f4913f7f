import type { MessageService } from '../../public/lib/zumel/message.service';

/** Asked before a window closes with something changed that the order would never get. */
export function sairSemLevar(messageService: MessageService): Promise<boolean> {
  return messageService.alertaComRetorno('atencao', 'Sair sem levar ao pedido o que você mudou?', 'Sair');
}

import type { MessageService } from '../../public/lib/zumel/message.service';

/** Asked before a window closes with something typed that the order would never get. */
export function sairSemLevar(messageService: MessageService): Promise<boolean> {
  return messageService.alertaComRetorno('atencao', 'Sair sem levar ao pedido o que você digitou?', 'Sair');
}

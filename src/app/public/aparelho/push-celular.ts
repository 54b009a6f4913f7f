/*
 * Passes the push plugin's events on to the listener it is given. Where the profile switches
 * registration off, nothing is subscribed and no permission is asked. Otherwise the event
 * listeners go on first, then the permission is asked, and the device registers last.
 */
import { inject } from '@angular/core';
import { PushNotifications, type PushNotificationSchema } from '@capacitor/push-notifications';
import { APP_CONFIG_DEFAULT } from '../perfil';
import { type OuvinteDePush, PushDoAparelho, type Recado } from './push';

export class PushCelular extends PushDoAparelho {
  private readonly registra = inject(APP_CONFIG_DEFAULT).push.registraCelular;

  override async ouve(ouvinte: OuvinteDePush): Promise<void> {
    if (!this.registra) return;
    await PushNotifications.addListener('registration', ({ value }) => ouvinte.registrado(value));
    await PushNotifications.addListener('registrationError', ({ error }) => console.warn('Sem push', error));
    await PushNotifications.addListener('pushNotificationReceived', (recado) => ouvinte.recebido(recadoDe(recado)));
    // Came while the app was closed, and was tapped.
    await PushNotifications.addListener('pushNotificationActionPerformed', ({ notification }) =>
      ouvinte.recebido(recadoDe(notification)),
    );
    // Refused, the messages still arrive while the app is open.
    await PushNotifications.requestPermissions();
    // The token is not the result of this call: it arrives as a 'registration' event, so that
    // listener must already be in place.
    await PushNotifications.register();
  }
}

function recadoDe({ title, body, data }: PushNotificationSchema): Recado {
  // Missing data or an id such as 'abc' gives NaN, and the message then names no task; '42' gives
  // 42.
  const tarefaId = Number((data as { id?: string } | undefined)?.id);
  return { titulo: title ?? '', texto: body ?? '', tarefaId: Number.isInteger(tarefaId) ? tarefaId : undefined };
}

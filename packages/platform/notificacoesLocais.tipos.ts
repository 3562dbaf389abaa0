import type { DataHora } from '#/base/DataHora';

/** A button under a notification. It opens the app. */
export interface AcaoDaNotificacao {
  readonly id: string;
  readonly titulo: string;
}

export interface NotificacaoLocal {
  /** A new notification replaces the one with the same id. */
  readonly id: number;
  readonly titulo: string;
  readonly corpo: string;
  /** The group of notifications that it belongs to in Android's settings, where people can silence it. */
  readonly canal: string;
  /** The data that comes back with a tap. */
  readonly payload: string;
  /** The buttons, which only Android shows. */
  readonly acoes?: readonly AcaoDaNotificacao[] | undefined;
}

export interface CliqueEmNotificacao {
  readonly payload: string;
  /** The id of the tapped button; none if the notification itself was tapped. */
  readonly actionId: string | undefined;
}

/** Notifications that the app shows by itself, without the back-end. */
export interface NotificacoesLocais {
  /**
   * Shows a notification at the given time, or at once if there is none or it has just passed. Phones do so
   * even if the app is closed.
   */
  agendarNotificacaoLocal(notificacao: NotificacaoLocal, quando?: DataHora): Promise<void>;
  /** The notifications that wait for their time. */
  pendentes(): Promise<readonly Pick<NotificacaoLocal, 'id' | 'titulo'>[]>;
  cancelarNotificacao(id: number): Promise<void>;
  /** Calls the listener with each tap. It hears at once of a tap that has opened the app. */
  ouvirToques(ouvinte: (toque: CliqueEmNotificacao) => void): () => void;
}

import type { DataHora } from '#/base/DataHora';

/** A button under a notification. It opens the app. */
export interface AcaoDaNotificacao {
  readonly id: string;
  readonly titulo: string;
}

export interface NotificacaoLocal {
  /** One with the same id takes the place of the former. */
  readonly id: number;
  readonly titulo: string;
  readonly corpo: string;
  /** Its entry in Android's settings, where the user can silence it. */
  readonly canal: string;
  /** Comes back with the tap. */
  readonly payload: string;
  /** Shown by Android only. */
  readonly acoes?: readonly AcaoDaNotificacao[] | undefined;
}

export interface CliqueEmNotificacao {
  readonly payload: string;
  /** The button; none when the notification itself was tapped. */
  readonly actionId: string | undefined;
}

/** Notifications that the app shows by itself, without the back-end. */
export interface NotificacoesLocais {
  /**
   * Shows it at that time of the device's clock, on phones also while the app is closed; at once when no time
   * is given or it has just passed.
   */
  agendarNotificacaoLocal(notificacao: NotificacaoLocal, quando?: DataHora): Promise<void>;
  /** Those that wait for their time. */
  pendentes(): Promise<readonly Pick<NotificacaoLocal, 'id' | 'titulo'>[]>;
  cancelarNotificacao(id: number): Promise<void>;
  /** The tap that opened the app is told at once. */
  ouvirToques(ouvinte: (toque: CliqueEmNotificacao) => void): () => void;
}

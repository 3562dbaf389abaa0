import { Emissor } from '#/base/Emissor';
import { naBorda } from './borda';
import type { CliqueEmNotificacao, NotificacaoLocal, NotificacoesLocais } from './notificacoesLocais.tipos';

const CHAVE = 'notificacoesLocais';
const MINUTO = 60_000;
/** The longest wait, one day: browsers can't set a timer for more than 24 days, so longer waits are divided. */
const MAIOR_ESPERA = 24 * 60 * MINUTO;
/** Notifications that are later than this are left out: "Leave home in 10 minutes" is wrong after an hour. */
const MAIOR_ATRASO = 5 * MINUTO;

interface Agendada extends NotificacaoLocal {
  readonly instante: number;
}

const toques = new Emissor<CliqueEmNotificacao>();
let relogio: ReturnType<typeof setTimeout> | undefined;

/**
 * Browsers show notifications only while a page of the app is open. Those that became due just before
 * it opened are shown, too.
 */
export const notificacoesLocais: NotificacoesLocais = {
  agendarNotificacaoLocal: (notificacao, quando) =>
    naBorda(() => {
      const outras = lerAgendadas().filter(({ id }) => id !== notificacao.id);
      gravarAgendadas([...outras, { ...notificacao, instante: quando?.instante ?? Date.now() }]);
      mostrarVencidas();
    }),

  pendentes: () => naBorda(() => lerAgendadas().map(({ id, titulo }) => ({ id, titulo }))),

  cancelarNotificacao: (id) =>
    naBorda(() => gravarAgendadas(lerAgendadas().filter((agendada) => agendada.id !== id))),

  ouvirToques: toques.ouvir,
};

const lerAgendadas = (): readonly Agendada[] => JSON.parse(localStorage.getItem(CHAVE) ?? '[]');
const gravarAgendadas = (agendadas: readonly Agendada[]): void =>
  localStorage.setItem(CHAVE, JSON.stringify(agendadas));

/** Shows what is due, and sets a timer for the next notification. */
function mostrarVencidas(): void {
  clearTimeout(relogio);
  const agora = Date.now();
  const agendadas = lerAgendadas();
  const futuras = agendadas.filter(({ instante }) => instante > agora);
  if (futuras.length < agendadas.length) gravarAgendadas(futuras);
  for (const agendada of agendadas) {
    if (agendada.instante <= agora && agendada.instante >= agora - MAIOR_ATRASO) mostrar(agendada);
  }
  if (futuras.length === 0) return;
  const proxima = Math.min(...futuras.map(({ instante }) => instante));
  relogio = setTimeout(mostrarVencidas, Math.min(proxima - agora, MAIOR_ESPERA));
}

function mostrar({ id, titulo, corpo, payload }: NotificacaoLocal): void {
  if (!('Notification' in window) || Notification.permission !== 'granted') return;
  try {
    const notificacao = new Notification(titulo, { body: corpo, tag: String(id) });
    notificacao.onclick = () => {
      window.focus();
      notificacao.close();
      toques.emitir({ payload, actionId: undefined });
    };
  } catch {
    // Browsers on phones refuse notifications that don't come from a service worker.
  }
}

// Shows the notifications that an earlier visit has left.
relogio = setTimeout(mostrarVencidas);

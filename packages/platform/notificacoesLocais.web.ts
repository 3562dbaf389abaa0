import { Emissor } from '#/base/Emissor';
import { naBorda } from './borda';
import type { CliqueEmNotificacao, NotificacaoLocal, NotificacoesLocais } from './notificacoesLocais.tipos';

const CHAVE = 'notificacoesLocais';
const MINUTO = 60_000;
/** Timers reach no further than 24 days: a longer wait goes day by day. */
const MAIOR_ESPERA = 24 * 60 * MINUTO;
/** "Leave home in 10 minutes" is wrong when the page opens an hour later. */
const MAIOR_ATRASO = 5 * MINUTO;

interface Agendada extends NotificacaoLocal {
  readonly instante: number;
}

const toques = new Emissor<CliqueEmNotificacao>();
let relogio: ReturnType<typeof setTimeout> | undefined;

/** Shown while a page of the app is open; of those that came due while none was, only the latest. */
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

/** Shows what is due and sets the clock for the next one. */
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
    // Browsers on phones show only those of service workers.
  }
}

// Those of an earlier visit.
relogio = setTimeout(mostrarVencidas);

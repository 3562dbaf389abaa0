import type { ComponentType } from 'react';
import { agrupavel, Bloc, type Execucao } from '#/base/Bloc';
import { type Chave, doLogin, type Ler, Nome } from '#/base/Escopo';
import { AppException } from '#/base/falhas';
import type { CaixaDeSaida } from '#/core/saida/CaixaDeSaida';
import { Evento } from '#/models/assistencia';
import type { TipoEvento } from '#/models/enumeracoes';
import type { CartaoProps, MapaDeObjetos } from './ObjetosDosEventos';
import { TabelaDeEventosBloc, type TabelaDeEventosState } from './TabelaDeEventosBloc';

/**
 * A kind of record that people capture on the device: the outbox with the unsent ones, their events in
 * the agenda, and their card.
 */
interface TipoDeCaptura<T extends object = object> {
  readonly caixa: Chave<CaixaDeSaida<T>>;
  /** The event for such a record: its id, the plan's id (0 without a plan), and its day. */
  readonly evento: (item: T) => Pick<Evento, 'id' | 'idPai' | 'data'>;
  readonly Cartao: ComponentType<CartaoProps<T>>;
}

export const tipoDeCaptura = <T extends object>(
  caixa: Chave<CaixaDeSaida<T>>,
  evento: TipoDeCaptura<T>['evento'],
  Cartao: TipoDeCaptura<T>['Cartao'],
): TipoDeCaptura => ({ caixa, evento, Cartao }) as unknown as TipoDeCaptura;

export type TiposDeCaptura = Partial<Record<TipoEvento, TipoDeCaptura>>;

/** The scope's key for the kinds that this app captures. Each feature defines its own. */
export const tiposDeCaptura = new Nome<TiposDeCaptura>('tiposDeCaptura');

interface CapturasEvent {
  readonly caso: 'AtualizarCapturasEvent' | 'DeixarAceitasEvent';
}

interface CapturasState {
  readonly caso: 'CapturasIniciais' | 'CapturasAtualizadas';
  readonly objetos: MapaDeObjetos;
}

/** The record can't be deleted any more: the back-end has accepted it. */
export class CapturaJaEnviadaException extends AppException {
  override name = 'CapturaJaEnviadaException';
}

/**
 * The records that people have captured on the device, as events of the agenda. An accepted record stays there until
 * the events table has it, too.
 */
export class CapturasBloc extends Bloc<CapturasEvent, CapturasState> {
  readonly #caixas: readonly (readonly [TipoEvento, TipoDeCaptura, CaixaDeSaida<object>])[];
  readonly #aceitas = new Map<Evento, object>();
  /**
   * Records that were accepted before the events table was last asked for, and those among them that its answer covers.
   */
  #pedidas: readonly Evento[] = [];
  #respondidas: readonly Evento[] = [];

  static readonly receita = doLogin(
    (ler) => new CapturasBloc(ler(tiposDeCaptura), ler, ler(TabelaDeEventosBloc)),
  );

  constructor(tipos: TiposDeCaptura, ler: Ler, tabela: Pick<TabelaDeEventosBloc, 'ouvir'>) {
    super({ caso: 'CapturasIniciais', objetos: new Map() });
    this.tratar({
      AtualizarCapturasEvent: [this.atualizar, agrupavel],
      DeixarAceitasEvent: this.deixarAceitas,
    });
    const atualizar = () => this.enviar({ caso: 'AtualizarCapturasEvent' });
    this.#caixas = (Object.entries(tipos) as [TipoEvento, TipoDeCaptura][]).map(
      ([tipoEvento, tipo]) => [tipoEvento, tipo, ler(tipo.caixa)] as const,
    );
    for (const [tipoEvento, tipo, caixa] of this.#caixas) {
      const aceitar = (itens: readonly object[]) => {
        for (const item of itens) this.#aceitas.set(eventoDe(tipoEvento, tipo, item), item);
      };
      this.aoFechar(caixa.quando('aceitos', aceitar));
      for (const mudanca of ['aceitos', 'adicionados', 'alterados', 'recusados', 'removidos'] as const) {
        this.aoFechar(caixa.quando(mudanca, atualizar));
      }
    }
    this.aoFechar(tabela.ouvir((state) => this.acompanhar(state)));
    atualizar();
  }

  /** Deletes a record that wasn't sent yet. Gives false if the event doesn't belong to a captured record. */
  async excluir(evento: Evento): Promise<boolean> {
    const caixa = this.#caixas.find(([tipoEvento]) => tipoEvento === evento.tipoEvento)?.[2];
    if (!caixa) return false;
    const foiAceita = [...this.#aceitas.keys()].some((aceita) => aceita.igualA(evento));
    if (foiAceita || !(await caixa.remover(evento.id))) throw new CapturaJaEnviadaException();
    return true;
  }

  private async atualizar(_: unknown, { emitir }: Execucao<CapturasState>): Promise<void> {
    const guardadas = new Map<Evento, object>();
    for (const [tipoEvento, tipo, caixa] of this.#caixas) {
      for (const item of await caixa.consultar()) guardadas.set(eventoDe(tipoEvento, tipo, item), item);
    }
    emitir({ caso: 'CapturasAtualizadas', objetos: new Map([...this.#aceitas, ...guardadas]) });
  }

  private acompanhar({ caso, objetosDosEventos }: TabelaDeEventosState): void {
    if (caso === 'SincronizandoTabelaDeEventos') this.#pedidas = [...this.#aceitas.keys()];
    if (caso === 'TabelaDeEventosSincronizada') this.#respondidas = this.#pedidas;
    const completa =
      caso === 'PlanosDosEventosSincronizados' ||
      (caso === 'TabelaDeEventosSincronizada' && [...objetosDosEventos.values()].every(Boolean));
    if (completa && this.#respondidas.length > 0) this.enviar({ caso: 'DeixarAceitasEvent' });
  }

  /**
   * Removes accepted records that the events table has by now, all in one step: the agenda must show
   * each of them exactly once.
   */
  private deixarAceitas(_: unknown, { emitir }: Execucao<CapturasState>): void {
    const deixadas = this.#respondidas;
    this.#respondidas = [];
    for (const evento of deixadas) this.#aceitas.delete(evento);
    const objetos = new Map(
      [...this.state.objetos].filter(([evento]) => !deixadas.some((deixada) => deixada.igualA(evento))),
    );
    emitir({ caso: 'CapturasAtualizadas', objetos });
  }
}

const eventoDe = (tipoEvento: TipoEvento, tipo: TipoDeCaptura, item: object): Evento =>
  new Evento({ tipoEvento, ...tipo.evento(item) });

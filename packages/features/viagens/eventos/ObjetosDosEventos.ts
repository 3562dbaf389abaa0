import type { ComponentType } from 'react';
import { aosPoucos } from '#/base/aosPoucos';
import { type Ler, Nome } from '#/base/Escopo';
import { mesmoConteudo } from '#/base/modelo';
import type { Evento } from '#/models/assistencia';
import type { TipoEvento } from '#/models/enumeracoes';

interface ComId {
  readonly id: number;
}

/** A source of the records that events are about, such as plans or travel orders. */
export interface FonteDeObjetos<R extends ComId = ComId> {
  /** The stored records with these ids. It may give more. */
  consultar(ids: readonly number[]): Promise<readonly R[]>;
  /** Fetches these records and stores them. */
  buscar(ids: readonly number[]): Promise<unknown>;
  /** Fetches what the records' cards open. It is called last, since it can wait. */
  completar?(): Promise<void>;
  /** Calls the listener when records have changed, and tells it whether there may also be new events. */
  ouvir?(aoMudar: (haOutrosEventos: boolean) => void): () => void;
}

export interface CartaoProps<O> {
  readonly evento: Evento;
  readonly objeto: O;
}

/** A kind of event: the source of its records, the part of a record that it is about, and its card in the agenda. */
interface TipoDeObjeto {
  readonly fonte: (ler: Ler) => FonteDeObjetos;
  readonly objeto: (registro: ComId, evento: Evento) => object | undefined;
  readonly Cartao: ComponentType<CartaoProps<unknown>>;
  /** Whether a stored object may have changed at the back-end, and so has to be fetched again. */
  readonly podeTerMudado: (objeto: object, evento: Evento, ler: Ler) => boolean;
}

export const tipoDeObjeto = <R extends ComId, O extends object>(
  fonte: (ler: Ler) => FonteDeObjetos<R>,
  objeto: (registro: R, evento: Evento) => O | undefined,
  Cartao: ComponentType<CartaoProps<O>>,
  podeTerMudado: (objeto: O, evento: Evento, ler: Ler) => boolean = () => false,
): TipoDeObjeto => ({ fonte, objeto, Cartao, podeTerMudado }) as unknown as TipoDeObjeto;

/** The kinds of events. Events of other kinds aren't shown. */
export type TiposDeObjeto = Partial<Record<TipoEvento, TipoDeObjeto>>;

/** The scope's key for the kinds that this app shows. Each feature defines its own. */
export const tiposDeObjeto = new Nome<TiposDeObjeto>('tiposDeObjeto');

/** The object of each event; undefined if the device doesn't have it yet. */
export type MapaDeObjetos = ReadonlyMap<Evento, object | undefined>;

/**
 * The objects of a first screenful of events, of which most aren't in sight. To find an expense, its whole plan has to
 * be read, so each object is only looked for when somebody asks for it.
 */
class ObjetosSobPedido extends Map<Evento, object | undefined> {
  readonly #achados = new Map<Evento, object | undefined>();

  constructor(
    registros: Iterable<readonly [Evento, ComId | undefined]>,
    private readonly achar: (registro: ComId, evento: Evento) => object | undefined,
  ) {
    super(registros);
  }

  override get(evento: Evento): object | undefined {
    const registro = super.get(evento) as ComId | undefined;
    if (registro && !this.#achados.has(evento)) this.#achados.set(evento, this.procurar(registro, evento));
    return this.#achados.get(evento);
  }

  tem(evento: Evento): boolean {
    return super.get(evento) !== undefined;
  }

  private procurar(registro: ComId, evento: Evento): object | undefined {
    try {
      return this.achar(registro, evento);
    } catch {
      // The record is damaged. All events are read in a moment, which tells people.
      return undefined;
    }
  }
}

/** Whether an event has an object. As long as nobody has looked for it, it counts as there if its record is. */
export const temObjeto = (objetos: MapaDeObjetos, evento: Evento): boolean =>
  objetos instanceof ObjetosSobPedido ? objetos.tem(evento) : objetos.get(evento) !== undefined;

/** Finds the objects that events are about, each in its own source. */
export class ObjetosDosEventos {
  readonly #fontes = new Map<TipoDeObjeto['fonte'], FonteDeObjetos>();

  constructor(
    private readonly tipos: TiposDeObjeto,
    private readonly ler: Ler,
  ) {
    for (const { fonte } of Object.values(tipos)) {
      if (!this.#fontes.has(fonte)) this.#fontes.set(fonte, fonte(ler));
    }
  }

  /** Calls the listener whenever a source reports a change, until the returned function is called. */
  ouvir(aoMudar: (haOutrosEventos: boolean) => void): () => void {
    const paradas = [...this.#fontes.values()].map((fonte) => fonte.ouvir?.(aoMudar));
    return () => {
      for (const parar of paradas) parar?.();
    };
  }

  /**
   * The stored objects of these events. Each source is read once, however many events there are. If nothing has
   * changed, gives `anteriores` itself, unless they don't tell yet which objects are really there.
   */
  async construirMapaDeEventos(
    eventos: readonly Evento[],
    anteriores: MapaDeObjetos = new Map(),
  ): Promise<MapaDeObjetos> {
    const registroDe = await this.consultar(eventos);
    const mapa = new Map<Evento, object | undefined>();
    const respirar = aosPoucos();
    let mudou = anteriores instanceof ObjetosSobPedido;
    for (const evento of eventos) {
      await respirar();
      const tipo = this.tipos[evento.tipoEvento];
      if (!tipo) continue;
      const registro = registroDe(evento);
      const anterior = anteriores.get(evento);
      const atual = registro && tipo.objeto(registro, evento);
      const objeto = mesmoConteudo(atual, anterior) ? anterior : atual;
      mapa.set(evento, objeto);
      mudou ||= objeto !== anterior || !anteriores.has(evento);
    }
    return mudou || mapa.size !== anteriores.size ? mapa : anteriores;
  }

  /** The stored objects of the events that people see first. */
  async primeiros(eventos: readonly Evento[]): Promise<MapaDeObjetos> {
    const registroDe = await this.consultar(eventos);
    return new ObjetosSobPedido(
      eventos.map((evento) => [evento, registroDe(evento)]),
      (registro, evento) => this.tipos[evento.tipoEvento]?.objeto(registro, evento),
    );
  }

  async completar(): Promise<void> {
    for (const fonte of this.#fontes.values()) await fonte.completar?.();
  }

  /**
   * Fetches objects for events of these kinds: those that the device lacks, and those that may have changed. There is
   * one request for each source.
   */
  async buscar(tiposDeEvento: readonly TipoEvento[], eventos: readonly Evento[]): Promise<void> {
    const destes = eventos.filter(({ tipoEvento }) => tiposDeEvento.includes(tipoEvento));
    const faltam: Evento[] = [];
    for (const [evento, objeto] of await this.construirMapaDeEventos(destes)) {
      if (!objeto || this.tipos[evento.tipoEvento]?.podeTerMudado(objeto, evento, this.ler))
        faltam.push(evento);
    }
    for (const [fonte, ids] of this.idsPorFonte(faltam)) await this.#fontes.get(fonte)?.buscar([...ids]);
  }

  /** Reads the stored records of these events, and gives the function that tells an event's own. */
  private async consultar(eventos: readonly Evento[]): Promise<(evento: Evento) => ComId | undefined> {
    const registros = new Map(
      await Promise.all(
        [...this.idsPorFonte(eventos)].map(async ([chave, ids]) => {
          const guardados = (await this.#fontes.get(chave)?.consultar([...ids])) ?? [];
          return [chave, new Map(guardados.map((registro) => [registro.id, registro]))] as const;
        }),
      ),
    );
    return ({ tipoEvento, idDoRegistro }) => {
      const fonte = this.tipos[tipoEvento]?.fonte;
      return fonte && registros.get(fonte)?.get(idDoRegistro);
    };
  }

  /** The ids of the events' records, by source. */
  private idsPorFonte(eventos: readonly Evento[]): ReadonlyMap<TipoDeObjeto['fonte'], ReadonlySet<number>> {
    const porFonte = new Map<TipoDeObjeto['fonte'], Set<number>>();
    for (const { tipoEvento, idDoRegistro } of eventos) {
      const fonte = this.tipos[tipoEvento]?.fonte;
      if (fonte) porFonte.set(fonte, (porFonte.get(fonte) ?? new Set()).add(idDoRegistro));
    }
    return porFonte;
  }
}

import type { ComponentType } from 'react';
import { merge, type Observable } from 'rxjs';
import { aosPoucos } from '#/base/aosPoucos';
import { type Ler, Nome } from '#/base/Escopo';
import type { Evento } from '#/models/assistencia';
import type { TipoEvento } from '#/models/enumeracoes';

interface ComId {
  readonly id: number;
}

/** Keeps the records that events are about: plans, travel orders … */
export interface FonteDeObjetos<R extends ComId = ComId> {
  /** What the device has. */
  consultarTodos(): Promise<readonly R[]>;
  /** Brings these to the device. */
  buscar(ids: readonly number[]): Promise<unknown>;
  /** Tells that the events themselves may be others now. */
  readonly alteracoes?: Observable<unknown> | undefined;
}

export interface CartaoProps<O> {
  readonly evento: Evento;
  readonly objeto: O;
}

/** One kind of event: where its records come from, what of them it is about, and how the agenda shows it. */
interface TipoDeObjeto {
  readonly fonte: (ler: Ler) => FonteDeObjetos;
  readonly objeto: (registro: ComId, evento: Evento) => object | undefined;
  readonly Cartao: ComponentType<CartaoProps<unknown>>;
  /** Says of an object on the device that the back-end may know more of it by now. */
  readonly podeTerMudado: (objeto: object) => boolean;
}

export const tipoDeObjeto = <R extends ComId, O extends object>(
  fonte: (ler: Ler) => FonteDeObjetos<R>,
  objeto: (registro: R, evento: Evento) => O | undefined,
  Cartao: ComponentType<CartaoProps<O>>,
  podeTerMudado: (objeto: O) => boolean = () => false,
): TipoDeObjeto => ({ fonte, objeto, Cartao, podeTerMudado }) as unknown as TipoDeObjeto;

/** Kinds that aren't there show nothing. */
export type TiposDeObjeto = Partial<Record<TipoEvento, TipoDeObjeto>>;

/** The kinds that this app shows; each feature has its own. */
export const tiposDeObjeto = new Nome<TiposDeObjeto>('tiposDeObjeto');

/** Each event with its object, or without one as long as the device doesn't have it. */
export type MapaDeObjetos = ReadonlyMap<Evento, object | undefined>;

/** Finds the objects of events, each in the place where its feature keeps it. */
export class ObjetosDosEventos {
  readonly #fontes = new Map<TipoDeObjeto['fonte'], FonteDeObjetos>();

  constructor(
    private readonly tipos: TiposDeObjeto,
    ler: Ler,
  ) {
    for (const { fonte } of Object.values(tipos)) {
      if (!this.#fontes.has(fonte)) this.#fontes.set(fonte, fonte(ler));
    }
  }

  get alteracoes(): Observable<unknown> {
    return merge(...[...this.#fontes.values()].flatMap(({ alteracoes }) => alteracoes ?? []));
  }

  /** What the device has, each place read once however many events there are. */
  async construirMapaDeEventos(eventos: readonly Evento[]): Promise<MapaDeObjetos> {
    const registros = new Map(
      await Promise.all(
        [...this.#fontes].map(async ([chave, fonte]) => {
          const todos = await fonte.consultarTodos();
          return [chave, new Map(todos.map((registro) => [registro.id, registro]))] as const;
        }),
      ),
    );
    const mapa = new Map<Evento, object | undefined>();
    const respirar = aosPoucos();
    for (const evento of eventos) {
      await respirar();
      const tipo = this.tipos[evento.tipoEvento];
      if (!tipo) continue;
      const registro = registros.get(tipo.fonte)?.get(evento.idDoRegistro);
      mapa.set(evento, registro && tipo.objeto(registro, evento));
    }
    return mapa;
  }

  /** Fetches what is missing for events of these kinds, and what may be old: one request for each place. */
  async buscar(tiposDeEvento: readonly TipoEvento[], objetos: MapaDeObjetos): Promise<void> {
    const faltam = new Map<TipoDeObjeto['fonte'], Set<number>>();
    for (const [evento, objeto] of objetos) {
      const tipo = this.tipos[evento.tipoEvento];
      if (!tipo || !tiposDeEvento.includes(evento.tipoEvento)) continue;
      if (objeto && !tipo.podeTerMudado(objeto)) continue;
      const ids = faltam.get(tipo.fonte) ?? new Set();
      faltam.set(tipo.fonte, ids.add(evento.idDoRegistro));
    }
    for (const [fonte, ids] of faltam) await this.#fontes.get(fonte)?.buscar([...ids]);
  }
}

import type { ComponentType } from 'react';
import { aosPoucos } from '#/base/aosPoucos';
import { type Ler, Nome } from '#/base/Escopo';
import { mesmoConteudo } from '#/base/modelo';
import type { Evento } from '#/models/assistencia';
import type { TipoEvento } from '#/models/enumeracoes';

interface ComId {
  readonly id: number;
}

/** Keeps the records that events are about: plans, travel orders … */
export interface FonteDeObjetos<R extends ComId = ComId> {
  /** What the device has of these. It may give others, too. */
  consultar(ids: readonly number[]): Promise<readonly R[]>;
  /** Brings these to the device. */
  buscar(ids: readonly number[]): Promise<unknown>;
  /** Brings what their cards lead to: it can wait until people see them. */
  completar?(): Promise<void>;
  /** Tells that records have changed, and whether the events themselves may be others now. */
  ouvir?(aoMudar: (haOutrosEventos: boolean) => void): () => void;
  /** Its list begins anew now and then, without older records that events are still about: they are fetched again. */
  readonly recomeca?: boolean;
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

  /** Tells what each place tells, until the returned function is called. */
  ouvir(aoMudar: (haOutrosEventos: boolean) => void): () => void {
    const paradas = [...this.#fontes.values()].map((fonte) => fonte.ouvir?.(aoMudar));
    return () => {
      for (const parar of paradas) parar?.();
    };
  }

  /**
   * What the device has, each place asked once however many events there are. Gives the map from before if nothing in
   * it has changed. Before all is fetched, it also holds what has to be fetched again.
   */
  async construirMapaDeEventos(
    eventos: readonly Evento[],
    anteriores: MapaDeObjetos = new Map(),
    tudoBuscado = true,
  ): Promise<MapaDeObjetos> {
    const registros = new Map(
      await Promise.all(
        [...this.#idsPorFonte(eventos)].map(async ([chave, ids]) => {
          const guardados = (await this.#fontes.get(chave)?.consultar([...ids])) ?? [];
          return [chave, new Map(guardados.map((registro) => [registro.id, registro]))] as const;
        }),
      ),
    );
    const mapa = new Map<Evento, object | undefined>();
    const respirar = aosPoucos();
    let mudou = false;
    for (const evento of eventos) {
      await respirar();
      const tipo = this.tipos[evento.tipoEvento];
      if (!tipo) continue;
      const registro = registros.get(tipo.fonte)?.get(evento.idDoRegistro);
      const anterior = anteriores.get(evento);
      const atual = registro && tipo.objeto(registro, evento);
      const volta = !registro && !tudoBuscado && this.#fontes.get(tipo.fonte)?.recomeca;
      const objeto = volta || mesmoConteudo(atual, anterior) ? anterior : atual;
      mapa.set(evento, objeto);
      mudou ||= objeto !== anterior || !anteriores.has(evento);
    }
    return mudou || mapa.size !== anteriores.size ? mapa : anteriores;
  }

  async completar(): Promise<void> {
    for (const fonte of this.#fontes.values()) await fonte.completar?.();
  }

  /** Fetches what the device lacks for events of these kinds, and what may be old: one request for each place. */
  async buscar(tiposDeEvento: readonly TipoEvento[], eventos: readonly Evento[]): Promise<void> {
    const destes = eventos.filter(({ tipoEvento }) => tiposDeEvento.includes(tipoEvento));
    const faltam: Evento[] = [];
    for (const [evento, objeto] of await this.construirMapaDeEventos(destes)) {
      if (!objeto || this.tipos[evento.tipoEvento]?.podeTerMudado(objeto)) faltam.push(evento);
    }
    for (const [fonte, ids] of this.#idsPorFonte(faltam)) await this.#fontes.get(fonte)?.buscar([...ids]);
  }

  /** The records behind these events, by where they are kept. */
  #idsPorFonte(eventos: readonly Evento[]): ReadonlyMap<TipoDeObjeto['fonte'], ReadonlySet<number>> {
    const porFonte = new Map<TipoDeObjeto['fonte'], Set<number>>();
    for (const { tipoEvento, idDoRegistro } of eventos) {
      const fonte = this.tipos[tipoEvento]?.fonte;
      if (fonte) porFonte.set(fonte, (porFonte.get(fonte) ?? new Set()).add(idDoRegistro));
    }
    return porFonte;
  }
}

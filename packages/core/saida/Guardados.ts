import type { LocalStore } from '#/core/store/LocalStore';
import { NotaDeSaida } from '#/models/app';
import type { CadernoDeSaida } from './CadernoDeSaida';

/** A record that waits, with what is noted about it. */
export interface Guardado<T> {
  readonly item: T;
  readonly nota: NotaDeSaida;
}

/** Without an item, only the note stays. */
type Mudado<T> = Partial<Guardado<T>> & Pick<Guardado<T>, 'nota'>;

/** One box of what waits, as whoever is logged in sees it. */
export class Guardados<T extends object> {
  constructor(
    private readonly caixa: LocalStore<T, number>,
    private readonly caderno: CadernoDeSaida,
    private readonly sinalDe: (item: T) => string,
  ) {}

  adicionar(criar: (numero: number) => T, primeiro: number, parado = false): Promise<T> {
    return this.caderno.naVez(async () => {
      const dono = await this.caderno.dono();
      const emUso = (await this.caixa.fetchAll()).map((item) => this.#numeroDe(item));
      const numero = await this.caderno.novoNumero(this.caixa.boxName, emUso, primeiro);
      const item = criar(numero);
      await this.#anotar({ numero, dono, enviados: [], parado });
      await this.caixa.put(item);
      return item;
    });
  }

  consultar(): Promise<readonly Guardado<T>[]> {
    return this.caderno.naVez(async () => {
      const meus: Guardado<T>[] = [];
      for (const item of await this.caixa.fetchAll()) {
        const nota = await this.#notaDe(item);
        if (nota) meus.push({ item, nota });
      }
      return meus;
    });
  }

  /** Nothing when it has left, or belongs to somebody else. */
  ler(numero: number): Promise<Guardado<T> | undefined> {
    return this.trocar(numero, (atual) => atual);
  }

  /**
   * Puts something else in a record's place, or takes it away when `mudar` gives nothing. Gives what is there
   * afterwards. The record stays the very same object until it is changed.
   */
  trocar(
    numero: number,
    mudar: (atual: Guardado<T>) => Mudado<T> | undefined,
  ): Promise<Guardado<T> | undefined> {
    return this.caderno.naVez(async () => {
      const item = await this.caixa.fetchByKey(numero);
      const nota = item && (await this.#notaDe(item));
      if (!nota) return undefined;
      const novo = mudar({ item, nota });
      // The note comes first: an app that is killed in between asks the back-end once too often, no worse.
      if (novo && novo.nota !== nota) await this.caderno.notas.put(novo.nota);
      if (novo?.item) {
        if (novo.item !== item) await this.caixa.put(novo.item);
        return { item: novo.item, nota: novo.nota };
      }
      await this.caixa.excluirPorChave(numero);
      if (!novo) await this.caderno.notas.deleteItem(nota);
      return undefined;
    });
  }

  /** What was deleted here after it may have arrived. */
  consultarRemovidos(): Promise<readonly NotaDeSaida[]> {
    return this.caderno.naVez(async () => {
      const dono = await this.caderno.dono();
      const notas = await this.caderno.notas.fetchAll();
      return notas.filter((nota) => nota.removido && nota.caixa === this.caixa.boxName && nota.dono === dono);
    });
  }

  esquecerRemovido(nota: NotaDeSaida): Promise<void> {
    return this.caderno.naVez(async () => {
      // An app that was killed may have left it.
      await this.caixa.excluirPorChave(nota.numero);
      await this.caderno.notas.deleteItem(nota);
    });
  }

  #numeroDe(item: T): number {
    return this.caixa.keyOf(item) ?? 0;
  }

  /** Nothing for another person's record, and for one that was deleted. */
  async #notaDe(item: T): Promise<NotaDeSaida | undefined> {
    const dono = await this.caderno.dono();
    const numero = this.#numeroDe(item);
    const nota =
      (await this.caderno.notas.fetchByKey(`${this.caixa.boxName} ${numero}`)) ??
      // An earlier version of the app left it here, and may have sent it.
      (await this.#anotar({ numero, dono, enviados: [this.sinalDe(item)] }));
    return nota.dono === dono && !nota.removido ? nota : undefined;
  }

  async #anotar(dados: Pick<NotaDeSaida, 'numero' | 'dono' | 'enviados'> & { readonly parado?: boolean }) {
    const nota = new NotaDeSaida({ ...dados, caixa: this.caixa.boxName, mudou: false });
    await this.caderno.notas.put(nota);
    return nota;
  }
}

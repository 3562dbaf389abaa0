import type { LocalStore } from '#/core/store/LocalStore';
import { NotaDeSaida } from '#/models/app';
import type { CadernoDeSaida } from './CadernoDeSaida';

/** An unsent record, with its note. */
export interface Guardado<T> {
  readonly item: T;
  readonly nota: NotaDeSaida;
}

/** Without `item`, the record is deleted and only its note stays. */
type Mudado<T> = Partial<Guardado<T>> & Pick<Guardado<T>, 'nota'>;

/** The unsent records of one box, as far as they belong to the logged-in user. */
export class Guardados<T extends object> {
  constructor(
    private readonly caixa: LocalStore<T, number>,
    private readonly caderno: CadernoDeSaida,
    private readonly sinalDe: (item: T) => string,
  ) {}

  adicionar(criar: (numero: number) => T, primeiro: number, parado = false): Promise<T> {
    return this.caderno.naVez(async () => {
      const dono = await this.caderno.dono();
      const emUso = (await this.caixa.fetchAll()).map((item) => this.numeroDe(item));
      const numero = await this.caderno.novoNumero(this.caixa.boxName, emUso, primeiro);
      const item = criar(numero);
      await this.anotar({ numero, dono, enviados: [], parado });
      await this.caixa.put(item);
      return item;
    });
  }

  consultar(): Promise<readonly Guardado<T>[]> {
    return this.caderno.naVez(async () => {
      const meus: Guardado<T>[] = [];
      for (const item of await this.caixa.fetchAll()) {
        const nota = await this.notaDe(item);
        if (nota) meus.push({ item, nota });
      }
      return meus;
    });
  }

  /** The record with this number. Nothing if it was sent or deleted, or belongs to somebody else. */
  ler(numero: number): Promise<Guardado<T> | undefined> {
    return this.trocar(numero, (atual) => atual);
  }

  /**
   * Replaces a record by the result of `mudar`, or deletes it if there is none. Gives what is stored afterwards. An
   * unchanged record stays the same object.
   */
  trocar(
    numero: number,
    mudar: (atual: Guardado<T>) => Mudado<T> | undefined,
  ): Promise<Guardado<T> | undefined> {
    return this.caderno.naVez(async () => {
      const item = await this.caixa.fetchByKey(numero);
      const nota = item && (await this.notaDe(item));
      if (!nota) return undefined;
      const novo = mudar({ item, nota });
      // Store the note first. If the app is killed in between, it only asks the back-end once too often.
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

  /** Notes on records that people have deleted here, but that may have arrived. */
  consultarRemovidos(): Promise<readonly NotaDeSaida[]> {
    return this.caderno.naVez(async () => {
      const dono = await this.caderno.dono();
      const notas = await this.caderno.notas.fetchAll();
      return notas.filter((nota) => nota.removido && nota.caixa === this.caixa.boxName && nota.dono === dono);
    });
  }

  esquecerRemovido(nota: NotaDeSaida): Promise<void> {
    return this.caderno.naVez(async () => {
      // If the app was killed, the record may still be here.
      await this.caixa.excluirPorChave(nota.numero);
      await this.caderno.notas.deleteItem(nota);
    });
  }

  private numeroDe(item: T): number {
    return this.caixa.keyOf(item) ?? 0;
  }

  /** The note on a record. Nothing if it belongs to another person or was deleted. */
  private async notaDe(item: T): Promise<NotaDeSaida | undefined> {
    const dono = await this.caderno.dono();
    const numero = this.numeroDe(item);
    const nota =
      (await this.caderno.notas.fetchByKey(`${this.caixa.boxName} ${numero}`)) ??
      // Without a note, the record comes from an earlier version of the app, which may have sent it.
      (await this.anotar({ numero, dono, enviados: [this.sinalDe(item)] }));
    return nota.dono === dono && !nota.removido ? nota : undefined;
  }

  private async anotar(
    dados: Pick<NotaDeSaida, 'numero' | 'dono' | 'enviados'> & { readonly parado?: boolean },
  ) {
    const nota = new NotaDeSaida({ ...dados, caixa: this.caixa.boxName, mudou: false });
    await this.caderno.notas.put(nota);
    return nota;
  }
}

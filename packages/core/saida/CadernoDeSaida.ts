import { doApp } from '#/base/Escopo';
import { Fila } from '#/base/Fila';
import { donoDaSessao } from '#/core/http/ApiClient';
import { type Armazem, armazemLocal } from '#/core/store/Armazem';
import { NotaDeSaidaStore, UltimoNumeroStore } from '#/core/store/caixas';
import { caixasDeSaida } from '#/core/store/listasDeCaixas';
import { UltimoNumero } from '#/models/app';
import type { Sessao } from '#/models/sessao';

/** How a person is known at a licensee. */
export const donoDe = ({ licenciado, idUsuario }: Sessao): string => `${licenciado} ${idUsuario}`;

/** Earlier versions began at 0 on every device, and never came this far. */
const PRIMEIRO_UNICO = 2 ** 20;

/** Whether no other device has this number, nor another box of this one. */
export const ehUnico = (numero: number): boolean => numero >= PRIMEIRO_UNICO;

/** Where the numbers of a box begin: somewhere within 31 bits, with room behind it. */
export const sortearNumero = (): number =>
  PRIMEIRO_UNICO + Math.floor(Math.random() * (2 ** 31 - 2 * PRIMEIRO_UNICO));

/**
 * What the device knows of all that waits to be sent: its numbers, its owners, what may have arrived. The app has
 * one, and one change is made after the other.
 */
export class CadernoDeSaida extends Fila {
  readonly notas: NotaDeSaidaStore;
  readonly #numeros: UltimoNumeroStore;

  static readonly receita = doApp(
    (ler) => new CadernoDeSaida(ler(armazemLocal), () => ler(donoDaSessao).obterSessaoObrigatoria()),
  );

  constructor(
    private readonly armazem: Armazem,
    /** Fails when nobody is logged in. */
    private readonly obterSessao: () => Promise<Sessao>,
    private readonly caixas = caixasDeSaida,
  ) {
    super();
    this.notas = new NotaDeSaidaStore(armazem);
    this.#numeros = new UltimoNumeroStore(armazem);
  }

  async dono(): Promise<string> {
    return donoDe(await this.obterSessao());
  }

  /** Higher than any that this box has ever had, also from earlier versions of the app. */
  async novoNumero(caixa: string, emUso: readonly number[], primeiro: number): Promise<number> {
    const ultimo = await this.#numeros.fetchByKey(caixa);
    const seguinte = Math.max(ultimo?.numero ?? -1, ...emUso) + 1;
    const numero = ehUnico(seguinte) ? seguinte : Math.max(seguinte, primeiro);
    await this.#numeros.put(new UltimoNumero({ caixa, numero }));
    return numero;
  }

  /** Takes from the device what this person captured, and what nobody owns. Other people's waits for them. */
  apagarDe(sessao: Sessao | undefined): Promise<void> {
    return this.naVez(async () => {
      const dono = sessao && donoDe(sessao);
      const ficam = (await this.notas.fetchAll()).filter((nota) => nota.dono !== dono);
      if (!ficam.length) {
        // With the copies that were put aside.
        const nomes = [...this.caixas, NotaDeSaidaStore].map(({ boxName }) => boxName);
        return this.armazem.deleteBoxes(nomes);
      }
      for (const Store of this.caixas) {
        const numeros = new Set(
          ficam.flatMap((nota) => (nota.caixa === Store.caixaDoDono ? nota.numero : [])),
        );
        await new Store(this.armazem).manterSomente(numeros);
      }
      await this.notas.save(ficam);
    });
  }
}

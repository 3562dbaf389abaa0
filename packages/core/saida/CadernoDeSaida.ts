import { DataHora } from '#/base/DataHora';
import { doApp } from '#/base/Escopo';
import { Fila } from '#/base/Fila';
import { donoDaSessao } from '#/core/http/ApiClient';
import { SILENCIO } from '#/core/http/silencio';
import { type Armazem, armazemLocal } from '#/core/store/Armazem';
import { NotaDeSaidaStore, UltimoNumeroStore } from '#/core/store/caixas';
import { caixasDeSaida } from '#/core/store/listasDeCaixas';
import { type NotaDeSaida, UltimoNumero } from '#/models/app';
import type { Sessao } from '#/models/sessao';

/** The text that identifies a person at a licensee. */
export const donoDe = ({ licenciado, idUsuario }: Sessao): string => `${licenciado} ${idUsuario}`;

/**
 * The smallest number of the present way of counting. Earlier versions began at 0 on every
 * device, and never came this far.
 */
const PRIMEIRO_UNICO = 2 ** 20;

/** Whether no other device and no other box can have the same number. */
export const ehUnico = (numero: number): boolean => numero >= PRIMEIRO_UNICO;

/** A random number with which a box begins to count. There are enough numbers after it, within 31 bits. */
export const sortearNumero = (): number =>
  PRIMEIRO_UNICO + Math.floor(Math.random() * (2 ** 31 - 2 * PRIMEIRO_UNICO));

/**
 * For how many milliseconds the back-end may still be making something of a request that got no answer. To look for it
 * there, count from the beginning of the search: what arrives during it may not be found.
 */
export function rescaldoDe({ semRespostaDesde }: NotaDeSaida, inicio: DataHora): number {
  const passados = inicio.instante - (semRespostaDesde?.instante ?? 0);
  // They are negative if the phone's clock was put back.
  return passados < 0 ? 0 : Math.max(0, SILENCIO.rescaldo - passados);
}

/**
 * The notes on everything that waits to be sent: numbers, owners, and what may have arrived already. There is one for
 * the whole app. Its changes run one after the other.
 */
export class CadernoDeSaida extends Fila {
  readonly notas: NotaDeSaidaStore;
  readonly #numeros: UltimoNumeroStore;

  static readonly receita = doApp(
    (ler) => new CadernoDeSaida(ler(armazemLocal), () => ler(donoDaSessao).obterSessaoObrigatoria()),
  );

  constructor(
    private readonly armazem: Armazem,
    /** The present session. Fails if nobody is logged in. */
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

  /**
   * The next number for a box. It is higher than all numbers that the box has ever had, even in
   * earlier versions of the app.
   */
  async novoNumero(caixa: string, emUso: readonly number[], primeiro: number): Promise<number> {
    const ultimo = await this.#numeros.fetchByKey(caixa);
    const seguinte = Math.max(ultimo?.numero ?? -1, ...emUso) + 1;
    const numero = ehUnico(seguinte) ? seguinte : Math.max(seguinte, primeiro);
    await this.#numeros.put(new UltimoNumero({ caixa, numero }));
    return numero;
  }

  /** After how many milliseconds everything can be sent again that has got no answer; 0 if nothing waits for that. */
  async rescaldo(): Promise<number> {
    const agora = DataHora.agora();
    const maior = Math.max(0, ...(await this.notas.fetchAll()).map((nota) => rescaldoDe(nota, agora)));
    // Timers may end a little early.
    return maior && maior + 50;
  }

  /**
   * Deletes the unsent records of a person, and those without an owner. Records of other people
   * stay until they log in again.
   */
  apagarDe(sessao: Sessao | undefined): Promise<void> {
    return this.naVez(async () => {
      const dono = sessao && donoDe(sessao);
      const ficam = (await this.notas.fetchAll()).filter((nota) => nota.dono !== dono);
      if (!ficam.length) {
        // Delete whole boxes, which also deletes the copies of damaged records.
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

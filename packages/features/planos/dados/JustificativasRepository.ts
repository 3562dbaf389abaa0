/*
 * Brings together the justifications that the back-end offers and those typed into plans, each
 * kind with its own store and sync. The sync of typed ones sends no request of its own: it goes
 * through the stored plans and leaves out texts that the stored list of the back-end contains.
 * That list should therefore be synced first, or its texts count as typed. Justifications for
 * bookings are fetched on each call and not stored.
 */
import { doLogin } from '#/base/Escopo';
import { comFalhasDe, type NomesDasFalhas } from '#/base/falhas';
import { emConjunto } from '#/core/sincronizacao/emConjunto';
import { JustificativaDigitadaStore, JustificativaStore, PlanoStore } from '#/core/store/caixas';
import { Justificativa } from '#/models/politicas';
import { JustificativasDataSource } from './JustificativasDataSource';

/** The justifications for violated policies: those of the back-end, and those that people have typed. */
export class JustificativasRepository {
  readonly falhas: NomesDasFalhas = {
    pacote: 'planos',
    texto: 'Erro no tratamento de erros em Justificativas Repository',
  };

  static readonly receita = doLogin(
    (ler) =>
      new JustificativasRepository(
        ler(JustificativasDataSource),
        ler(JustificativaStore),
        ler(JustificativaDigitadaStore),
        ler(PlanoStore),
      ),
  );

  constructor(
    private readonly justificativas: JustificativasDataSource,
    private readonly oferecidas: JustificativaStore,
    private readonly digitadas: JustificativaDigitadaStore,
    private readonly planos: PlanoStore,
  ) {}

  readonly sincronizarJustificativasDePlano = emConjunto(() =>
    comFalhasDe(this, 'sincronizarJustificativasDePlano', async () =>
      this.oferecidas.save(await this.justificativas.consultarDePlanos()),
    ),
  );

  /**
   * Collects typed justifications from the plans that contain them. Each keeps its number as long as a plan uses it.
   */
  readonly sincronizarJustificativasDePlanoDigitadas = emConjunto(() =>
    comFalhasDe(this, 'sincronizarJustificativasDePlanoDigitadas', async () => {
      const [planos, oferecidas, guardadas] = await Promise.all([
        this.planos.fetchAll(),
        this.oferecidas.fetchAll(),
        this.digitadas.fetchAll(),
      ]);
      // Compares whole texts, since a plan's policy holds only the text of its justification and
      // no id. Without this, an offered text would appear twice in the joined list.
      const conhecidas = new Set(oferecidas.map(({ descricao }) => descricao));
      const anteriores = new Map(guardadas.map((digitada) => [chaveDa(digitada), digitada]));
      // New ids count on from the last stored entry: after 5 comes 6, and with an empty store the
      // first is 1.
      let ultimoId = guardadas.at(-1)?.id ?? 0;
      const emUso = new Map<string, Justificativa>();
      for (const { id: idPlano, politicas } of planos) {
        for (const { justificativa: descricao } of politicas) {
          if (descricao === undefined || conhecidas.has(descricao)) continue;
          const chave = chaveDa({ idPlano, descricao });
          // Several policies of one plan can share a text, which needs just one entry. The same
          // text in two plans gives two, because the key includes the plan.
          if (emUso.has(chave)) continue;
          emUso.set(
            chave,
            anteriores.get(chave) ?? new Justificativa({ id: ++ultimoId, idPlano, descricao }),
          );
        }
      }
      // Built from the plans alone, so a text that no plan uses any more isn't in the list passed
      // on here.
      await this.digitadas.save([...emUso.values()]);
    }),
  );

  /** The justifications to choose from for a plan's policies: first the back-end's, then the typed ones. */
  consultarJustificativasDePlano(): Promise<readonly Justificativa[]> {
    return comFalhasDe(this, 'consultarJustificativasDePlano', async () => [
      ...(await this.oferecidas.fetchAll()),
      ...(await this.digitadas.fetchAll()),
    ]);
  }

  consultarJustificativasDoPedido(
    idEmpresa: number,
    tipoDePolitica: string,
    tipoServico: string,
  ): Promise<readonly Justificativa[]> {
    return comFalhasDe(this, 'consultarJustificativasDoPedido', () =>
      this.justificativas.consultarDoPedido(idEmpresa, tipoDePolitica, tipoServico),
    );
  }
}

/**
 * Text 'Cliente' in plan 12 gives '12:Cliente'. The syncs rely on this staying the same between
 * runs, as it is how an entry finds its earlier id.
 */
const chaveDa = ({ idPlano, descricao }: Pick<Justificativa, 'idPlano' | 'descricao'>): string =>
  `${idPlano}:${descricao}`;

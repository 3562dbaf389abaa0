import { semCerquilha } from '#/base/contemTexto';
import { Emissor } from '#/base/Emissor';
import { doLogin } from '#/base/Escopo';
import { Fila, Filas } from '#/base/Fila';
import { AppException, comFalhasDe, type NomesDasFalhas, naoExisteMais, seExistir } from '#/base/falhas';
import { iguais } from '#/base/igualdade';
import { trocarNaLista } from '#/base/trocarNaLista';
import { conferirAntes, decidirSobre, semResposta } from '#/core/http/decidirSobre';
import { ListaRepository } from '#/core/paginacao/ListaRepository';
import { caixasDoCarteiro } from '#/core/saida/Carteiro';
import { EventoStore, PaginaStore, PlanoStore, RascunhoStore } from '#/core/store/caixas';
import { CaixaDeDespesas } from '#/features/despesas/dados/CaixaDeDespesas';
import { ComprovantesDataSource } from '#/features/despesas/dados/ComprovantesDataSource';
import { DespesasDataSource } from '#/features/despesas/dados/DespesasDataSource';
import { idsNaAgenda } from '#/features/viagens/dados/idsNaAgenda';
import { Rascunho } from '#/models/app';
import { type ArquivoDeImagem, Comprovante, type Despesa, ValorConvertido } from '#/models/despesas';
import { Plano } from '#/models/planos';
import { TipoDeItemDePlano } from '#/models/politicas';
import type { ServicoDoPlano } from '#/models/servicosDoPlano';
import { relatarFalha } from '#/platform/relatarFalha';
import { PlanosDataSource } from './PlanosDataSource';

/** The data that people give for a new plan. */
type NovoPlano = Pick<Plano, 'titulo' | 'moeda' | 'inicio' | 'fim' | 'empresa' | 'tipoPlano' | 'favorecido'>;

/** An attempt to create a plan. */
interface Tentativa {
  /** The text that `sinalDe` has made of the new plan. */
  readonly sinal: string;
  /** The ids of the plans that existed before. */
  readonly conhecidos: readonly number[];
}

/** Under this name the attempt lies among the drafts: it is what people have filled in, too. */
const TENTATIVA = 'plano enviado';

/** Somebody has moved or deleted the expense. */
export class DespesaForaDoPlanoException extends AppException {
  override name = 'DespesaForaDoPlanoException';
}

/** The expense can't be changed or deleted, since somebody was asked to approve it. */
export class DespesaEmAndamentoException extends AppException {
  override name = 'DespesaEmAndamentoException';
}

const SO_DIGITOS = /^\d+$/;

/** The user's expense plans. */
export class PlanoRepository extends ListaRepository<Plano> {
  override readonly falhas: NomesDasFalhas = {
    pacote: 'planos',
    texto: 'Erro no tratamento de eros em plano Repository',
  };
  readonly #paradas: readonly (() => void)[];
  readonly #cancelados = new Set<number>();
  readonly #criacoes = new Fila();
  #tentativa: Tentativa | undefined;
  readonly #comprovantesEnviados = new WeakMap<ArquivoDeImagem, Comprovante>();
  /**
   * Each change sends the whole expense, so it begins with the result of the one before: people may not have waited for
   * that, and a late one would undo the next.
   */
  readonly mudancasDasDespesas = new Filas();
  readonly planosAtualizados = this.publicacoes;
  /**
   * Emits when plans have changed: their events in the agenda may have changed, too. Of web pages, the agenda hears by
   * itself.
   */
  readonly mudancas = new Emissor();
  /** Emits true while a web page changes plans. They aren't fetched until it is closed. */
  readonly sincronizacaoPausada = new Emissor<boolean>();
  /**
   * Emits what couldn't be done with a plan, for people who see something else by now: they would take it for done. New
   * plans and expenses have a title instead of a number.
   */
  readonly falhasTardias = new Emissor<{
    readonly idPlano?: number;
    readonly titulo?: string;
    readonly texto: string;
  }>();

  static readonly receita = doLogin(
    (ler) =>
      new PlanoRepository(
        ler(PlanosDataSource),
        ler(DespesasDataSource),
        ler(ComprovantesDataSource),
        ler(caixasDoCarteiro)
          .map((caixa) => ler(caixa))
          .filter((caixa) => caixa instanceof CaixaDeDespesas),
        ler(PlanoStore),
        ler(PaginaStore),
        ler(EventoStore),
        ler(RascunhoStore),
      ),
  );

  constructor(
    private readonly planos: PlanosDataSource,
    private readonly despesas: DespesasDataSource,
    private readonly comprovantes: ComprovantesDataSource,
    private readonly capturas: readonly Pick<
      CaixaDeDespesas<object>,
      'reconhecer' | 'mudancasTardias' | 'corrigidas'
    >[],
    store: PlanoStore,
    paginas: PaginaStore,
    eventos: EventoStore,
    private readonly rascunhos: RascunhoStore,
  ) {
    super(store, paginas, {
      nome: 'planos',
      ordem: (a, b) => a.inicio.comparar(b.inicio),
      idsQueFicam: idsNaAgenda(eventos, 'EventoDeItemDePlano', 'EventoDePagamento', 'EventoDeDevolucao'),
      consultarPorIds: (ids) => planos.consultarPlanosPorIds(ids),
    });
    this.#paradas = capturas.flatMap(({ mudancasTardias, corrigidas }) => [
      mudancasTardias.ouvir((falha) => this.falhasTardias.emitir(falha)),
      corrigidas.ouvir((despesa) => this.trocarDespesa(despesa.idPlano ?? 0, despesa.id, despesa)),
    ]);
  }

  fechar(): void {
    for (const parar of this.#paradas) parar();
  }

  /** All stored plans, the earliest first. */
  consultarTodos(): Promise<readonly Plano[]> {
    return comFalhasDe(this, 'consultarTodos', () => this.lista.consultarTodos());
  }

  /** Those of these plans that are stored. */
  consultarGuardados(ids: readonly number[]): Promise<readonly Plano[]> {
    return comFalhasDe(this, 'consultarGuardados', () => this.lista.consultarPorIds(ids));
  }

  protected override consultarPagina(idUsuario: number, pagina: number): Promise<readonly Plano[]> {
    return this.planos.consultarPlanos({ pagina, idUsuario, ordenacao: 'DataInicio' });
  }

  /** Searches by number or title. Without a user, it searches the plans of all people. */
  pesquisarPlanos(digitado: string, idUsuario?: number): Promise<readonly Plano[]> {
    const texto = semCerquilha(digitado);
    const busca = SO_DIGITOS.test(texto) ? { numeroPlano: texto } : { texto };
    return comFalhasDe(this, 'pesquisarPlanos', () => this.planos.consultarPlanos({ idUsuario, ...busca }));
  }

  consultarPlanoPorId(id: number): Promise<Plano> {
    return comFalhasDe(
      this,
      'consultar plano por ID',
      async () => (await this.lista.consultarPorId(id)) ?? this.planos.consultarPorId(id),
    );
  }

  /** Fetches a plan and stores it. If the back-end doesn't have it any more, deletes it from the device. */
  async sincronizarPlanoPorId(id: number): Promise<Plano> {
    try {
      return await this.lista.atualizar(() => this.planos.consultarPorId(id));
    } catch (erro) {
      if (naoExisteMais(erro)) await this.esquecerPlano(id);
      throw erro;
    }
  }

  /** Fetches these plans and stores them. */
  async sincronizarPlanosPorIds(ids: readonly number[]): Promise<void> {
    await this.lista.buscar(() => this.planos.consultarPlanosPorIds(ids));
  }

  /**
   * Creates a plan. Gives it as the back-end has stored it. Lists show it at once. The attempt is stored first: if people
   * don't hear of its result, since the answer gets lost, the app is killed or they have left (`saiu`), the next one looks
   * for the plan before it creates another one.
   */
  criarPlano(novo: NovoPlano, saiu = () => false): Promise<Plano> {
    return this.#criacoes.naVez(async () => {
      const sinal = sinalDe(novo);
      const anterior =
        this.#tentativa ?? ((await this.rascunhos.fetchByKey(TENTATIVA))?.textos as Tentativa | undefined);
      const repetida = anterior?.sinal === sinal;
      const tentativa = repetida
        ? anterior
        : { sinal, conhecidos: (await this.consultarTodos()).map(({ id }) => id) };
      this.#tentativa = tentativa;
      const nota = new Rascunho({ formulario: TENTATIVA, textos: { ...tentativa } });
      await this.rascunhos.put(nota).catch(relatarFalha);
      const criado = await this.lista.atualizar(async () => {
        const plano = await decidirSobre({
          consultar: () => this.procurarCriado(novo, tentativa),
          enviar: () => this.planos.criarPlano(comoPlano(novo)),
          foiFeito: (achado) => achado !== undefined,
          ...(repetida && { comoVisto: () => true }),
        });
        return plano ?? semResposta();
      });
      if (!saiu()) {
        this.#tentativa = undefined;
        await this.rascunhos.deleteItem(nota).catch(relatarFalha);
      }
      await this.lista.publicar();
      return criado;
    });
  }

  /** Looks for a plan that an earlier attempt has created, but whose answer was lost. */
  private async procurarCriado(
    { titulo: texto, favorecido }: NovoPlano,
    { sinal, conhecidos }: Tentativa,
  ): Promise<Plano | undefined> {
    const achados = await this.planos.consultarPlanos({ texto, idUsuario: favorecido.id });
    return achados.find((plano) => sinalDe(plano) === sinal && !conhecidos.includes(plano.id));
  }

  /** The plan with the highest id among a person's latest plans. */
  async consultarMaisNovo(idUsuario: number): Promise<Plano | undefined> {
    const recentes = await this.planos.consultarPlanos({ idUsuario, ordenacao: 'DataInicio' });
    return [...recentes].sort((a, b) => b.id - a.id)[0];
  }

  /** The plans of a person that can take all of these travel orders or rides. */
  consultarPlanosVinculares(
    idUsuario: number,
    servicos: readonly ServicoDoPlano[],
  ): Promise<readonly Plano[]> {
    return comFalhasDe(this, 'consultarPlanosVinculares', async () => {
      const [deUm = [], ...dosOutros] = await Promise.all(
        servicos.map((servico) => this.planos.consultarPlanosVinculares(idUsuario, servico)),
      );
      return deUm.filter((plano) => dosOutros.every((planos) => planos.some(({ id }) => id === plano.id)));
    });
  }

  vincularServicoAoPlano(idPlano: number, servico: ServicoDoPlano): Promise<ServicoDoPlano> {
    return comFalhasDe(this, 'vincularServicosAoPlano', () => this.planos.vincularServico(idPlano, servico));
  }

  /**
   * An expense as the back-end has it now. If it is to move, an earlier attempt may have brought it to `destino` already.
   * Throws if it is in neither plan any more.
   */
  async consultarDespesa(idPlano: number, idDespesa: number, destino = idPlano): Promise<Despesa> {
    await this.reconhecerCapturas(idPlano, [idDespesa]);
    for (const id of new Set([idPlano, destino])) {
      const despesa = await conferirAntes(() => this.procurarDespesa(id, idDespesa));
      if (despesa) return despesa;
    }
    this.buscarTotais(idPlano);
    throw new DespesaForaDoPlanoException();
  }

  /** The same before it is changed or deleted. Throws if it was sent to an approver, perhaps from another phone. */
  async consultarDespesaParaMudar(
    ...quais: Parameters<PlanoRepository['consultarDespesa']>
  ): Promise<Despesa> {
    const despesa = await this.consultarDespesa(...quais);
    if (despesa.status === 'Criado') return despesa;
    this.buscarTotais(despesa.idPlano ?? quais[0]);
    throw new DespesaEmAndamentoException();
  }

  private async procurarDespesa(idPlano: number, idDespesa: number): Promise<Despesa | undefined> {
    const plano = await seExistir(this.planos.consultarPorId(idPlano));
    return plano?.despesas.find(({ id }) => id === idDespesa)?.copyWith({ idPlano });
  }

  /**
   * Saves a new expense, or these changes of one. If it belongs to another plan, it moves to this one.
   */
  async adicionarDespesaAoPlano(
    idPlano: number,
    despesa: Despesa,
    mudancas: Partial<Despesa> = {},
  ): Promise<Despesa> {
    const { id, idPlano: anterior = idPlano } = despesa;
    const nova = despesa.copyWith({ ...mudancas, idPlano });
    const enviada =
      (await decidirSobre({
        consultar: () => this.procurarDespesa(idPlano, id),
        enviar: () => this.despesas.enviarDespesa(idPlano, nova),
        foiFeito: (atual) => atual !== undefined && ficouCom(atual, mudancas),
      })) ?? nova;
    if (anterior !== idPlano) await this.trocarDespesa(anterior, id);
    await this.trocarDespesa(idPlano, id, enviada);
    return enviada;
  }

  /**
   * Uploads a picture, and lets the back-end read its text. If that fails, the next attempt doesn't
   * upload the same picture again.
   */
  async enviarImagemDoComprovante(foto: ArquivoDeImagem): Promise<Comprovante> {
    const comprovante =
      this.#comprovantesEnviados.get(foto) ?? (await this.comprovantes.enviarComprovante(foto));
    this.#comprovantesEnviados.set(foto, comprovante);
    await this.comprovantes.iniciarLeituraDoComprovante(comprovante.id);
    return comprovante;
  }

  excluirDespesa(idPlano: number, idDespesa: number): Promise<void> {
    return this.mudancasDasDespesas.de(idDespesa).naVez(async () => {
      await this.consultarDespesaParaMudar(idPlano, idDespesa);
      await decidirSobre({
        consultar: () => this.procurarDespesa(idPlano, idDespesa),
        enviar: () => this.despesas.excluirDespesa(idPlano, idDespesa),
        foiFeito: (atual) => atual === undefined,
      });
      await this.trocarDespesa(idPlano, idDespesa);
      this.buscarTotais(idPlano);
    });
  }

  /**
   * Fetches plans whose expenses have changed, to get their new totals. Nobody waits for that. If it fails, the next
   * synchronisation does the same.
   */
  buscarTotais(...ids: readonly number[]): void {
    this.sincronizarPlanosPorIds([...new Set(ids)])
      .then(() => this.publicarPlanos())
      .catch(() => undefined);
  }

  /**
   * Runs something on several expenses once all earlier changes of them have ended, including those that the outboxes
   * still have.
   */
  aposMudancas<T>(idPlano: number, ids: readonly number[], operacao: () => Promise<T>): Promise<T> {
    return this.mudancasDasDespesas.naVezDeTodos(ids, async () => {
      await this.reconhecerCapturas(idPlano, ids);
      return operacao();
    });
  }

  /**
   * Tells the outboxes that expenses have arrived, before these are fetched to change them. Otherwise the outboxes might
   * not recognise them afterwards, and would send them once more.
   */
  private async reconhecerCapturas(idPlano: number, ids: readonly number[]): Promise<void> {
    const plano = await this.lista.consultarPorId(idPlano);
    for (const despesa of plano?.despesas ?? []) {
      if (ids.includes(despesa.id)) for (const captura of this.capturas) await captura.reconhecer(despesa);
    }
  }

  /** Replaces an expense in the stored plan, if there is one. */
  private async trocarDespesa(idPlano: number, idAntiga: number, nova?: Despesa): Promise<void> {
    // If the plan was fetched meanwhile, it has the new expense already.
    const ehAntiga = ({ id }: Despesa) => id === idAntiga || id === nova?.id;
    const mudado = await this.lista
      .mudar(idPlano, (plano) =>
        plano.copyWith({
          despesas: nova
            ? trocarNaLista(plano.despesas, ehAntiga, nova)
            : plano.despesas.filter((despesa) => !ehAntiga(despesa)),
        }),
      )
      .catch(relatarFalha);
    if (mudado) await this.lista.publicar();
  }

  /**
   * Changes the stored plan. If there is none, changes the given one. What the back-end has accepted counts, even if it
   * can't be stored on the device.
   */
  async mudarPlano(plano: Plano, mudanca: (atual: Plano) => Plano): Promise<Plano> {
    return (await this.lista.mudar(plano.id, mudanca, plano).catch(relatarFalha)) ?? mudanca(plano);
  }

  /** Stores a plan. Lists show it after the next `publicarPlanos`. */
  atualizarPlano(plano: Plano): Promise<Plano> {
    return comFalhasDe(this, 'atualizarPlano', async () => {
      await this.lista.guardar(plano);
      return plano;
    });
  }

  /** Deletes a plan that was cancelled, from the device and from all lists. */
  async esquecerPlano(id: number): Promise<void> {
    this.#cancelados.add(id);
    await this.lista.excluir(id);
    await this.publicarPlanos();
  }

  /** Whether a plan is known to be cancelled. For screens with plans that were never stored. */
  foiCancelado(id: number): boolean {
    return this.#cancelados.has(id);
  }

  /** Lets all lists show the stored plans. Call it after changes. The agenda fetches its events, unless it does anyway. */
  async publicarPlanos({ buscarEventos = true } = {}): Promise<void> {
    await this.lista.publicar();
    if (buscarEventos) this.mudancas.emitir();
  }

  pausarSincronizacaoDosPlanos(): void {
    this.sincronizacaoPausada.emitir(true);
  }

  retomarSincronizacaoDosPlanos(): void {
    this.sincronizacaoPausada.emitir(false);
  }
}

/** Whether an expense has these values. The back-end completes some of them, and chooses a rate if there is none. */
const ficouCom = (atual: Despesa, mudancas: Partial<Despesa>): boolean =>
  Object.entries(mudancas).every(
    ([campo, valor]) =>
      (campo === 'cambio' && valor === undefined) ||
      iguais(essencialDe(atual[campo as keyof Despesa]), essencialDe(valor)),
  );

function essencialDe(valor: unknown): unknown {
  if (valor instanceof ValorConvertido) return valor.valorBase;
  return valor instanceof TipoDeItemDePlano || valor instanceof Comprovante ? valor.id : valor;
}

/** What people have given for a plan, as a text to recognise it by. */
const sinalDe = ({ titulo, moeda, inicio, fim, empresa, tipoPlano }: NovoPlano): string =>
  JSON.stringify([titulo, moeda, inicio.inicioDoDia, fim.inicioDoDia, empresa.id, tipoPlano.id]);

const comoPlano = (novo: NovoPlano): Plano =>
  new Plano({
    ...novo,
    id: 0,
    solicitante: novo.favorecido,
    status: 'Criado',
    totalDespesas: 0,
    totalPlanejamento: 0,
    quantidadePoliticasCumpridas: 0,
    quantidadePoliticasVioladas: 0,
  });

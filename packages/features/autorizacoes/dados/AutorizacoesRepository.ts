import { Emissor } from '#/base/Emissor';
import { doLogin } from '#/base/Escopo';
import { AppException, comFalhasDe, type NomesDasFalhas, seExistir } from '#/base/falhas';
import { conferirAntes, EnviosSemResposta, MudouException, semResposta } from '#/core/http/decidirSobre';
import { ListaRepository } from '#/core/paginacao/ListaRepository';
import { AutorizacaoStore, PaginaStore } from '#/core/store/caixas';
import { PlanosDataSource } from '#/features/planos/dados/PlanosDataSource';
import { ResultadoAutorizacaoPlano } from '#/models/autorizacoes';
import type { Plano } from '#/models/planos';
import { AutorizacoesDataSource } from './AutorizacoesDataSource';
import {
  enviarAutorizacao,
  type FonteDeAutorizacoes,
  IlegivelException,
  NaoEsperaMaisException,
} from './FonteDeAutorizacoes';
import { comoEsperaPor, itensQueEsperam, temIlegiveis, totalDosItens } from './itensQueEsperam';

/** The plan has no token with which this person could approve it. */
export class SemTokenDeAutorizacaoException extends AppException {
  override name = 'SemTokenDeAutorizacaoException';
  constructor(
    idPlano: number,
    /** Whether it waits for somebody else instead. */
    readonly esperaOutraPessoa: boolean,
  ) {
    super(`Plano ${idPlano} sem token de autorização`);
  }
}

/** The statuses that an item may have after its approval. */
const APROVADOS: ReadonlySet<string> = new Set(['Conferencia', 'Autorizado', 'Pago']);

/** The plans that wait for the user's approval. */
export class AutorizacoesRepository
  extends ListaRepository<Plano>
  implements FonteDeAutorizacoes<Plano, ResultadoAutorizacaoPlano>
{
  override readonly falhas: NomesDasFalhas = {
    pacote: 'planos',
    texto: 'Erro tratar exceções em autorizações repository',
  };
  /**
   * Plans that were approved here. They must not come back into the list until the back-end says that they wait again.
   */
  readonly #autorizados = new Set<number>();
  readonly #semResposta = new EnviosSemResposta();
  /** Emits the id of each plan that was approved here. */
  readonly autorizados = new Emissor<number>();

  static readonly receita = doLogin(
    (ler) =>
      new AutorizacoesRepository(
        ler(AutorizacoesDataSource),
        ler(PlanosDataSource),
        ler(AutorizacaoStore),
        ler(PaginaStore),
      ),
  );

  constructor(
    private readonly autorizacoes: AutorizacoesDataSource,
    private readonly planos: PlanosDataSource,
    store: AutorizacaoStore,
    paginas: PaginaStore,
  ) {
    super(store, paginas, {
      nome: 'autorizacoes',
      ordem: (a, b) => a.inicio.comparar(b.inicio),
      pertence: (plano) => itensQueEsperam(plano).length > 0,
      emPaginas: false,
    });
  }

  protected override async consultarPagina(idUsuario: number): Promise<readonly Plano[]> {
    const antes = new Set(this.#autorizados);
    const planos = await this.consultarPendentes(idUsuario);
    for (const { id } of planos) if (antes.has(id)) this.#autorizados.delete(id);
    return planos;
  }

  /** Fetches these plans and stores them. If the list is on the screen, they appear there. */
  async buscarPorIds(ids: readonly number[], idUsuario: number): Promise<void> {
    const pendentes = ids.filter((id) => !this.#autorizados.has(id));
    if (pendentes.length === 0) return;
    await this.lista.buscar(async () =>
      (await this.planos.consultarPlanosPorIds(pendentes)).map((plano) => comoEsperaPor(plano, idUsuario)),
    );
    await this.lista.publicar();
  }

  autorizar(
    { id }: Plano,
    idUsuario: number,
    estaComoVisto: (atual: Plano) => boolean,
  ): Promise<ResultadoAutorizacaoPlano> {
    const autorizar = async () => {
      const plano = await this.conferir(id, idUsuario, estaComoVisto);
      const token = decodeURIComponent(tokenDe(plano, idUsuario));
      const enviar = () => this.autorizacoes.autorizarPorDispositivoMovel(id, token);
      const foiAutorizado = () => this.foiAutorizado(plano, idUsuario);
      const resultado = await enviarAutorizacao(enviar, foiAutorizado);
      return resultado ?? resultadoPara(plano);
    };
    return comFalhasDe(this, 'autorizar plano', () => this.#semResposta.durante(`${id}`, autorizar));
  }

  async retirar(id: number): Promise<void> {
    this.#autorizados.add(id);
    await this.lista.excluir(id);
    await this.lista.publicar();
    this.autorizados.emitir(id);
  }

  private async consultarPendentes(idUsuario: number): Promise<readonly Plano[]> {
    const planos = await this.autorizacoes.consultarAutorizacoes(idUsuario);
    return planos.map((plano) => comoEsperaPor(plano, idUsuario));
  }

  /** Fetches the plan again before its approval: its approvers and its items may have changed since people saw it. */
  private async conferir(
    idPlano: number,
    idUsuario: number,
    estaComoVisto: (atual: Plano) => boolean,
  ): Promise<Plano> {
    const plano = await conferirAntes(() => seExistir(this.planos.consultarPorId(idPlano)));
    if (plano && temIlegiveis(plano)) throw new IlegivelException();
    const atual = plano && comoEsperaPor(plano, idUsuario);
    if (!atual || itensQueEsperam(atual).length === 0) throw new NaoEsperaMaisException();
    if (estaComoVisto(atual)) return atual;
    // If it differs, compare with the list, since that is what people saw: a plan that is fetched alone may also contain
    // items for other approvers.
    const lista = await conferirAntes(() => this.consultarPendentes(idUsuario));
    const naLista = lista.find(({ id }) => id === idPlano);
    if (!naLista) throw new NaoEsperaMaisException();
    if (!estaComoVisto(naLista)) throw new MudouException(naLista);
    return atual;
  }

  /**
   * Whether the plan doesn't wait for this approver any more, because it was approved. It may still wait for the
   * approvers of a further stage. If an item waits and its approvers aren't known, that can't be told.
   */
  private async foiAutorizado(antes: Plano, idUsuario: number): Promise<boolean> {
    const depois = await this.planos.consultarPorId(antes.id);
    let semNoticia = false;
    for (const { id } of itensQueEsperam(antes)) {
      const status = depois.itemDoPlanoPorId(id)?.status ?? '';
      if (APROVADOS.has(status)) continue;
      const esperados = depois.autorizacoes.filter(({ idItem }) => idItem === id);
      const espera = esperados.some(({ autorizadorNotificado }) => autorizadorNotificado?.id === idUsuario);
      if (status !== 'Autorizacao' || espera) return false;
      semNoticia ||= esperados.length === 0;
    }
    return semNoticia ? semResposta() : true;
  }
}

function tokenDe({ id, autorizacoes }: Plano, idUsuario: number): string {
  const comToken = autorizacoes.filter(({ tokenAutorizacao }) => tokenAutorizacao);
  const sua = comToken.find(({ autorizadorNotificado }) => autorizadorNotificado?.id === idUsuario);
  if (!sua?.tokenAutorizacao) throw new SemTokenDeAutorizacaoException(id, comToken.length > 0);
  return sua.tokenAutorizacao;
}

/** The result of an approval whose answer was lost, made from the plan. */
function resultadoPara(plano: Plano): ResultadoAutorizacaoPlano {
  const itens = itensQueEsperam(plano);
  return new ResultadoAutorizacaoPlano({
    idPlano: plano.id,
    nomePlano: plano.titulo,
    favorecidoPlano: plano.favorecido.nome,
    sexo: 'de',
    moeda: plano.moeda,
    totalItens: itens.length,
    valorAutorizado: totalDosItens(itens),
  });
}

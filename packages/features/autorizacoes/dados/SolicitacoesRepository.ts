import { Emissor } from '#/base/Emissor';
import { doLogin } from '#/base/Escopo';
import { Filas } from '#/base/Fila';
import { AppException, comFalhasDe, type NomesDasFalhas, seExistir } from '#/base/falhas';
import { conferirAntes, EnviosSemResposta, enviarOuConferir, semResposta } from '#/core/http/decidirSobre';
import { estaComoVisto } from '#/features/planos/dados/comoVisto';
import { PlanosDataSource } from '#/features/planos/dados/PlanosDataSource';
import type { FluxoDeAutorizacao } from '#/models/autorizacoes';
import type { ItemDePlano } from '#/models/despesas';
import type { Plano } from '#/models/planos';
import { type ItemAutorizador, SolicitacoesDataSource } from './SolicitacoesDataSource';

export interface ItemComFluxo {
  readonly item: ItemDePlano;
  readonly fluxo: FluxoDeAutorizacao;
}

/** The plan was closed, or some of its items were deleted, returned or changed, after people saw them. */
export class PlanoMudouException extends AppException {
  override name = 'PlanoMudouException';
}

/** Other approvers than the ones chosen here were asked, from another phone. */
export class JaEnviadaException extends AppException {
  override name = 'JaEnviadaException';
  constructor(
    /** Their names. */
    readonly paraQuem: string,
  ) {
    super('Solicitação já enviada a outras pessoas');
  }
}

/** Sends plans to their approvers. */
export class SolicitacoesRepository {
  readonly falhas: NomesDasFalhas = {
    pacote: 'planos',
    texto: 'Erro no tratamento de erros em Solicitacoes Repository',
  };

  /** Emits the id of each plan that was sent. */
  readonly enviadas = new Emissor<number>();
  /** One queue for each plan. Loading a plan waits until sending it has ended. */
  readonly filas = new Filas();
  readonly #semResposta = new EnviosSemResposta();

  static readonly receita = doLogin(
    (ler) => new SolicitacoesRepository(ler(SolicitacoesDataSource), ler(PlanosDataSource)),
  );

  constructor(
    private readonly solicitacoes: SolicitacoesDataSource,
    private readonly planos: PlanosDataSource,
  ) {}

  /** The items that can be sent now, each with its possible approvers. */
  recuperarFluxosDeAutorizacaoPorIdItemDoServidor(plano: Plano): Promise<readonly ItemComFluxo[]> {
    return comFalhasDe(this, 'consultarFluxos', async () => {
      const itens: ItemComFluxo[] = [];
      // One request after the other, since a plan may have many items.
      for (const item of plano.itensPendentes) {
        itens.push({ item, fluxo: await this.solicitacoes.consultarAutorizadoresElegiveis(plano, item.id) });
      }
      return itens;
    });
  }

  /** Sends the items. Gives the plan from the back-end's answer, or the old one if the answer has none. */
  enviarSolicitacaoDeAutorizacaoOuPrestacaoDeContas(
    plano: Plano,
    itens: readonly ItemAutorizador[],
  ): Promise<Plano> {
    const chave = JSON.stringify([plano.id, itens.map(({ item }) => item.id)]);
    const enviar = async () => {
      const antes = await conferirAntes(() => seExistir(this.planos.consultarPorId(plano.id)));
      if (!antes?.estaAberto || itens.some(({ item }) => mudou(item, antes))) throw new PlanoMudouException();
      // Leave out items that were sent from another phone: they may be approved already, and would have to wait again.
      const faltam = osQueFaltam(antes, itens);
      let atual = antes;
      const foiEnviada = async () => {
        // If people are only reminded of a request, nothing at the back-end shows whether that has arrived.
        if (plano.ehReenvio) semResposta();
        atual = await this.planos.consultarPorId(plano.id);
        return osQueFaltam(atual, faltam).length === 0;
      };
      const enviado =
        faltam.length > 0 &&
        (await enviarOuConferir(() => this.solicitacoes.enviarSolicitacao(plano, faltam), foiEnviada));
      this.enviadas.emitir(plano.id);
      const outros = pedidasAOutros(atual, itens);
      if (outros.length > 0) throw new JaEnviadaException(outros.join(', '));
      return enviado || plano;
    };
    return comFalhasDe(this, 'enviarSolicitacao', () => this.#semResposta.durante(chave, enviar));
  }
}

/** The items whose status is still the one that people saw. */
const osQueFaltam = (atual: Plano, itens: readonly ItemAutorizador[]): readonly ItemAutorizador[] =>
  itens.filter(({ item }) => atual.itemDoPlanoPorId(item.id)?.status === item.status);

/** The names of those who were asked for these items instead of the chosen ones. */
function pedidasAOutros(atual: Plano, itens: readonly ItemAutorizador[]): readonly string[] {
  const faltam = osQueFaltam(atual, itens);
  const outros = itens.flatMap((cada) => {
    const pedidas = atual.autorizacoes.flatMap(({ idItem, autorizadorNotificado: pessoa }) =>
      idItem === cada.item.id && pessoa ? [pessoa] : [],
    );
    const foiPedida = !cada.autorizador || pedidas.some(({ id }) => id === cada.autorizador?.id);
    return foiPedida || faltam.includes(cada) ? [] : pedidas.map(({ nome }) => nome);
  });
  return [...new Set(outros)];
}

function mudou(visto: ItemDePlano, noPlano: Plano): boolean {
  const atual = noPlano.itemDoPlanoPorId(visto.id);
  if (!atual || !estaComoVisto(atual, visto)) return true;
  return atual.status !== visto.status && VOLTARAM.has(atual.status);
}

/** The statuses of items that approvers or auditors have returned. */
const VOLTARAM: ReadonlySet<string> = new Set(['Criado', 'Negado']);

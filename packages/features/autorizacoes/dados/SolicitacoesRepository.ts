import { Emissor } from '#/base/Emissor';
import { doLogin } from '#/base/Escopo';
import { Filas } from '#/base/Fila';
import { AppException, comFalhasDe, type NomesDasFalhas, seExistir } from '#/base/falhas';
import { EnviosSemResposta, enviarOuConferir, semResposta } from '#/core/http/enviarOuConferir';
import { PlanosDataSource } from '#/features/planos/dados/PlanosDataSource';
import type { FluxoDeAutorizacao } from '#/models/autorizacoes';
import type { ItemDePlano } from '#/models/despesas';
import type { Plano } from '#/models/planos';
import { type ItemAutorizador, SolicitacoesDataSource } from './SolicitacoesDataSource';

export interface ItemComFluxo {
  readonly item: ItemDePlano;
  readonly fluxo: FluxoDeAutorizacao;
}

/** Some of what people are about to send was deleted, sent back or changed since they saw it. */
export class PlanoMudouException extends AppException {
  override name = 'PlanoMudouException';
}

/** Plans on their way to those who approve them. */
export class SolicitacoesRepository {
  readonly falhas: NomesDasFalhas = {
    pacote: 'planos',
    texto: 'Erro no tratamento de erros em Solicitacoes Repository',
  };

  /** Each plan that has just gone to its approvers. */
  readonly enviadas = new Emissor<number>();
  /** Of what is sent of each plan. Who opens it again meanwhile finds it sent. */
  readonly filas = new Filas();
  readonly #semResposta = new EnviosSemResposta();

  static readonly receita = doLogin(
    (ler) => new SolicitacoesRepository(ler(SolicitacoesDataSource), ler(PlanosDataSource)),
  );

  constructor(
    private readonly solicitacoes: SolicitacoesDataSource,
    private readonly planos: PlanosDataSource,
  ) {}

  /** What can be sent now, each item with the way it will take. */
  recuperarFluxosDeAutorizacaoPorIdItemDoServidor(plano: Plano): Promise<readonly ItemComFluxo[]> {
    return comFalhasDe(this, 'consultarFluxos', async () => {
      const itens: ItemComFluxo[] = [];
      // One after the other: plans may have many items.
      for (const item of plano.itensPendentes) {
        itens.push({ item, fluxo: await this.solicitacoes.consultarAutorizadoresElegiveis(plano, item.id) });
      }
      return itens;
    });
  }

  /** Gives the plan that came back, or the same one where none does. */
  enviarSolicitacaoDeAutorizacaoOuPrestacaoDeContas(
    plano: Plano,
    itens: readonly ItemAutorizador[],
  ): Promise<Plano> {
    const chave = JSON.stringify([plano.id, itens.map(({ item }) => item.id)]);
    const enviar = async () => {
      const atual = await this.#semResposta.conferirAntes(chave, () =>
        seExistir(this.planos.consultarPorId(plano.id)),
      );
      if (!atual || itens.some(({ item }) => mudou(item, atual))) throw new PlanoMudouException();
      // What went from another phone, and may be approved by now, would wait again.
      const faltam = osQueFaltam(atual, itens);
      if (faltam.length === 0) return plano;
      const enviado = await enviarOuConferir(
        () => this.solicitacoes.enviarSolicitacao(plano, faltam),
        // Who is only asked again leaves no trace.
        async () =>
          plano.ehReenvio
            ? semResposta()
            : osQueFaltam(await this.planos.consultarPorId(plano.id), faltam).length === 0,
      );
      return enviado ?? plano;
    };
    return comFalhasDe(this, 'enviarSolicitacao', async () => {
      const enviado = await this.#semResposta.durante(chave, enviar);
      this.enviadas.emitir(plano.id);
      return enviado;
    });
  }
}

/** Those that wait as they did when people saw them. */
const osQueFaltam = (atual: Plano, itens: readonly ItemAutorizador[]): readonly ItemAutorizador[] =>
  itens.filter(({ item }) => atual.itemDoPlanoPorId(item.id)?.status === item.status);

function mudou(visto: ItemDePlano, noPlano: Plano): boolean {
  const atual = noPlano.itemDoPlanoPorId(visto.id);
  if (!atual || atual.valor.naMoedaDoPlano !== visto.valor.naMoedaDoPlano) return true;
  return atual.status !== visto.status && VOLTARAM.has(atual.status);
}

/** What came back from its approvers or its auditor isn't on its way any more. */
const VOLTARAM: ReadonlySet<string> = new Set(['Criado', 'Negado']);

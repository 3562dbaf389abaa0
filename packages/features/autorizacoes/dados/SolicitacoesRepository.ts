import { Subject } from 'rxjs';
import { doLogin } from '#/base/Escopo';
import { Filas } from '#/base/Fila';
import { comFalhasDe, type NomesDasFalhas } from '#/base/falhas';
import { EnviosSemResposta } from '#/core/http/enviarOuConferir';
import { PlanosDataSource } from '#/features/planos/dados/PlanosDataSource';
import type { FluxoDeAutorizacao } from '#/models/autorizacoes';
import type { ItemDePlano } from '#/models/despesas';
import type { Plano } from '#/models/planos';
import { type ItemAutorizador, SolicitacoesDataSource } from './SolicitacoesDataSource';

export interface ItemComFluxo {
  readonly item: ItemDePlano;
  readonly fluxo: FluxoDeAutorizacao;
}

/** Plans on their way to those who approve them. */
export class SolicitacoesRepository {
  readonly falhas: NomesDasFalhas = {
    pacote: 'planos',
    texto: 'Erro no tratamento de erros em Solicitacoes Repository',
  };

  /** Each plan that has just gone to its approvers. */
  readonly enviadas = new Subject<number>();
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
    return comFalhasDe(this, 'enviarSolicitacao', async () => {
      const enviado = await this.#semResposta.enviarOuConferir(
        JSON.stringify([plano.id, itens.map(({ item }) => item.id)]),
        () => this.solicitacoes.enviarSolicitacao(plano, itens),
        () => this.foiEnviado(plano, itens),
      );
      this.enviadas.next(plano.id);
      return enviado ?? plano;
    });
  }

  /** Whether none of these is as it was. What is only asked for again stays the same. */
  private async foiEnviado(antes: Plano, itens: readonly ItemAutorizador[]): Promise<boolean> {
    if (antes.ehReenvio) return false;
    const depois = await this.planos.consultarPorId(antes.id);
    const atuais = antes.semPlanejamentoPendente ? depois.despesas : depois.planejamento;
    return itens.every(({ item }) =>
      atuais.some(({ id, status }) => id === item.id && status !== item.status),
    );
  }
}

import { Subject } from 'rxjs';
import { doLogin } from '#/base/Escopo';
import { comFalhasDe, type NomesDasFalhas } from '#/base/falhas';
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

  static readonly receita = doLogin((ler) => new SolicitacoesRepository(ler(SolicitacoesDataSource)));

  constructor(private readonly solicitacoes: SolicitacoesDataSource) {}

  /** What can be sent now, each item with the way it will take. */
  consultarFluxos(plano: Plano): Promise<readonly ItemComFluxo[]> {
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
  enviarSolicitacao(plano: Plano, itens: readonly ItemAutorizador[]): Promise<Plano> {
    return comFalhasDe(this, 'enviarSolicitacao', async () => {
      const enviado = await this.solicitacoes.enviarSolicitacao(plano, itens);
      this.enviadas.next(plano.id);
      return enviado;
    });
  }
}

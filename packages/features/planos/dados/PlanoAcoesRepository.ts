import { doLogin } from '#/base/Escopo';
import { comFalhasDe, GeneralException, type NomesDasFalhas } from '#/base/falhas';
import { trocarNaLista } from '#/base/trocarNaLista';
import type { Despesa } from '#/models/despesas';
import type { Plano } from '#/models/planos';
import {
  Justificativa,
  NAO_INFORMADA,
  type PoliticaAplicada,
  type PoliticaDoPlano,
} from '#/models/politicas';
import { PoliticaDaReserva } from '#/models/servicosDoPlano';
import { PlanoAcoesDataSource } from './PlanoAcoesDataSource';
import { PlanoRepository } from './PlanoRepository';
import { comPoliticaDaReserva, tipoDaPolitica } from './politicasDasReservas';

/** Changes a plan on the back-end, then on the device. Each action gives the plan as it is from then on. */
export class PlanoAcoesRepository {
  readonly falhas: NomesDasFalhas = {
    pacote: 'planos',
    texto: 'Erro no tratamento de erros em Plano Acoes Repository',
  };

  static readonly receita = doLogin(
    (ler) => new PlanoAcoesRepository(ler(PlanoAcoesDataSource), ler(PlanoRepository)),
  );

  constructor(
    private readonly acoes: PlanoAcoesDataSource,
    private readonly planos: PlanoRepository,
  ) {}

  fecharPlano(plano: Plano): Promise<Plano> {
    return comFalhasDe(this, 'fecharPlano', () => this.mudarStatus(plano, 'Fechado'));
  }

  reabrirPlano(plano: Plano): Promise<Plano> {
    return comFalhasDe(this, 'reabrirPlano', () => this.mudarStatus(plano, 'Aberto'));
  }

  /** The plan leaves the device; what is given back is only for who still looks at it. */
  cancelarPlano(plano: Plano): Promise<Plano> {
    return comFalhasDe(this, 'cancelarPlano', async () => {
      await this.acoes.cancelar(plano.id);
      await this.planos.esquecerPlano(plano.id);
      await this.planos.publicarPlanos();
      return plano.copyWith({ status: 'Fechado' });
    });
  }

  desbloquearPolitica(plano: Plano, { id }: PoliticaDoPlano): Promise<Plano> {
    return comFalhasDe(this, 'desbloquearPolitica', () => this.justificarPlano(plano, id, NAO_INFORMADA));
  }

  /** Without a justification, takes the one away that is there. */
  justificarPolitica(
    plano: Plano,
    politica: PoliticaAplicada,
    justificativa = new Justificativa({ descricao: NAO_INFORMADA, id: -1 }),
  ): Promise<Plano> {
    return comFalhasDe(this, 'justificarPolitica', () =>
      politica instanceof PoliticaDaReserva
        ? this.justificarPedido(plano, politica, justificativa)
        : this.justificarPlano(plano, politica.id, justificativa.descricao),
    );
  }

  /** One after the other; the first that is refused ends it, and those before it stay sent. */
  atualizarDespesasSemFormaDePagamento(despesas: readonly Despesa[]): Promise<void> {
    return comFalhasDe(this, 'atualizarDespesasSemFormaDePagamento', async () => {
      for (const despesa of despesas) {
        if (despesa.idPlano === undefined) throw new GeneralException('Despesa sem plano');
        await this.planos.adicionarDespesaAoPlano(despesa.idPlano, despesa);
      }
    });
  }

  private async justificarPlano(plano: Plano, idPolitica: number, descricao: string): Promise<Plano> {
    const nova = await this.acoes.justificarPolitica(plano.id, idPolitica, descricao);
    return this.mudar(plano, (atual) =>
      atual.copyWith({ politicas: trocarNaLista(atual.politicas, ({ id }) => id === idPolitica, nova) }),
    );
  }

  private async justificarPedido(
    plano: Plano,
    politica: PoliticaDaReserva,
    justificativa: Justificativa,
  ): Promise<Plano> {
    const { idViagem } = politica;
    if (idViagem === undefined) throw new GeneralException('Política de uma reserva sem viagem');
    const tipo = tipoDaPolitica(politica);
    const { isDigitada, descricao: digitada } = justificativa;
    const enviada = isDigitada ? justificativa.copyWith({ justificativaLivre: digitada }) : justificativa;
    const { descricao } = await this.acoes.justificarPedido(idViagem, tipo, enviada);
    const texto = descricao === NAO_INFORMADA ? undefined : descricao;
    return this.mudar(plano, (atual) =>
      comPoliticaDaReserva(atual, politica.copyWith({ justificativa: texto })),
    );
  }

  private async mudarStatus(plano: Plano, status: 'Aberto' | 'Fechado'): Promise<Plano> {
    await this.acoes.mudarStatus(plano.id, status);
    return this.mudar(plano, (atual) => atual.copyWith({ status }));
  }

  /** The plan may have been fetched anew since it was shown: the change is made to what is kept. */
  private async mudar(plano: Plano, mudanca: (atual: Plano) => Plano): Promise<Plano> {
    const novo = await this.planos.mudarPlano(plano, mudanca);
    await this.planos.publicarPlanos();
    return novo;
  }
}

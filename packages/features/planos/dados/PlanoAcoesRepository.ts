import { doLogin } from '#/base/Escopo';
import { AppException, comFalhasDe, GeneralException, type NomesDasFalhas } from '#/base/falhas';
import { trocarNaLista } from '#/base/trocarNaLista';
import { conferirAntes, decidirSobre, EnviosSemResposta } from '#/core/http/decidirSobre';
import type { ChaveDeTraducao } from '#/core/i18n/traducoes';
import type { Despesa } from '#/models/despesas';
import type { Plano } from '#/models/planos';
import {
  Justificativa,
  NAO_INFORMADA,
  type PoliticaAplicada,
  type PoliticaDoPlano,
} from '#/models/politicas';
import { PoliticaDaReserva } from '#/models/servicosDoPlano';
import type { UsuarioExpense } from '#/models/usuarios';
import { impedimentosDoCancelamento } from './impedimentosDoCancelamento';
import { PlanoAcoesDataSource } from './PlanoAcoesDataSource';
import { PlanoRepository } from './PlanoRepository';
import {
  comPoliticaDaReserva,
  mesmaPolitica,
  politicasDasReservas,
  tipoDaPolitica,
} from './politicasDasReservas';

/** The plan can't be cancelled as it is by now. */
export class CancelamentoImpedidoException extends AppException {
  override name = 'CancelamentoImpedidoException';
  constructor(readonly motivos: readonly ChaveDeTraducao[]) {
    super('Não dá para cancelar o plano');
  }
}

/** Changes plans, first at the back-end and then on the device. Each method gives the changed plan. */
export class PlanoAcoesRepository {
  readonly falhas: NomesDasFalhas = {
    pacote: 'planos',
    texto: 'Erro no tratamento de erros em Plano Acoes Repository',
  };
  readonly #semResposta = new EnviosSemResposta();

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

  /**
   * Cancels a plan and deletes it from the device. Expenses may have been sent to approvers since people saw it, so this
   * looks again whether that is possible. The result is only for the screen that still shows the plan.
   */
  cancelarPlano(plano: Plano, usuario: UsuarioExpense): Promise<Plano> {
    return comFalhasDe(this, 'cancelarPlano', async () => {
      await this.#semResposta.durante(`${plano.id}`, () =>
        decidirSobre({
          consultar: () => this.buscar(plano.id),
          enviar: () => this.acoes.cancelar(plano.id),
          foiFeito: (atual) => !atual,
          comoVisto: (atual) => {
            const motivos = atual ? impedimentosDoCancelamento(atual, usuario) : [];
            if (motivos.length > 0) throw new CancelamentoImpedidoException(motivos);
            return true;
          },
        }),
      );
      await this.planos.esquecerPlano(plano.id);
      return plano.copyWith({ status: 'Fechado' });
    });
  }

  desbloquearPolitica(plano: Plano, { id }: PoliticaDoPlano): Promise<Plano> {
    return comFalhasDe(this, 'desbloquearPolitica', () =>
      this.justificarPlano(plano, id, NAO_INFORMADA, (politica) => politica.desbloqueadoPor !== undefined),
    );
  }

  /** Justifies a violated policy. Without a justification, removes the present one. */
  justificarPolitica(
    plano: Plano,
    politica: PoliticaAplicada,
    justificativa = new Justificativa({ descricao: NAO_INFORMADA, id: -1 }),
  ): Promise<Plano> {
    return comFalhasDe(this, 'justificarPolitica', () =>
      politica instanceof PoliticaDaReserva
        ? this.justificarPedido(plano, politica, justificativa)
        : this.justificarPlano(
            plano,
            politica.id,
            justificativa.descricao,
            ({ justificativa: atual = NAO_INFORMADA }) => atual === justificativa.descricao,
          ),
    );
  }

  /**
   * Saves the ways of payment of these expenses, one after the other. If one is refused, those before it are saved, and
   * the others aren't sent. All else stays as it is by now: amounts may have changed since people saw them. Gives the
   * expenses that somebody else has sent to an approver with another way of payment: those stay as they are.
   */
  atualizarDespesasSemFormaDePagamento(
    idPlano: number,
    despesas: readonly Despesa[],
  ): Promise<readonly Despesa[]> {
    const ids = despesas.map(({ id }) => id);
    const atualizar = async () => {
      const jaEnviadas: Despesa[] = [];
      const plano = await conferirAntes(() => this.buscar(idPlano));
      for (const { id, formaDePagamento } of despesas) {
        const atual = plano.despesas.find((despesa) => despesa.id === id);
        // An earlier attempt may have saved it.
        if (!atual || atual.formaDePagamento === formaDePagamento) continue;
        if (atual.formaDePagamento && atual.status !== 'Criado') jaEnviadas.push(atual);
        else await this.planos.adicionarDespesaAoPlano(idPlano, atual, { formaDePagamento });
      }
      return jaEnviadas;
    };
    return comFalhasDe(this, 'atualizarDespesasSemFormaDePagamento', () =>
      this.planos.aposMudancas(idPlano, ids, atualizar),
    );
  }

  private async justificarPlano(
    plano: Plano,
    idPolitica: number,
    descricao: string,
    ficouAssim: (politica: PoliticaDoPlano) => boolean,
  ): Promise<Plano> {
    const ehEsta = ({ id }: PoliticaDoPlano) => id === idPolitica;
    const nova = await decidirSobre({
      consultar: async () => (await this.buscar(plano.id)).politicas.find(ehEsta),
      enviar: () => this.acoes.justificarPolitica(plano.id, idPolitica, descricao),
      foiFeito: (politica) => politica !== undefined && ficouAssim(politica),
    });
    return this.mudar(plano, (atual) =>
      nova ? atual.copyWith({ politicas: trocarNaLista(atual.politicas, ehEsta, nova) }) : atual,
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
    const texto = enviada.descricao === NAO_INFORMADA ? undefined : enviada.descricao;
    await decidirSobre({
      consultar: () => this.buscar(plano.id),
      enviar: () => this.acoes.justificarPedido(idViagem, tipo, enviada),
      foiFeito: (atual) =>
        atual !== undefined &&
        politicasDasReservas(atual).find((cada) => mesmaPolitica(cada, politica))?.justificativa === texto,
    });
    return this.mudar(plano, (atual) =>
      comPoliticaDaReserva(atual, politica.copyWith({ justificativa: texto })),
    );
  }

  private async mudarStatus(plano: Plano, status: 'Aberto' | 'Fechado'): Promise<Plano> {
    await decidirSobre({
      consultar: () => this.buscar(plano.id),
      enviar: () => this.acoes.mudarStatus(plano.id, status),
      foiFeito: (atual) => atual?.status === status,
    });
    return this.mudar(plano, (atual) => atual.copyWith({ status }));
  }

  private buscar(id: number): Promise<Plano> {
    return this.planos.sincronizarPlanoPorId(id);
  }

  /** Changes the stored plan, since it may be newer than the one on the screen. */
  private async mudar(plano: Plano, mudanca: (atual: Plano) => Plano): Promise<Plano> {
    const novo = await this.planos.mudarPlano(plano, mudanca);
    await this.planos.publicarPlanos();
    // That takes a while, in which a refresh or another screen may have changed more. A full phone still has the old plan.
    const [atual = novo] = await this.planos.consultarGuardados([plano.id]);
    return mudanca(atual);
  }
}

import { Bloc, type Execucao, sequencial } from '#/base/Bloc';
import { DataHora } from '#/base/DataHora';
import { doApp } from '#/base/Escopo';
import { AutenticacaoRepository } from '#/features/autenticacao/dados/AutenticacaoRepository';
import type { StatusAutenticacao } from '#/models/enumeracoes';
import type { Sessao } from '#/models/sessao';
import { relatorios } from '#/platform/relatorios';

interface StatusAutenticacaoAlterado {
  readonly caso: 'StatusAutenticacaoAlterado';
  readonly status: StatusAutenticacao;
}

export type AutenticacaoState =
  | { readonly caso: 'desconhecido' }
  | { readonly caso: 'naoAutenticado' }
  /** `momento` makes each login a new state, even with the same session. */
  | { readonly caso: 'autenticado'; readonly sessao: Sessao; readonly momento: DataHora };

/** Whether somebody is logged in. This decides which screen the app shows first. */
export class AutenticacaoBloc extends Bloc<StatusAutenticacaoAlterado, AutenticacaoState> {
  static readonly receita = doApp((ler) => new AutenticacaoBloc(ler(AutenticacaoRepository)));

  constructor(private readonly autenticacao: AutenticacaoRepository) {
    super({ caso: 'desconhecido' });
    this.tratar({
      StatusAutenticacaoAlterado: [this.acompanhar, sequencial],
    });
    this.aoFechar(
      autenticacao.observarStatusAutenticacao((status) =>
        this.enviar({ caso: 'StatusAutenticacaoAlterado', status }),
      ),
    );
  }

  private async acompanhar({ status }: StatusAutenticacaoAlterado, { emitir }: Execucao<AutenticacaoState>) {
    if (status !== 'autenticado') return emitir({ caso: status });
    const sessao = await this.autenticacao.obterSessao();
    // The person has logged out meanwhile. The next event will say so.
    if (!sessao) return;
    const { licenciado, idUsuario } = sessao;
    if (idUsuario !== undefined) {
      relatorios.identificarUsuario(`licenciado:${licenciado}; usuario: ${idUsuario} `);
    }
    emitir({ caso: 'autenticado', sessao, momento: DataHora.agora() });
  }
}

import { Bloc, type Execucao, sequencial } from '#/base/Bloc';
import { DataHora } from '#/base/DataHora';
import type { AutenticacaoRepository } from '#/features/autenticacao/dados/AutenticacaoRepository';
import type { StatusAutenticacao } from '#/models/enumeracoes';
import type { Sessao } from '#/models/sessao';
import { relatorios } from '#/platform/relatorios';

interface StatusAutenticacaoAlterado {
  readonly tipo: 'StatusAutenticacaoAlterado';
  readonly status: StatusAutenticacao;
}

export type AutenticacaoState =
  | { readonly tipo: 'desconhecido' }
  | { readonly tipo: 'naoAutenticado' }
  /** The moment tells one login from the next. */
  | { readonly tipo: 'autenticado'; readonly sessao: Sessao; readonly momento: DataHora };

/** Whether somebody is logged in: what the app shows first hangs on it. */
export class AutenticacaoBloc extends Bloc<StatusAutenticacaoAlterado, AutenticacaoState> {
  constructor(private readonly autenticacao: AutenticacaoRepository) {
    super({ tipo: 'desconhecido' });
    this.on('StatusAutenticacaoAlterado', this.mudar, sequencial);
    const assinatura = autenticacao
      .observarStatusAutenticacao()
      .subscribe((status) => this.enviar({ tipo: 'StatusAutenticacaoAlterado', status }));
    this.aoFechar(() => assinatura.unsubscribe());
  }

  private async mudar({ status }: StatusAutenticacaoAlterado, { emitir }: Execucao<AutenticacaoState>) {
    if (status !== 'autenticado') return emitir({ tipo: status });
    const sessao = await this.autenticacao.obterSessao();
    // Somebody has logged out since; that is told next.
    if (!sessao) return;
    const { licenciado, idUsuario } = sessao;
    if (idUsuario !== undefined) {
      relatorios.identificarUsuario(`licenciado:${licenciado}; usuario: ${idUsuario} `);
    }
    emitir({ tipo: 'autenticado', sessao, momento: DataHora.agora() });
  }
}

import { useBloc } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { UsuarioBloc } from '#/features/autenticacao/usuario/UsuarioBloc';
import { abrirAdicionarPlano } from '#/features/planos/criacao/abrirAdicionarPlano';
import { podeCriarPlanos } from '#/features/planos/plano/direitos';
import { ResultadoContainer } from '#/ui/componentes/ResultadoContainer';
import { useFechar } from '#/ui/sobreposicoes/contexto';
import type { ImportacaoComprovanteBloc } from './ImportacaoComprovanteBloc';

/** No plan takes the receipt: who may create one does, and comes back here. */
export function SemPlanoValidoPage({ bloc }: { readonly bloc: ImportacaoComprovanteBloc }) {
  const [{ usuario }] = useBloc(UsuarioBloc);
  const fechar = useFechar();
  const criarPlano = () =>
    abrirAdicionarPlano({
      aPartirDeDespesa: true,
      aoCriarPlano: () => bloc.enviar({ caso: 'ImportarComprovanteEvent' }),
    });
  return (
    <ResultadoContainer
      tipo="Alerta"
      titulo={translate('nao_existe_plano_valido_despesa_comprovante')}
      outras={[{ rotulo: translate('sair'), aoTocar: () => fechar() }]}
      principal={
        usuario && podeCriarPlanos(usuario) && { rotulo: translate('criar_plano'), aoTocar: criarPlano }
      }
    />
  );
}

import { StyleSheet } from 'react-native';
import { translate } from '#/core/i18n/traducoes';
import { modoDaSolicitacao } from '#/features/autorizacoes/solicitacao/modoDaSolicitacao';
import { verificarPendenciasESolicitar } from '#/features/autorizacoes/solicitacao/verificarPendenciasESolicitar';
import type { Plano } from '#/models/planos';
import type { AcaoDaTela } from '#/ui/componentes/AcoesDaTela';
import { Botao } from '#/ui/componentes/Botao';
import type { PlanoEvent } from './PlanoBloc';

interface SolicitarProps {
  readonly plano: Plano;
  readonly enviar?: ((evento: PlanoEvent) => void) | undefined;
  /** Whether this button may send the expenses, and not only planned items. */
  readonly permitePrestacaoDeContas?: boolean;
  readonly permiteSolicitacaoDeAutorizacao?: boolean;
  /** Called before the next screen opens. */
  readonly aoAbrir?: () => void;
}

/**
 * The button that requests the plan's next step: the approval of its planned items, or of its expenses. Undefined
 * if nothing waits for that.
 */
export function solicitacaoDoPlano(props: SolicitarProps): AcaoDaTela | undefined {
  const { plano, enviar, permiteSolicitacaoDeAutorizacao, permitePrestacaoDeContas = false, aoAbrir } = props;
  const modo = modoDaSolicitacao(plano);
  if (!modo || !(modo.ehPrestacaoDeContas ? permitePrestacaoDeContas : permiteSolicitacaoDeAutorizacao))
    return undefined;
  const aoTocar = () => {
    aoAbrir?.();
    void verificarPendenciasESolicitar({ plano, modo, completarDespesas: permitePrestacaoDeContas, enviar });
  };
  return { rotulo: translate(modo.titulo), aoTocar };
}

export function SolicitarAutorizacaoOuPrestacaoDeContasButton(props: SolicitarProps) {
  const solicitacao = solicitacaoDoPlano(props);
  if (!solicitacao) return null;
  return (
    <Botao mode="contained" onPress={solicitacao.aoTocar} style={estilos.botao}>
      {solicitacao.rotulo}
    </Botao>
  );
}

const estilos = StyleSheet.create({
  // Some languages need many words here, and there is another button beside it.
  botao: { maxWidth: '100%' },
});

import { StyleSheet } from 'react-native';
import { type ChaveDeTraducao, translate } from '#/core/i18n/traducoes';
import type { PlanoEvent } from '#/features/planos/plano/PlanoBloc';
import type { Plano } from '#/models/planos';
import type { AcaoDaTela } from '#/ui/componentes/AcoesDaTela';
import { Botao } from '#/ui/componentes/Botao';
import { abrirPaginaDoPlano } from './abrirPaginaDoPlano';

interface SolicitarProps {
  readonly plano: Plano;
  readonly enviar?: ((evento: PlanoEvent) => void) | undefined;
  /** Which of the two may be asked for here. */
  readonly prestacaoDeContas?: boolean;
  readonly autorizacao?: boolean;
  /** Before people leave for it. */
  readonly aoAbrir?: () => void;
}

/** Each with the page where it is done on the web. */
function proxima({
  plano,
  autorizacao,
  prestacaoDeContas,
}: SolicitarProps): readonly [ChaveDeTraducao, string] | undefined {
  if (autorizacao && plano.temPlanejamentoEmAutorizacao) {
    return ['reenviar_solicitar_autorizacao', 'reenviosolicitacaodeautorizacao'];
  }
  if (autorizacao && plano.temPlanejamentoCriado) {
    return ['solicitar_autorizacao', 'solicitacaodeautorizacao'];
  }
  if (prestacaoDeContas && plano.temDespesaEmAutorizacao) {
    return ['reenviar_prestacao_de_contas', 'reenvioprestacaodecontas'];
  }
  if (prestacaoDeContas && plano.temDespesaCriada) return ['prestar_contas', 'prestacaodecontas'];
  return undefined;
}

/**
 * Sends a plan on: to those who approve it, or with its expenses to accounting. Nothing as long as nothing waits
 * for it.
 */
export function solicitacaoDoPlano(solicitar: SolicitarProps): AcaoDaTela | undefined {
  const [chave, pagina] = proxima(solicitar) ?? [];
  if (!chave || !pagina) return undefined;
  const { plano, enviar, aoAbrir } = solicitar;
  const rotulo = translate(chave);
  const aoTocar = () => {
    aoAbrir?.();
    void abrirPaginaDoPlano({ idPlano: plano.id, pagina, titulo: rotulo, enviar });
  };
  return { rotulo, aoTocar };
}

export function SolicitarAutorizacaoOuPrestacaoDeContasButton(props: SolicitarProps) {
  const solicitacao = solicitacaoDoPlano(props);
  if (!solicitacao) return null;
  return (
    <Botao mode="contained" onPress={solicitacao.aoTocar} style={estilos.botao} labelStyle={estilos.texto}>
      {solicitacao.rotulo}
    </Botao>
  );
}

const estilos = StyleSheet.create({
  // Some languages need many words for it, and there is another button beside it.
  botao: { maxWidth: '100%' },
  texto: { letterSpacing: 0.2 },
});

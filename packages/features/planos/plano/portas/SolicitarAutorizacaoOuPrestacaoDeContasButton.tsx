import type { ReactElement } from 'react';
import { StyleSheet } from 'react-native';
import { type ChaveDeTraducao, translate } from '#/core/i18n/traducoes';
import type { PlanoEvent } from '#/features/planos/plano/PlanoBloc';
import type { Plano } from '#/models/planos';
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
  /** Draws it another way. */
  readonly desenhar?: (rotulo: string, aoTocar: () => void) => ReactElement;
}

interface Solicitacao {
  readonly rotulo: ChaveDeTraducao;
  /** Where it is done on the web pages. */
  readonly pagina: string;
}

/** What is to be asked for next; nothing as long as nothing waits for it. */
function solicitacaoDo(
  plano: Plano,
  { autorizacao, prestacaoDeContas }: Pick<SolicitarProps, 'autorizacao' | 'prestacaoDeContas'>,
): Solicitacao | undefined {
  if (autorizacao && plano.temPlanejamentoEmAutorizacao) {
    return { rotulo: 'reenviar_solicitar_autorizacao', pagina: 'reenviosolicitacaodeautorizacao' };
  }
  if (autorizacao && plano.temPlanejamentoCriado) {
    return { rotulo: 'solicitar_autorizacao', pagina: 'solicitacaodeautorizacao' };
  }
  if (prestacaoDeContas && plano.temDespesaEmAutorizacao) {
    return { rotulo: 'reenviar_prestacao_de_contas', pagina: 'reenvioprestacaodecontas' };
  }
  if (prestacaoDeContas && plano.temDespesaCriada) {
    return { rotulo: 'prestar_contas', pagina: 'prestacaodecontas' };
  }
  return undefined;
}

/** Sends a plan on: to those who approve it, or with its expenses to accounting. */
export function SolicitarAutorizacaoOuPrestacaoDeContasButton({
  plano,
  enviar,
  aoAbrir,
  desenhar,
  ...pedidas
}: SolicitarProps) {
  const solicitacao = solicitacaoDo(plano, pedidas);
  if (!solicitacao) return null;
  const rotulo = translate(solicitacao.rotulo);
  const solicitar = () => {
    aoAbrir?.();
    void abrirPaginaDoPlano({ idPlano: plano.id, pagina: solicitacao.pagina, titulo: rotulo, enviar });
  };
  return (
    desenhar?.(rotulo, solicitar) ?? (
      <Botao mode="contained" onPress={solicitar} style={estilos.botao} labelStyle={estilos.texto}>
        {rotulo}
      </Botao>
    )
  );
}

const estilos = StyleSheet.create({
  // Some languages need many words for it, and there is another button beside it.
  botao: { maxWidth: '100%' },
  texto: { letterSpacing: 0.2 },
});

/*
 * Puts together the page of waiting plans: the bloc supplies them, and PaginaDaLista gets
 * functions that draw the summary on top and a card for each plan. The route can name one plan to
 * look for, with its own message if that plan isn't waiting.
 */
import { type RouteProp, useRoute } from '@react-navigation/native';
import { criarFiltro } from '#/base/contemTexto';
import { useDoEscopo } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { AcaoDaBarra } from '#/ui/componentes/AcaoDaBarra';
import { PaginaDaLista } from '#/ui/listas/PaginaDaLista';
import { abrirRota, type Rotas } from '#/ui/navegacao';
import { AutorizacaoPlanoCard } from './AutorizacaoPlanoCard';
import { AutorizacoesBloc } from './AutorizacoesBloc';
import { ResumoAutorizacoes } from './ResumoAutorizacoes';
import { textoDoPlano } from './textoDoPlano';

/**
 * Built once outside the component, so each render passes the same function.
 */
const comTexto = criarFiltro(textoDoPlano);

/** The plans that wait for the user's approval. */
export function AutorizacoesPage() {
  const bloc = useDoEscopo(AutorizacoesBloc);
  // The page can be opened without parameters, in which case no particular plan is looked for.
  const { params } = useRoute<RouteProp<Rotas, '/autorizacoes'>>();
  return (
    <PaginaDaLista
      bloc={bloc}
      titulo={translate('autorizacoes')}
      comQrCode
      procurado={params?.idPlano}
      semProcurado={{ imagem: 'checklist', texto: 'plano_sem_autorizacao_pendente' }}
      acoes={
        <AcaoDaBarra
          nome="help-outline"
          rotulo={translate('ajuda_autorizacoes')}
          aoTocar={() => void abrirRota('/autorizacoes_ajuda')}
        />
      }
      comTexto={comTexto}
      topo={(planos) => <ResumoAutorizacoes planos={planos} />}
      desenhar={(plano) => <AutorizacaoPlanoCard plano={plano} />}
      vazia={{ imagem: 'checklist', texto: 'ausencia_planos_autorizacao' }}
      falha="falha_sincronizar_planos_autorizacoes"
    />
  );
}

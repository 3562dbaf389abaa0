import { criarFiltro } from '#/base/contemTexto';
import { useDoEscopo } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { AcaoDaBarra } from '#/ui/componentes/AcaoDaBarra';
import { PaginaDaLista } from '#/ui/listas/PaginaDaLista';
import { abrirRota } from '#/ui/navegacao';
import { AutorizacaoPlanoCard } from './AutorizacaoPlanoCard';
import { AutorizacoesBloc } from './AutorizacoesBloc';
import { ResumoAutorizacoes } from './ResumoAutorizacoes';
import { textoDoPlano } from './textoDoPlano';

const comTexto = criarFiltro(textoDoPlano);

/** The plans that wait for who is logged in. */
export const AutorizacoesPage = () => (
  <PaginaDaLista
    bloc={useDoEscopo(AutorizacoesBloc)}
    titulo={translate('autorizacoes')}
    comQrCode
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

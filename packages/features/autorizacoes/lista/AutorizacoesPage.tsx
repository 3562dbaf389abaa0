import { StyleSheet, View } from 'react-native';
import { criarFiltro } from '#/base/contemTexto';
import { useDoEscopo } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import type { Plano } from '#/models/planos';
import { AcaoDaBarra } from '#/ui/componentes/AcaoDaBarra';
import { BarraDaLista } from '#/ui/listas/BarraDaLista';
import { ItensDaLista } from '#/ui/listas/ItensDaLista';
import { usePesquisaNaLista } from '#/ui/listas/usePesquisaNaLista';
import { abrirRota } from '#/ui/navegacao';
import { usePaleta } from '#/ui/paleta';
import { AutorizacaoPlanoCard } from './AutorizacaoPlanoCard';
import { AutorizacoesBloc } from './AutorizacoesBloc';
import { ResumoAutorizacoes } from './ResumoAutorizacoes';
import { textoDoPlano } from './textoDoPlano';

const comTexto = criarFiltro(textoDoPlano);
const desenhar = (plano: Plano) => <AutorizacaoPlanoCard plano={plano} />;
const resumo = (planos: readonly Plano[]) => <ResumoAutorizacoes planos={planos} />;

/** The plans that wait for who is logged in. */
export function AutorizacoesPage() {
  const bloc = useDoEscopo(AutorizacoesBloc);
  const { filtro, ...pesquisa } = usePesquisaNaLista();
  const { fundo } = usePaleta();
  return (
    <View style={[estilos.tela, { backgroundColor: fundo }]}>
      <BarraDaLista bloc={bloc} titulo={translate('autorizacoes')} {...pesquisa}>
        <AcaoDaBarra
          nome="help-outline"
          rotulo={translate('ajuda_autorizacoes')}
          aoTocar={() => void abrirRota('/autorizacoes_ajuda')}
        />
      </BarraDaLista>
      <ItensDaLista
        bloc={bloc}
        filtrar={(planos) => comTexto(planos, filtro)}
        desenhar={desenhar}
        topo={resumo}
        vazia={{ imagem: 'checklist', texto: 'ausencia_planos_autorizacao' }}
        falha="falha_sincronizar_planos_autorizacoes"
      />
    </View>
  );
}

const estilos = StyleSheet.create({ tela: { flex: 1 } });

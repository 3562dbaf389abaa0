import { type RouteProp, useRoute } from '@react-navigation/native';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { criarFiltro } from '#/base/contemTexto';
import type { Ler } from '#/base/Escopo';
import { useAoAbrir, useBlocDaTela, useDoEscopo } from '#/base/react';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { ApiClient } from '#/core/http/ApiClient';
import { translate } from '#/core/i18n/traducoes';
import { textoDoPlano } from '#/features/autorizacoes/lista/textoDoPlano';
import { BuscaUniversalBloc } from '#/features/busca/BuscaUniversalBloc';
import { BuscaUniversalResultadosList } from '#/features/busca/BuscaUniversalResultadosList';
import { BuscaUniversalDataSource } from '#/features/busca/dados/BuscaUniversalDataSource';
import { PlanoConferenciaRepository } from '#/features/conferencia_pagamentos/dados/PlanoConferenciaRepository';
import { PlanoCard } from '#/features/planos/cartoes/PlanoCard';
import { ResultadoDaBuscaUniversal } from '#/models/busca';
import type { Plano } from '#/models/planos';
import { bastaParaPesquisar } from '#/ui/componentes/BarraDePesquisa';
import { BarraDaLista } from '#/ui/listas/BarraDaLista';
import { ItensDaLista } from '#/ui/listas/ItensDaLista';
import type { Rotas } from '#/ui/navegacao';
import { usePaleta } from '#/ui/paleta';
import { abrirConferenciaDoPlano } from './abrirConferenciaDoPlano';
import { PlanosConferenciaBloc } from './PlanosConferenciaBloc';

const comTexto = criarFiltro(textoDoPlano);
const conferir = ({ id }: Plano): void => void abrirConferenciaDoPlano(id);
const desenhar = (plano: Plano) => <PlanoCard plano={plano} aoTocar={conferir} />;

/** The device has only the first pages: the back-end searches them all. */
function criarBusca(ler: Ler): BuscaUniversalBloc {
  const pesquisar = async (texto: string) => {
    const { itens } = await ler(PlanoConferenciaRepository).consultar();
    return comTexto(itens, texto).map(
      ({ id, titulo }) =>
        new ResultadoDaBuscaUniversal({
          idRegistro: id,
          descricao: titulo,
          tipo: 'Plano',
          tipoServico: 'Plano',
          idPlano: id,
        }),
    );
  };
  return new BuscaUniversalBloc(
    new BuscaUniversalDataSource(ler(ApiClient)),
    [{ tipo: 'Plano', pesquisar }],
    ler(ConnectivityService),
  );
}

/** The plans that wait for the auditor who is logged in. */
export function PlanosConferenciaPage() {
  const { params } = useRoute<RouteProp<Rotas, '/planosConferencia'>>();
  const bloc = useDoEscopo(PlanosConferenciaBloc);
  const busca = useBlocDaTela(criarBusca);
  const [texto, definirTexto] = useState<string>();
  const { fundo } = usePaleta();
  useAoAbrir(() => {
    if (params) void abrirConferenciaDoPlano(params.idPlano);
  });

  const pesquisar = (novo: string | undefined) => {
    definirTexto(novo);
    busca.enviar(
      novo !== undefined && bastaParaPesquisar(novo)
        ? { caso: 'PesquisarBuscaUniversalEvent', texto: novo }
        : { caso: 'ReiniciarBuscaUniversalEvent' },
    );
  };
  return (
    <View style={[estilos.tela, { backgroundColor: fundo }]}>
      <BarraDaLista bloc={bloc} titulo={translate('conferencias')} texto={texto} mudar={pesquisar} />
      <BuscaUniversalResultadosList
        bloc={busca}
        aoEscolher={({ idRegistro }) => void abrirConferenciaDoPlano(idRegistro)}
      >
        <ItensDaLista
          bloc={bloc}
          desenhar={desenhar}
          vazia={{ imagem: 'plano_planejamento_vazio', texto: 'ausencia_conferencias' }}
          falha="falha_carregar_conferencias"
        />
      </BuscaUniversalResultadosList>
    </View>
  );
}

const estilos = StyleSheet.create({ tela: { flex: 1 } });

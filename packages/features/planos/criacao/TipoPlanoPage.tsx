/*
 * Asks for the type of a new plan, with a field for the company above a searchable list of types.
 * The company field works directly on the bloc's form, whereas a chosen type is sent to the bloc
 * as an event. The type is then read back from the form, so the form stays the one place that
 * holds both answers. The list gets two places to search: the repository's own search, and a
 * refresh over the network.
 */
import { StyleSheet, View } from 'react-native';
import { useDoEscopo } from '#/base/react';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { translate } from '#/core/i18n/traducoes';
import { naRede } from '#/core/pesquisa/PesquisaBloc';
import { TipoPlanoRepository } from '#/features/planos/dados/TipoPlanoRepository';
import { Etapa } from '#/ui/dialogos/Etapas';
import { ListaComPesquisa } from '#/ui/dialogos/escolherPesquisando';
import { CampoQueAbre } from '#/ui/formularios/CampoQueAbre';
import { useCampo } from '#/ui/formularios/useCampo';
import type { AdicionarPlanoBloc } from './AdicionarPlanoBloc';
import { EmpresasBloc } from './EmpresasBloc';
import { escolherEmpresa } from './escolherEmpresa';

export function TipoPlanoPage({ bloc }: { readonly bloc: AdicionarPlanoBloc }) {
  const empresas = useDoEscopo(EmpresasBloc);
  const tipos = useDoEscopo(TipoPlanoRepository);
  const conexao = useDoEscopo(ConnectivityService);
  // Undefined until a type is chosen, in which case the list below gets no current id either.
  const [tipoPlano] = useCampo(bloc.formulario, 'tipoPlano');
  return (
    <Etapa titulo={translate('pergunta_tipo_plano')}>
      <View style={estilos.empresa}>
        <CampoQueAbre
          formulario={bloc.formulario}
          nome="empresa"
          textoDe={({ nome }) => nome}
          pedido={translate('pedido_selecao_empresa')}
          escolher={(atual) => escolherEmpresa(empresas, atual)}
        />
      </View>
      <ListaComPesquisa
        dica={translate('pedido_digite_tipo_plano')}
        lugares={[
          (texto) => tipos.pesquisarTiposPlano(texto),
          naRede(conexao, async (texto) => {
            // The whole list is stored, so a single request for news is enough.
            if (texto) return undefined;
            // Has to finish before the local read below, which would otherwise give the list as it
            // was before the refresh.
            await tipos.sincronizarTiposPlano();
            return tipos.consultarTiposPlanoLocais();
          }),
        ]}
        chave={({ id }) => id}
        textoDe={({ nome }) => nome}
        atual={tipoPlano?.id}
        aoEscolher={(escolhido) => bloc.enviar({ caso: 'SelecionarTipoPlanoEvent', tipoPlano: escolhido })}
      />
    </Etapa>
  );
}

const estilos = StyleSheet.create({ empresa: { paddingHorizontal: 16, paddingVertical: 8 } });

import { StyleSheet, View } from 'react-native';
import { useBloc, useDoEscopo, useEmCurso, useEstado } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { UsuarioBloc } from '#/features/autenticacao/usuario/UsuarioBloc';
import { SINCRONIZACAO_DA_AGENDA, TabelaDeEventosBloc } from '#/features/viagens/eventos/TabelaDeEventosBloc';
import { AcaoDaBarra, Sincronizar } from '#/ui/componentes/AcaoDaBarra';
import { BarraDoApp } from '#/ui/componentes/BarraDoApp';
import { exibirOpcoes } from '#/ui/dialogos/exibirOpcoes';
import { LogotipoView } from '#/ui/logotipo/LogotipoView';
import { AppPalette, usePaleta } from '#/ui/paleta';
import { useHomeEventos } from './contexto';

interface HomeBarraProps {
  readonly aoSincronizar: () => void;
  readonly aoIrParaHoje: () => void;
}

/** The home's app bar: the licensee's logo, and buttons for the agenda. */
export function HomeBarra({ aoSincronizar, aoIrParaHoje }: HomeBarraProps) {
  const [{ usuario }] = useBloc(UsuarioBloc);
  const { enviar } = useHomeEventos();
  return (
    <BarraDoApp>
      <View style={estilos.logotipo}>
        <LogotipoView branco altura={32} largura={150} corDoErro={AppPalette.sobrePrimaria} />
      </View>
      <HomeSincronizarButton aoSincronizar={aoSincronizar} />
      <AcaoDaBarra
        nome="search"
        rotulo={translate('pesquisar')}
        aoTocar={() => enviar({ caso: 'AbrirPesquisaEvent' })}
      />
      <AcaoDaBarra nome="today" rotulo={translate('hoje')} aoTocar={aoIrParaHoje} />
      {usuario?.usuarioAgencia && <HomeFiltroButton />}
    </BarraDoApp>
  );
}

function HomeSincronizarButton({ aoSincronizar }: Pick<HomeBarraProps, 'aoSincronizar'>) {
  const tabela = useDoEscopo(TabelaDeEventosBloc);
  const [state] = useEstado(tabela);
  return (
    <Sincronizar
      sincronizando={useEmCurso(tabela, SINCRONIZACAO_DA_AGENDA)}
      falhou={state.caso === 'TabelaDeEventosSemConexao' || state.falhou === true}
      aoTocar={aoSincronizar}
    />
  );
}

/** Filters the agenda by trips that are booked and trips that are issued. Only agencies need that. */
function HomeFiltroButton() {
  const [{ pendentesDeEmissao, emitidos }, enviar] = useEstado(useHomeEventos());
  const { sobrePrimaria } = usePaleta();
  const caixa = (marcada: boolean) => (marcada ? 'check-box' : 'check-box-outline-blank');
  const abrir = () =>
    exibirOpcoes(
      [
        {
          rotulo: translate('pendentes_de_emissao'),
          icone: caixa(pendentesDeEmissao),
          acao: () => enviar({ caso: 'FiltrarEventosEvent', pendentesDeEmissao: !pendentesDeEmissao }),
        },
        {
          rotulo: translate('emitidos'),
          icone: caixa(emitidos),
          acao: () => enviar({ caso: 'FiltrarEventosEvent', emitidos: !emitidos }),
        },
      ],
      translate('filtrar'),
    );
  return (
    <View>
      <AcaoDaBarra nome="filter-list" rotulo={translate('filtrar')} aoTocar={() => void abrir()} />
      {(pendentesDeEmissao || emitidos) && (
        <View pointerEvents="none" style={[estilos.comFiltro, { backgroundColor: sobrePrimaria }]} />
      )}
    </View>
  );
}

const estilos = StyleSheet.create({
  logotipo: { flex: 1, alignItems: 'flex-start', marginBottom: -10 },
  comFiltro: { position: 'absolute', top: 10, right: 10, width: 8, height: 8, borderRadius: 4 },
});

/*
 * Loads the expense plan that the route's parameters name, and shows it under a bar with its title
 * and a row of tabs. The bloc holds the state: a load event goes out on opening, and the state
 * that comes back decides between an error with a retry, a waiting indicator and the tabs. The
 * chosen tab gets the state, the user and the function that sends events, so what it sends goes to
 * the same bloc. `Tela` draws the common frame for these three cases.
 */
import { type RouteProp, useRoute } from '@react-navigation/native';
import { type ComponentType, type ReactNode, useDeferredValue, useMemo, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { useAoAbrir, useBloc, useBlocDaTela, useEmCurso, useEstado } from '#/base/react';
import { type ChaveDeTraducao, translate } from '#/core/i18n/traducoes';
import { UsuarioBloc } from '#/features/autenticacao/usuario/UsuarioBloc';
import { UsuarioExpense } from '#/models/usuarios';
import { BarraDeAbas } from '#/ui/cartoes/BarraDeAbas';
import { AcaoVoltar, Sincronizando } from '#/ui/componentes/AcaoDaBarra';
import { BarraDoApp } from '#/ui/componentes/BarraDoApp';
import { IndicadorDeCarregamento } from '#/ui/componentes/IndicadorDeCarregamento';
import { SeDemorar } from '#/ui/componentes/SeDemorar';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { FalhaAoCarregar } from '#/ui/listas/situacoes';
import { navegador, type Rotas } from '#/ui/navegacao';
import { usePaleta } from '#/ui/paleta';
import { AcoesDoPlano } from './AcoesDoPlano';
import type { AbaDoPlanoProps } from './abas/AbaDoPlanoProps';
import { AbaDespesasDoPlano } from './abas/despesas/AbaDespesasDoPlano';
import { AbaHistoricoDoPlano } from './abas/historico/AbaHistoricoDoPlano';
import { AbaPlanejamentoDoPlano } from './abas/planejamento/AbaPlanejamentoDoPlano';
import { AbaPoliticasDoPlano } from './abas/politicas/AbaPoliticasDoPlano';
import { AbaServicosDoPlano } from './abas/servicos/AbaServicosDoPlano';
import { AbaSumarioDoPlano } from './abas/sumario/AbaSumarioDoPlano';
import { criarPlanoBlocDaTela } from './criarPlanoBloc';
import { useMensagensDoPlano } from './useMensagensDoPlano';

const ABAS: readonly { readonly rotulo: ChaveDeTraducao; readonly Aba: ComponentType<AbaDoPlanoProps> }[] = [
  { rotulo: 'sumario', Aba: AbaSumarioDoPlano },
  { rotulo: 'despesas', Aba: AbaDespesasDoPlano },
  { rotulo: 'planejamento', Aba: AbaPlanejamentoDoPlano },
  { rotulo: 'servicos', Aba: AbaServicosDoPlano },
  { rotulo: 'politicas', Aba: AbaPoliticasDoPlano },
  { rotulo: 'historico', Aba: AbaHistoricoDoPlano },
];
/**
 * This and `POLITICAS` are positions in `ABAS`, counted from 0, and nothing ties them to it: a new
 * tab before `politicas` means that 4 must become 5, or the screen opens on the wrong tab.
 */
const DESPESAS = 1;
const POLITICAS = 4;

/** The screen of an expense plan. */
export function PlanoScreen() {
  const { plano, idPlano: pedido, ...abrir } = useRoute<RouteProp<Rotas, '/plano'>>().params;
  // The explicit id wins: id 12 beside a plan 15 loads 12. With neither of them, 0 is sent.
  const idPlano = pedido ?? plano?.id ?? 0;
  const bloc = useBlocDaTela(criarPlanoBlocDaTela);
  const [estado, enviar] = useEstado(bloc);
  const sincronizando = useEmCurso(bloc, ['SincronizarPlanoEvent']);
  useMensagensDoPlano(bloc);
  // Runs on opening and again from the retry button, so both send the same id and the plan that
  // came with the route.
  const carregar = () => enviar({ caso: 'CarregarPlanoEvent', idPlano, plano });
  useAoAbrir(carregar);

  const [{ usuario }] = useBloc(UsuarioBloc);
  // The conversion goes through JSON and makes a new object, so it is kept until the user changes.
  // Otherwise the tabs would get a different `usuario` on each render.
  const usuarioExpense = useMemo(() => usuario && UsuarioExpense.fromJson(usuario.toJson()), [usuario]);
  // The route decides only the first value; from then on the bar does. If both flags are set, the
  // expenses win.
  const [selecionada, selecionar] = useState(
    abrir.abrirEmDespesas ? DESPESAS : abrir.abrirEmPoliticas ? POLITICAS : 0,
  );
  // Marks the tab at once, and draws its content afterwards.
  const mostrada = useDeferredValue(selecionada);
  const { primaria } = usePaleta();

  // Must come before the next check: a failed state has no plan either, and would otherwise look
  // like loading without end.
  if (estado.caso === 'PlanoFalhaAoCarregar') {
    return (
      <Tela titulo={translate('plano')}>
        <FalhaAoCarregar texto={translate('falha_carregar_plano')} aoRepetir={carregar} />
      </Tela>
    );
  }
  // Below this, the state can only be a `PlanoAberto`, which the tabs require. A loaded plan still
  // waits here while there is no user.
  if (!estado.plano || !usuarioExpense) {
    return (
      <Tela titulo={translate('plano')}>
        <View style={estilos.meio}>
          <SeDemorar>
            <IndicadorDeCarregamento cor={primaria} />
          </SeDemorar>
        </View>
      </Tela>
    );
  }
  const props = { estado, enviar, usuario: usuarioExpense };
  const { Aba = AbaSumarioDoPlano } = ABAS[mostrada] ?? {};
  return (
    <Tela
      titulo={`#${estado.plano.id} - ${estado.plano.titulo}`}
      acoes={
        <>
          {sincronizando && <Sincronizando />}
          {!estado.cancelado && <AcoesDoPlano {...props} />}
        </>
      }
    >
      <BarraDeAbas
        abas={ABAS.map(({ rotulo }) => translate(rotulo))}
        selecionada={selecionada}
        aoSelecionar={selecionar}
      />
      <Aba {...props} />
    </Tela>
  );
}

interface TelaProps {
  readonly titulo: string;
  readonly acoes?: ReactNode;
  readonly children: ReactNode;
}

/**
 * Without `acoes`, the bar keeps just the title and, if there is a screen to return to, the back
 * button. That is how it looks until a plan is open.
 */
function Tela({ titulo, acoes, children }: TelaProps) {
  const { fundo, sobrePrimaria } = usePaleta();
  return (
    <View style={[estilos.tela, { backgroundColor: fundo }]}>
      <BarraDoApp>
        {navegador.canGoBack() && <AcaoVoltar />}
        <Text
          role="heading"
          numberOfLines={3}
          maxFontSizeMultiplier={1.2}
          style={[estilos.titulo, { color: sobrePrimaria }]}
        >
          {titulo}
        </Text>
        {acoes}
      </BarraDoApp>
      {children}
    </View>
  );
}

const estilos = StyleSheet.create({
  tela: { flex: 1 },
  // A title says where and why people travel, so there is room for three lines.
  titulo: {
    ...estilosDeTexto.titleMedium,
    ...fonte(500),
    flex: 1,
    paddingRight: 12,
    paddingVertical: 4,
    lineHeight: 20,
  },
  meio: { flex: 1, justifyContent: 'center', padding: 16 },
});

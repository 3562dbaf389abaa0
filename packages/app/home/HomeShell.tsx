import { type ReactNode, type RefObject, useRef } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useBloc, useDoEscopo } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { AutenticacaoRepository } from '#/features/autenticacao/dados/AutenticacaoRepository';
import { abrirQToken } from '#/features/autenticacao/qtoken/abrirQToken';
import { UsuarioBloc } from '#/features/autenticacao/usuario/UsuarioBloc';
import { DespesaPorDistanciaBottomWidget } from '#/features/despesas/quilometragem/DespesaPorDistanciaBottomWidget';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { MaterialIcons } from '#/ui/icones/MaterialIcons';
import { FaixaDaTela } from '#/ui/mensagens/FaixaDaTela';
import { trocarPilha } from '#/ui/navegacao';
import { AppPalette, usePaleta } from '#/ui/paleta';
import { sombra } from '#/ui/sombra';
import { useTecladoAberto } from '#/ui/useTecladoAberto';
import { abasDe, type NomeDaAba } from './casca/abas';
import { abrirMenuMais } from './casca/abrirMenuMais';
import { IrParaAsAbas } from './casca/IrParaAsAbas';
import { useStatusConexao } from './casca/useStatusConexao';

interface HomeShellProps {
  /** The tab of this screen. */
  readonly aba: NomeDaAba;
  /** Called when people tap the tab of this screen again. */
  readonly aoTocarDeNovo?: (() => void) | undefined;
  readonly children: ReactNode;
}

/** The frame of the main screens: messages and the tabs stand below the content. */
export function HomeShell({ aba, aoTocarDeNovo, children }: HomeShellProps) {
  const abas = useRef<View>(null);
  return (
    <View style={estilos.tela}>
      <IrParaAsAbas abas={abas} />
      <View style={estilos.conteudo}>{children}</View>
      <FaixaDaTela>
        <AvisoOffline />
      </FaixaDaTela>
      <DespesaPorDistanciaBottomWidget />
      {!useTecladoAberto() && <BarraDeNavegacao ref={abas} aba={aba} aoTocarDeNovo={aoTocarDeNovo} />}
    </View>
  );
}

const AvisoOffline = () =>
  useStatusConexao() === 'Conectado' ? null : (
    <View role="status" style={estilos.offline}>
      <Text style={estilos.textoOffline}>{translate('aplicativo_offline')}</Text>
    </View>
  );

interface BarraDeNavegacaoProps extends Omit<HomeShellProps, 'children'> {
  readonly ref: RefObject<View | null>;
}

function BarraDeNavegacao({ ref, aba: atual, aoTocarDeNovo }: BarraDeNavegacaoProps) {
  const [{ usuario, licenciado }] = useBloc(UsuarioBloc);
  const autenticacao = useDoEscopo(AutenticacaoRepository);
  const { primaria } = usePaleta();
  const { bottom } = useSafeAreaInsets();
  if (!usuario) return null;

  const abrir: Readonly<Record<NomeDaAba, () => void>> = {
    home: () => trocarPilha('/home'),
    planos: () => trocarPilha('/planos'),
    servicos: () => trocarPilha('/servicos'),
    token: abrirQToken,
    mais: () => void abrirMenuMais({ usuario, licenciado, autenticacao }),
  };
  return (
    <View ref={ref} role="tablist" style={[estilos.barra, { paddingBottom: bottom }]}>
      {abasDe(usuario).map(({ nome, rotulo, icone }) => {
        const selecionada = nome === atual;
        return (
          <Pressable
            key={nome}
            role="tab"
            aria-selected={selecionada}
            onPress={selecionada ? aoTocarDeNovo : abrir[nome]}
            style={estilos.aba}
          >
            {({ pressed }) => {
              // Marks the tab as soon as it is touched: making its screen takes a moment.
              const marcada = selecionada || pressed;
              const cor = marcada ? primaria : AppPalette.textoCinza;
              return (
                <>
                  <View style={[estilos.fundoDoIcone, marcada && { backgroundColor: `${primaria}24` }]}>
                    <MaterialIcons aria-hidden name={icone} size={24} color={cor} />
                  </View>
                  <Text numberOfLines={1} style={[estilos.rotulo, { color: cor }, selecionada && fonte(700)]}>
                    {rotulo}
                  </Text>
                </>
              );
            }}
          </Pressable>
        );
      })}
    </View>
  );
}

const estilos = StyleSheet.create({
  tela: { flex: 1 },
  conteudo: { flex: 1 },
  offline: { alignItems: 'center', paddingVertical: 4, backgroundColor: AppPalette.erro },
  textoOffline: { ...estilosDeTexto.bodyMedium, ...fonte(700), color: AppPalette.branco },
  barra: {
    flexDirection: 'row',
    backgroundColor: AppPalette.branco,
    boxShadow: sombra(-1, 6, 0.12),
  },
  aba: { flex: 1, alignItems: 'center', gap: 2, minHeight: 60, paddingTop: 6, paddingBottom: 6 },
  fundoDoIcone: { width: 56, height: 30, borderRadius: 15, alignItems: 'center', justifyContent: 'center' },
  rotulo: { ...estilosDeTexto.titleSmall, letterSpacing: 0 },
});

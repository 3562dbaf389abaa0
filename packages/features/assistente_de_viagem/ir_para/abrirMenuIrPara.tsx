/*
 * Opens a bottom sheet with map and ride apps and starts the one that people tap.
 * `abrirMenuIrPara` settles the location permission and the list of apps first, then waits for the
 * sheet to close. Inside it, `IrParaMenu` has a `DirecoesBloc` look for the position if only the
 * address is known, and shows the apps once there is one. The sheet hands back a function rather
 * than opening the app itself, so the app is started after the choice has been returned.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { useAoAbrir, useBlocDaTela, useEstado } from '#/base/react';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { translate } from '#/core/i18n/traducoes';
import { QuelvarGoRepository } from '#/features/assistente_de_viagem/dados/QuelvarGoRepository';
import type { Lugar } from '#/models/corridas';
import type { Usuario } from '#/models/usuarios';
import { permissoes } from '#/platform/permissoes';
import { posicao } from '#/platform/posicao';
import { Botao } from '#/ui/componentes/Botao';
import { IndicadorDeCarregamento } from '#/ui/componentes/IndicadorDeCarregamento';
import { ConteudoComImagem } from '#/ui/dialogos/ConteudoComImagem';
import { exibirBottomSheetGlobal } from '#/ui/dialogos/exibirBottomSheetGlobal';
import { estilosDeTexto } from '#/ui/fontes';
import { exibirSnackBarFalha } from '#/ui/mensagens/mensagens';
import { AppPalette, usePaleta } from '#/ui/paleta';
import { exibirDialogoPermissao } from '#/ui/permissoes/exibirDialogoPermissao';
import { DirecoesBloc } from './DirecoesBloc';
import type { Ida } from './irAoServico';
import { montarOpcoesIrPara, type OpcaoIrPara } from './montarOpcoesIrPara';

/**
 * Starts the chosen app. A result of `false` means that it couldn't be opened.
 */
type AbrirApp = () => Promise<unknown>;

/** Lets people choose an app that leads them to a place, and opens it. */
export async function abrirMenuIrPara({ titulo, destino }: Ida, usuario: Usuario): Promise<void> {
  // To find an address, the app also needs the user's position.
  if (!destino.ponto && !(await podeLocalizar())) return;
  const apps = await montarOpcoesIrPara(usuario);
  // `fechar` closes the sheet with the chosen function as its result. Without a choice there is
  // none, which is why the call below is optional.
  const abrirApp = await exibirBottomSheetGlobal<AbrirApp>(
    (fechar) => <IrParaMenu destino={destino} apps={apps} aoEscolher={fechar} />,
    { titulo },
  );
  // Compares with `false` strictly: a sheet closed without a choice gives `undefined`, which is no
  // failure and must not show the message.
  if ((await abrirApp?.()) === false) exibirSnackBarFalha(translate('falha_abrir_app_de_corrida'));
}

/**
 * The dialog appears only if the request wasn't granted. Any outcome of it other than `true`
 * counts as a refusal, and the menu then doesn't open.
 */
const podeLocalizar = async (): Promise<boolean> =>
  (await permissoes.solicitarPermissao('localizacao')) ||
  (await exibirDialogoPermissao(['localizacao'])) === true;

interface IrParaProps {
  readonly destino: Lugar;
  readonly apps: readonly OpcaoIrPara[];
  readonly aoEscolher: (abrir: AbrirApp) => void;
}

function IrParaMenu({ destino: { endereco, ponto: conhecido }, apps, aoEscolher }: IrParaProps) {
  const bloc = useBlocDaTela(
    (ler) =>
      new DirecoesBloc(ler(QuelvarGoRepository), ler(ConnectivityService), posicao, {
        endereco,
        ponto: conhecido,
      }),
  );
  // This `destino` is the one from the state, which gains its `ponto` after the search. The one in
  // the props stays as it was, so it mustn't be used to open an app.
  const [{ caso, destino }, enviar] = useEstado(bloc);
  const { primaria } = usePaleta();
  const procurar = () => enviar({ caso: 'IrAgoraEvent' });
  // Sent for known positions too, where the bloc ignores it. The retry button below sends the same
  // event.
  useAoAbrir(procurar);
  const { ponto } = destino;
  if (caso === 'RotaFalha' || caso === 'RotaSemConexao') {
    const semConexao = caso === 'RotaSemConexao';
    return (
      <ConteudoComImagem
        imagem={semConexao ? 'sem_conexao' : 'falha_carregar_pagina'}
        titulo={translate(semConexao ? 'usuario_sem_internet' : 'falha_ir_para')}
        rodape={
          <Botao mode="outlined" onPress={procurar}>
            {translate('tentar_novamente')}
          </Botao>
        }
      />
    );
  }
  return (
    <View style={estilos.conteudo}>
      <Text style={estilos.endereco}>{endereco}</Text>
      <View style={estilos.apps}>
        {ponto ? (
          apps.map(({ nome, logo, abrir }) => (
            <Pressable
              key={nome}
              role="button"
              onPress={() => aoEscolher(() => abrir({ endereco, ponto }))}
              style={({ pressed }) => [estilos.app, pressed && estilos.tocado]}
            >
              {logo}
              <Text style={estilos.nome}>{nome}</Text>
            </Pressable>
          ))
        ) : (
          <IndicadorDeCarregamento cor={primaria} tamanho={40} />
        )}
      </View>
    </View>
  );
}

const { preto12, preto87, textoCinza } = AppPalette;
/**
 * `apps` has a minimum height so that the sheet changes little when the entries, taller than the
 * 40 high spinner, take its place.
 */
const estilos = StyleSheet.create({
  conteudo: { gap: 16, padding: 16 },
  endereco: { ...estilosDeTexto.bodyLarge, lineHeight: 20, color: textoCinza },
  apps: { flexDirection: 'row', justifyContent: 'center', minHeight: 84 },
  app: { flex: 1, alignItems: 'center', gap: 8, paddingVertical: 10, borderRadius: 12 },
  tocado: { backgroundColor: preto12 },
  nome: { ...estilosDeTexto.bodyMedium, letterSpacing: 0, textAlign: 'center', color: preto87 },
});

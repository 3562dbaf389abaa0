/*
 * Gives a screen its button for adding things and shows the menu behind it in a bottom sheet. The
 * hook settles whether there is a button; the sheet then asks `oQuePodeAdicionar` again, with the
 * real connection, and takes texts and actions from `entradas`. The user is handed over at the
 * tap, while licensee, connection and current drive are read by the sheet itself and can change
 * while it is open.
 */
import { Fragment } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { useStatusConexao } from '#/app/home/casca/useStatusConexao';
import { useBloc } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { UsuarioBloc } from '#/features/autenticacao/usuario/UsuarioBloc';
import { useFotografarComprovante } from '#/features/despesas/comprovantes/useFotografarComprovante';
import { estaEmAndamento, TrackingBloc } from '#/features/despesas/quilometragem/TrackingBloc';
import { useRegistrarTrajeto } from '#/features/despesas/quilometragem/useRegistrarTrajeto';
import { parametroLicenciadoAtivo } from '#/models/licenciado';
import { semPerfilAcesso, type Usuario } from '#/models/usuarios';
import { Divisor } from '#/ui/cartoes/Divisor';
import type { AcaoDaTela } from '#/ui/componentes/AcoesDaTela';
import { icone } from '#/ui/componentes/icone';
import { ConteudoComImagem } from '#/ui/dialogos/ConteudoComImagem';
import { exibirBottomSheetGlobal } from '#/ui/dialogos/exibirBottomSheetGlobal';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { IconeTipoItem } from '#/ui/icones/IconeTipoItem';
import { AppPalette } from '#/ui/paleta';
import { entradas, TRAJETO_EM_ANDAMENTO } from './entradas';
import { oQuePodeAdicionar } from './oQuePodeAdicionar';

/**
 * The button that opens the menu of what people can add or book. There is none for agencies and for
 * people who may add nothing.
 */
export function useMenuAdicionar(): AcaoDaTela | undefined {
  const [{ usuario, licenciado }] = useBloc(UsuarioBloc);
  // Ask as if online: offline, the menu itself says that some entries are missing.
  if (!usuario || usuario.usuarioAgencia || oQuePodeAdicionar(usuario, licenciado, true).length === 0) {
    // Also the answer as long as no user is known, so screens must cope with having no action.
    return undefined;
  }
  return { rotulo: translate('adicionar'), aoTocar: () => abrirMenuAdicionar(usuario) };
}

/**
 * Whatever the sheet returns is dropped: the chosen entry does its work itself, so nothing has to
 * wait for a result.
 */
const abrirMenuAdicionar = (usuario: Usuario): void =>
  void exibirBottomSheetGlobal(
    (fechar) => <HomeAdicionarMenu usuario={usuario} aoEscolher={() => fechar()} />,
    {
      titulo: translate('adicionar'),
    },
  );

interface HomeAdicionarMenuProps {
  readonly usuario: Usuario;
  readonly aoEscolher: () => void;
}

function HomeAdicionarMenu({ usuario, aoEscolher }: HomeAdicionarMenuProps) {
  // Any other status counts as offline and shortens the list.
  const conectado = useStatusConexao() === 'Conectado';
  // This hook and those below must stay above the early return, since React needs the same hooks
  // in the same order at every render.
  const adicionarDespesaDeComprovante = useFotografarComprovante();
  const registrarTrajeto = useRegistrarTrajeto();
  const [{ licenciado }] = useBloc(UsuarioBloc);
  const [trajeto] = useBloc(TrackingBloc);
  const emTrajeto = estaEmAndamento(trajeto);
  const tipos = oQuePodeAdicionar(usuario, licenciado, conectado);
  // Every entry receives this same object and picks what it needs, so a new kind of entry needs no
  // special case in the rendering.
  const acoes = {
    adicionarDespesaDeComprovante,
    registrarTrajeto,
    comPerfil: !semPerfilAcesso(usuario),
    buscaVoosNoApp: parametroLicenciadoAtivo(licenciado, 'UsaDisponibilidadeNoApp'),
  };
  // Someone who may book trips but not record expenses gets here offline: the button was there
  // because the hook asks as if online, yet nothing is left for the device. If the list is empty
  // despite a connection, the message speaks of permissions instead.
  if (tipos.length === 0) {
    return (
      <ConteudoComImagem
        imagem={conectado ? 'falha_carregar_pagina' : 'sem_conexao'}
        titulo={translate(
          conectado ? 'mensagem_sem_permissoes_necessarias' : 'mensagem_sem_conexao_com_internet',
        )}
      />
    );
  }
  // The later spread wins, and spreading `false` adds nothing. During a drive, `Despesa_Tracking`
  // thus gets the title `opcao_adicionar_despesa_tracking_rodando` but keeps its green and its
  // action.
  return tipos.map((tipo, i) => {
    const { cor, titulo, descricao, abrir } = {
      ...entradas[tipo],
      ...(tipo === 'Despesa_Tracking' && emTrajeto && TRAJETO_EM_ANDAMENTO),
    };
    // The divider belongs to the entry below it, so there is none above the first or below the
    // last. `tipo` can be the key because a kind occurs at most once in the list.
    return (
      <Fragment key={tipo}>
        {i > 0 && <Divisor />}
        <Pressable
          role="button"
          onPress={() => {
            // The sheet is told to close before the action starts, so that the form or page
            // doesn't have to deal with it.
            aoEscolher();
            abrir(acoes);
          }}
          style={({ pressed }) => [estilos.entrada, pressed && estilos.tocada]}
        >
          <View style={estilos.disco}>
            <IconeTipoItem tipo={tipo} cor={cor} tamanho={24} />
          </View>
          <View style={estilos.textos}>
            <Text style={estilos.titulo}>{translate(titulo)}</Text>
            <Text style={estilos.descricao}>{translate(descricao)}</Text>
          </View>
          {icone('chevron-right')({ size: 24, color: AppPalette.cinza })}
        </Pressable>
      </Fragment>
    );
  });
}

/**
 * The disc's radius of 24 is half its side of 48, which makes it a circle.
 */
const estilos = StyleSheet.create({
  entrada: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 14,
    paddingHorizontal: 20,
    paddingVertical: 12,
  },
  tocada: { backgroundColor: AppPalette.preto12 },
  disco: {
    width: 48,
    height: 48,
    borderRadius: 24,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: AppPalette.fundoClaro,
  },
  textos: { flex: 1, gap: 2 },
  titulo: { ...estilosDeTexto.titleMedium, ...fonte(700), color: AppPalette.preto87 },
  descricao: { ...estilosDeTexto.bodyMedium, letterSpacing: 0, lineHeight: 17, color: AppPalette.textoCinza },
});

/*
 * Shows the avatar as a button and turns a tap into an event for `FotoDePerfilBloc`. Choosing and
 * cropping come first, and giving up in either step sends nothing. The bloc's states come back as
 * messages, while the running event blocks further taps and covers the photo with an indicator.
 * The new photo itself arrives through the `usuario` property.
 */
import { Pressable, StyleSheet, View } from 'react-native';
import { useDoEscopo, useEmCurso } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import type { Usuario } from '#/models/usuarios';
import { FotoUsuario } from '#/ui/avatares/FotoUsuario';
import { IndicadorDeCarregamento } from '#/ui/componentes/IndicadorDeCarregamento';
import { icone } from '#/ui/componentes/icone';
import { escolherImagem } from '#/ui/fotos/escolherImagem';
import { recortarImagem } from '#/ui/fotos/recortarImagem';
import { useMensagens } from '#/ui/mensagens/mensagens';
import { AppPalette, usePaleta } from '#/ui/paleta';
import { FotoDePerfilBloc } from './FotoDePerfilBloc';

/**
 * Shared by the avatar and the dark layer over it, so that both have the same round outline.
 */
const RAIO = 45;
/** The longest side in pixels: enough for the largest avatar. */
const LADO_MAXIMO = 800;

/** The user's photo. A tap changes it. */
export function FotoDoPerfil({ usuario }: { readonly usuario: Usuario }) {
  const bloc = useDoEscopo(FotoDePerfilBloc);
  // True while the event is being handled, for a removal as well as for a new photo.
  const trocando = useEmCurso(bloc, ['TrocarFotoDePerfilEvent']);
  const { primaria, sobrePrimaria } = usePaleta();
  const { nome, primeiroNome, sobrenome, imagemPerfil, usuarioAgencia } = usuario;
  useMensagens(bloc, {
    FotoDePerfilAtualizada: ['sucesso', 'foto_perfil_atualizar_sucesso'],
    FotoDePerfilRemovida: ['sucesso', 'foto_perfil_remover_sucesso'],
    FalhaAoAtualizarFoto: ['falha', 'foto_perfil_atualizar_falha'],
    FalhaAoRemoverFoto: ['falha', 'foto_perfil_remover_falha'],
    FotoDePerfilSemConexao: ['falha', 'foto_perfil_sem_conexao'],
  });

  const trocar = async () => {
    // An event without an image means removal. It is sent from within the picker, apart from the
    // path below.
    const remover = () => bloc.enviar({ caso: 'TrocarFotoDePerfilEvent', imagem: undefined });
    // `aoRemover` is undefined when there is no photo yet, as there is nothing to remove.
    const escolhida = await escolherImagem({
      usarCameraFrontal: true,
      aoRemover: imagemPerfil && remover,
    });
    // Gives a function that does the cropping later, not the finished image. It is falsy when no
    // image was chosen or the cropping was given up.
    const recortar = escolhida && (await recortarImagem(escolhida.imagem, LADO_MAXIMO));
    if (!recortar) return;
    bloc.enviar({
      caso: 'TrocarFotoDePerfilEvent',
      // The bloc calls this while it handles the event, so the indicator already shows during the
      // cropping. `copyWith` replaces only the image and keeps the other data of the chosen file.
      imagem: async () => escolhida.copyWith({ imagem: await recortar() }),
    });
  };

  // Users with `usuarioAgencia` see the photo without the badge and can't tap it.
  return (
    <Pressable
      role="button"
      aria-label={`${translate('imagem_perfil')}: ${nome}`}
      aria-busy={trocando}
      disabled={usuarioAgencia || trocando}
      onPress={trocar}
      style={estilos.foto}
    >
      <FotoUsuario nome={primeiroNome} sobrenome={sobrenome} foto={imagemPerfil?.imagem} raio={RAIO} />
      {trocando && (
        <View style={[StyleSheet.absoluteFill, estilos.espera]}>
          <IndicadorDeCarregamento cor={AppPalette.branco} />
        </View>
      )}
      {!usuarioAgencia && (
        <View style={[estilos.sinal, { backgroundColor: primaria }]}>
          {icone(imagemPerfil ? 'edit' : 'camera-alt')({ size: 16, color: sobrePrimaria })}
        </View>
      )}
    </Pressable>
  );
}

const estilos = StyleSheet.create({
  foto: { alignSelf: 'center' },
  espera: {
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: RAIO,
    backgroundColor: 'rgba(0, 0, 0, 0.4)',
  },
  sinal: {
    position: 'absolute',
    right: 0,
    bottom: 0,
    width: 30,
    height: 30,
    borderRadius: 15,
    borderWidth: 2,
    borderColor: AppPalette.branco,
    alignItems: 'center',
    justifyContent: 'center',
  },
});

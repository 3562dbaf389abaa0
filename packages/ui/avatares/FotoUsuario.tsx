import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { useAoAbrir, useBlocDaTela, useParteDoEstado } from '#/base/react';
import { Retrato } from '#/platform/Retrato';
import { fonte } from '#/ui/fontes';
import { corDoTextoSobre } from '#/ui/paleta';
import { FotoUsuarioCubit } from './FotoUsuarioCubit';
import { ImagemEmCacheRepository } from './ImagemEmCacheRepository';
import { corDoAvatar, iniciaisDoNome, primeiroEUltimo } from './pessoa';
import { uriDaImagem } from './uriDaImagem';

interface FotoUsuarioProps {
  readonly nome: string;
  readonly sobrenome?: string | undefined;
  /** The photo's address. */
  readonly foto?: string | undefined;
  readonly raio?: number | undefined;
  readonly tamanhoDaLetra?: number | undefined;
  readonly corDaBorda?: string | undefined;
  readonly larguraDaBorda?: number | undefined;
}

/**
 * A person's photo; until it has loaded, their initials. Screen readers pass it over, since the name always stands
 * beside it. It consists of few views because lists show many avatars.
 */
export function FotoUsuario({
  nome,
  sobrenome,
  foto,
  raio = 25,
  tamanhoDaLetra,
  corDaBorda,
  larguraDaBorda = 0,
}: FotoUsuarioProps) {
  const nomes = primeiroEUltimo(nome, sobrenome);
  const cor = corDoAvatar(...nomes);
  const lado = 2 * (raio + larguraDaBorda);
  const iniciais = (
    <Text
      allowFontScaling={false}
      style={[estilos.iniciais, { fontSize: tamanhoDaLetra ?? raio * 0.8, color: corDoTextoSobre(cor) }]}
    >
      {iniciaisDoNome(...nomes)}
    </Text>
  );
  return (
    <View
      aria-hidden
      style={[
        estilos.circulo,
        {
          width: lado,
          height: lado,
          borderWidth: larguraDaBorda,
          borderColor: corDaBorda,
          backgroundColor: cor,
        },
      ]}
    >
      {foto ? (
        // Long lists reuse an avatar for another person: the key makes it start anew.
        <Foto key={foto} url={foto}>
          {iniciais}
        </Foto>
      ) : (
        iniciais
      )}
    </View>
  );
}

interface FotoProps {
  readonly url: string;
  /** What is shown until the photo has loaded. */
  readonly children: ReactNode;
}

function Foto({ url, children }: FotoProps) {
  const bloc = useBlocDaTela((ler) => new FotoUsuarioCubit(url, ler(ImagemEmCacheRepository)));
  const uri = useParteDoEstado(bloc, (state) =>
    state.caso === 'AvatarComFoto' ? uriDaImagem(state.foto) : undefined,
  );
  useAoAbrir(() => bloc.enviar({ caso: 'CarregarFotoEvent' }));
  return uri ? <Retrato uri={uri} /> : children;
}

const estilos = StyleSheet.create({
  circulo: {
    borderRadius: 1000,
    overflow: 'hidden',
    alignSelf: 'center',
    alignItems: 'center',
    justifyContent: 'center',
  },
  iniciais: fonte(700),
});

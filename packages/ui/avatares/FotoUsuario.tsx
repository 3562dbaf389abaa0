import { Image, StyleSheet, Text, View } from 'react-native';
import { useAoAbrir, useBlocDaTela, useEstado } from '#/base/react';
import { fonte } from '#/ui/fontes';
import { corDoTextoSobre } from '#/ui/paleta';
import { FotoUsuarioCubit } from './FotoUsuarioCubit';
import { FotoUsuarioRepository } from './FotoUsuarioRepository';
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
 * A person's initials, and their photo over them as soon as it is there. The name stands beside it wherever
 * it is shown, so screen readers pass it by.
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
  return (
    <View aria-hidden style={[estilos.borda, { borderColor: corDaBorda, borderWidth: larguraDaBorda }]}>
      <View style={[estilos.circulo, { width: 2 * raio, height: 2 * raio, backgroundColor: cor }]}>
        <Text
          allowFontScaling={false}
          style={[estilos.iniciais, { fontSize: tamanhoDaLetra ?? raio * 0.8, color: corDoTextoSobre(cor) }]}
        >
          {iniciaisDoNome(...nomes)}
        </Text>
        {/* Long lists hand the same avatar on from person to person. */}
        {foto && <Foto key={foto} url={foto} />}
      </View>
    </View>
  );
}

function Foto({ url }: { readonly url: string }) {
  const bloc = useBlocDaTela((ler) => new FotoUsuarioCubit(url, ler(FotoUsuarioRepository)));
  const [state, enviar] = useEstado(bloc);
  useAoAbrir(() => enviar({ caso: 'CarregarFotoEvent' }));
  if (state.caso !== 'AvatarComFoto') return null;
  return (
    <Image source={{ uri: uriDaImagem(state.foto) }} style={StyleSheet.absoluteFill} resizeMode="cover" />
  );
}

const estilos = StyleSheet.create({
  borda: { borderRadius: 1000, alignSelf: 'center' },
  circulo: { borderRadius: 1000, overflow: 'hidden', alignItems: 'center', justifyContent: 'center' },
  iniciais: fonte(700),
});

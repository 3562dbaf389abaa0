/*
 * Shows user pictures, logos, images loaded by address and a route map, each with sample data. The
 * component first builds a scope with an in-memory store and a picture source, then puts
 * everything it draws inside a provider of that scope, where the picture components can find them.
 * Bundled images serve as the remote pictures, and an address that leads to no picture shows what
 * happens when loading fails.
 */
import { Asset } from 'expo-asset';
import { useState } from 'react';
import { type ImageSourcePropType, StyleSheet, View } from 'react-native';
import { Escopo } from '#/base/Escopo';
import { ProvedorDeEscopo } from '#/base/react';
import { ClienteAberto } from '#/core/http/ClienteAberto';
import { idDoLicenciado } from '#/core/licenciado';
import { armazemLocal } from '#/core/store/Armazem';
import { armazemEmMemoria } from '#/core/store/armazemEmMemoria';
import { FotoUsuario } from '#/ui/avatares/FotoUsuario';
import { ImagemAsset } from '#/ui/avatares/ImagemAsset';
import { ImagemDeBytes } from '#/ui/avatares/ImagemDeBytes';
import { ImagensDataSource } from '#/ui/avatares/ImagensDataSource';
import { imagens } from '#/ui/imagens';
import { LogotipoView } from '#/ui/logotipo/LogotipoView';
import { MapaDeRota } from '#/ui/mapas/MapaDeRota';
import { usePaleta } from '#/ui/paleta';

/**
 * Turns a bundled image into an address that can be fetched like any other. The cast only
 * satisfies the compiler; it converts and checks nothing.
 */
const endereco = (imagem: ImageSourcePropType) => Asset.fromModule(imagem as number).uri;
const FOTO = endereco(imagens.minhas_viagens_vazio);
/**
 * Covers short and long names, an accented initial, a lower-case name, a missing surname and no
 * name at all. The first name is also the React key, so it must not occur twice, and that includes
 * the empty one.
 */
const PESSOAS = [
  ['Ana', 'Silva'],
  ['Joaquim', 'Montenegro'],
  ['Bia', 'Érica'],
  ['Wanderley', 'Wasconcelos'],
  ['Li', 'Wu'],
  ['Maria Aparecida', 'Albuquerque'],
  ['rui', ''],
  ['', ''],
] as const;

export function AmostraDeFotos() {
  const { primaria, realces } = usePaleta();
  // The initialiser keeps one scope for as long as the page is mounted. Building it on each draw
  // would replace the store and the picture source every time.
  const [escopo] = useState(() => {
    const app = new Escopo().prover(armazemLocal, () => armazemEmMemoria()).prover(idDoLicenciado, () => 121);
    // This page has no login, so it fetches pictures without one.
    const rede = new ImagensDataSource(app.ler(ClienteAberto));
    // The picture source goes into a child scope, while the client it uses was read from the
    // parent. The factory returns the instance made above instead of creating another.
    return new Escopo(app).prover(ImagensDataSource, () => rede);
  });
  // The provider must enclose the pictures, since it is what hands them this scope.
  return (
    <ProvedorDeEscopo escopo={escopo}>
      <View style={estilos.linha}>
        {PESSOAS.map(([nome, sobrenome]) => (
          <FotoUsuario key={nome} nome={nome} sobrenome={sobrenome} />
        ))}
      </View>
      <View style={estilos.linha}>
        <FotoUsuario nome="Ana" sobrenome="Silva" raio={10} />
        <FotoUsuario nome="Ana" sobrenome="Silva" foto={FOTO} />
        <FotoUsuario
          nome="Ana"
          sobrenome="Silva"
          foto={FOTO}
          raio={34}
          corDaBorda={realces.amarelo}
          larguraDaBorda={2}
        />
        <FotoUsuario
          nome="Foto"
          sobrenome="Perdida"
          foto="/nada.png"
          raio={34}
          corDaBorda="white"
          larguraDaBorda={2}
        />
      </View>
      <LogotipoView largura={250} />
      <View style={[estilos.barra, { backgroundColor: primaria }]}>
        <LogotipoView altura={32} branco />
      </View>
      <ImagemDeBytes url={endereco(imagens.localizacao)} rotulo="Comprovante" altura={200} />
      <ImagemDeBytes url="/nada.png" />
      <ImagemAsset nome="ranking_coroa" largura={48} />
      <View style={estilos.mapa}>
        <MapaDeRota
          inicio={{ latitude: -23.5614, longitude: -46.6559, titulo: 'Avenida Paulista, 1578' }}
          fim={{ latitude: -23.6273, longitude: -46.6566, titulo: 'Aeroporto de Congonhas' }}
        />
      </View>
    </ProvedorDeEscopo>
  );
}

/**
 * The map gets a fixed height from its container, as it brings no content that would give it one.
 */
const estilos = StyleSheet.create({
  linha: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 8 },
  barra: { padding: 8 },
  mapa: { height: 220 },
});

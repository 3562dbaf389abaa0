import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { ajustes } from '#/platform/ajustes';
import { Figura } from '#/ui/avatares/Figura';
import { TipoDeServicoTag } from '#/ui/icones/TipoDeServicoTag';
import { AppPalette } from '#/ui/paleta';

/** The logo of a ride provider, or a car if the app has none. */
export function LogoDoProvedor({ provedor }: { readonly provedor: string }) {
  const [semLogo, definirSemLogo] = useState(false);
  if (semLogo) {
    // The extra view keeps the icon on the left.
    return (
      <View>
        <TipoDeServicoTag tipoDeServico="Taxi" corDoFundo={AppPalette.fundoClaro} tamanho={24} />
      </View>
    );
  }
  return (
    <View style={estilos.disco}>
      <Figura
        uri={`${ajustes.enderecoDoBackend}/airlines/${encodeURIComponent(provedor)}.gif`}
        largura={40}
        altura={40}
        ajuste="cover"
        aoFalhar={() => definirSemLogo(true)}
      />
    </View>
  );
}

const estilos = StyleSheet.create({
  disco: { width: 40, height: 40, borderRadius: 20, overflow: 'hidden' },
});

/*
 * Lets people choose where they leave from, and passes on the place id only if the address is in
 * the flight's city of departure. Each choice goes into local state first, so a wrong one stays
 * visible together with the error, and another tap can correct it.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { preencherParametros, translate } from '#/core/i18n/traducoes';
import { useEscolherEndereco } from '#/features/autenticacao/enderecos/useEscolherEndereco';
import { primeiraParte } from '#/features/viagens/dados/regrasDoPedido';
import type { ServicoAereo } from '#/models/segmentos';
import type { Endereco } from '#/models/usuarios';
import { estilosDeTexto } from '#/ui/fontes';
import { CampoTocavel } from '#/ui/formularios/CampoTocavel';
import { AppPalette } from '#/ui/paleta';

interface EnderecoDeSaidaProps {
  readonly voo: ServicoAereo;
  readonly aoEscolher: (placeIdOrigem: string) => void;
}

/** Asks where people leave from for a flight, if the app doesn't know it. It must be in the city of the departure. */
export function CalculoDeTrajetoForm({ voo, aoEscolher }: EnderecoDeSaidaProps) {
  const escolherEndereco = useEscolherEndereco();
  const [escolhido, definir] = useState<Endereco>();
  // The address's `cidade` must equal this letter for letter, including case and accents.
  const cidade = primeiraParte(voo.origem);
  const escolher = async () => {
    const endereco = await escolherEndereco({ titulo: translate('origem'), atual: escolhido });
    // Closing the dialog without a choice keeps the former address and its error, if there is one.
    if (!endereco) return;
    definir(endereco);
    if (endereco.cidade === cidade) aoEscolher(endereco.placeId);
  };
  // The error is worked out from `escolhido` on each render and not stored, so it goes by itself
  // once an address in the right city is chosen. Before the first choice there is none.
  return (
    <View style={estilos.formulario}>
      <Text style={estilos.convite}>
        {translate('selecione_endereco_para_visualizar_detalhes_do_trajeto')}
      </Text>
      <CampoTocavel
        rotulo={translate('origem')}
        valor={escolhido?.enderecoCompleto}
        pedido={translate('buscar_endereco')}
        falha={
          escolhido && escolhido.cidade !== cidade
            ? preencherParametros(translate('erro_ao_calcular_voo_de_volta'), [cidade])
            : undefined
        }
        aoTocar={() => void escolher()}
      />
    </View>
  );
}

const estilos = StyleSheet.create({
  formulario: { gap: 12 },
  convite: { ...estilosDeTexto.bodyLarge, lineHeight: 20, color: AppPalette.preto87 },
});

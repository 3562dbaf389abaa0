/*
 * Lets people pick a day and sends it to the import, which then tries the receipt again with that
 * date. The choice lives in this component until they confirm; the bloc hears nothing of it
 * before. The picker opens from the row that shows the chosen day.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, Text } from 'react-native';
import { DataHora } from '#/base/DataHora';
import { translate } from '#/core/i18n/traducoes';
import { icone } from '#/ui/componentes/icone';
import { ResultadoContainer } from '#/ui/componentes/ResultadoContainer';
import { exibirModal } from '#/ui/dialogos/exibirModal';
import { estilosDeTexto } from '#/ui/fontes';
import { formatarData } from '#/ui/formatadores';
import { AppPalette } from '#/ui/paleta';
import type { ImportacaoComprovanteBloc } from './ImportacaoComprovanteBloc';

/** Asks for the date if the back-end can't read it on the receipt. */
export function DataDoComprovantePage({ bloc }: { readonly bloc: ImportacaoComprovanteBloc }) {
  // Today is the first proposal, so confirming without opening the picker sends today's date.
  const [data, definirData] = useState(() => DataHora.agora());
  const escolher = async () => {
    // The limit is worked out at each tap and rules out later days, even if the page has stood
    // open past midnight.
    const escolha = await exibirModal({ intervalo: false, atual: data, ultimaData: DataHora.agora() });
    // Without a choice, the date picked before stays.
    if (escolha) definirData(escolha.inicio);
  };
  return (
    <ResultadoContainer
      tipo="Alerta"
      titulo={translate('data_comprovante_nao_pode_ser_lida')}
      subtitulo={translate('selecione_data_despesa')}
      principal={{
        rotulo: translate('confirmar'),
        aoTocar: () => bloc.enviar({ caso: 'ReenviarComDataInformadaEvent', data }),
      }}
    >
      <Pressable
        role="button"
        aria-label={`${translate('despesa_data')}: ${formatarData(data)}`}
        onPress={escolher}
        style={estilos.data}
      >
        {icone('event')({ size: 24, color: AppPalette.textoCinza })}
        <Text style={estilos.texto}>{formatarData(data)}</Text>
      </Pressable>
    </ResultadoContainer>
  );
}

const estilos = StyleSheet.create({
  data: {
    alignSelf: 'stretch',
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 12,
    minHeight: 52,
    marginTop: 16,
    borderRadius: 12,
    backgroundColor: AppPalette.branco,
  },
  texto: { ...estilosDeTexto.titleMedium, color: AppPalette.preto87 },
});

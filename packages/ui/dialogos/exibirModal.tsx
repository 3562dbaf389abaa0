import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { DataHora } from '#/base/DataHora';
import { translate } from '#/core/i18n/traducoes';
import { Botao } from '#/ui/componentes/Botao';
import { type Fechar, mostrar } from '#/ui/sobreposicoes/sobreposicoes';
import { Calendario, type Limites } from './Calendario';

export interface ResultadoModal {
  readonly inicio: DataHora;
  /** The last day of a range; missing if people have chosen only the first. */
  readonly fim?: DataHora;
}

interface OpcoesDoModal extends Partial<Limites> {
  /** Whether to choose a range of days, or a single day. */
  readonly intervalo?: boolean;
  /** The present choice, or the first day of it. The calendar opens there. */
  readonly atual?: DataHora | undefined;
  /** The last day of the present choice. */
  readonly fimAtual?: DataHora | undefined;
}

/** Shows a calendar in which people choose a day or a range of days. Gives nothing if they cancel. */
export const exibirModal = ({
  intervalo = true,
  atual,
  fimAtual,
  primeiraData = DataHora.de(1900),
  ultimaData = DataHora.de(2100, 12, 31),
}: OpcoesDoModal = {}): Promise<ResultadoModal | undefined> =>
  mostrar<ResultadoModal>(
    (fechar) => (
      <SelecaoDeDataDialog
        {...{ intervalo, atual, fimAtual, primeiraData, ultimaData }}
        aoResponder={fechar}
      />
    ),
    { tipo: 'dialogo', rotulo: translate('despesa_data'), estilo: estilos.dialogo },
  );

interface SelecaoDeDataDialogProps extends Limites {
  readonly intervalo: boolean;
  readonly atual: DataHora | undefined;
  readonly fimAtual: DataHora | undefined;
  readonly aoResponder: Fechar<ResultadoModal>;
}

function SelecaoDeDataDialog({
  intervalo,
  atual,
  fimAtual,
  aoResponder,
  ...limites
}: SelecaoDeDataDialogProps) {
  const [escolha, definirEscolha] = useState<ResultadoModal | undefined>(
    atual && { inicio: atual, ...(fimAtual && { fim: fimAtual }) },
  );
  /** Whether the next tap ends a range. The first tap always begins a new one. */
  const [faltaOFim, definirSeFaltaOFim] = useState(false);
  const tocar = (dia: DataHora) => {
    const termina = faltaOFim && escolha && dia.comparar(escolha.inicio) >= 0;
    definirEscolha(termina ? { ...escolha, fim: dia } : { inicio: dia });
    definirSeFaltaOFim(intervalo && !termina);
  };
  /** Moves the chosen day into another year. */
  const trocarAno = (ano: number) => {
    if (intervalo || !escolha) return;
    const { mes, dia: numero } = escolha.inicio;
    // 29 February becomes the 28th.
    const ultimoDoMes = DataHora.de(ano, mes + 1, 0);
    const dia = DataHora.de(ano, mes, Math.min(numero, ultimoDoMes.dia));
    const { primeiraData, ultimaData } = limites;
    if (dia.comparar(primeiraData) >= 0 && dia.comparar(ultimaData) <= 0) definirEscolha({ inicio: dia });
    else definirEscolha(undefined);
  };
  return (
    <>
      <Calendario
        {...limites}
        inicio={escolha?.inicio}
        fim={escolha?.fim}
        aoTocar={tocar}
        aoTrocarAno={trocarAno}
      />
      <View style={estilos.botoes}>
        <Botao onPress={() => aoResponder()}>{translate('cancelar')}</Botao>
        <Botao disabled={!escolha} onPress={() => aoResponder(escolha)}>
          {OK}
        </Botao>
      </View>
    </>
  );
}

const OK = 'OK';

const estilos = StyleSheet.create({
  dialogo: { padding: 12 },
  botoes: { flexDirection: 'row', justifyContent: 'flex-end', gap: 8, marginTop: 8 },
});

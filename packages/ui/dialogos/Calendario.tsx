/*
 * Shows a month as a grid of days and lets people move by month or jump to a year. The month in
 * view is state of the calendar itself, while the chosen days belong to the parent: a tap is
 * reported through `aoTocar`, and the marks follow from `inicio` and `fim` on the next render.
 * Picking a year replaces the grid with a list for a while. The limits apply to both ways of
 * moving as well as to the single days.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { DataHora } from '#/base/DataHora';
import { translate } from '#/core/i18n/traducoes';
import { BotaoDeIcone } from '#/ui/componentes/BotaoDeIcone';
import { icone } from '#/ui/componentes/icone';
import { escolhidoSe } from '#/ui/escolhidoSe';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { AppPalette, usePaleta } from '#/ui/paleta';
import { AnosDoCalendario } from './AnosDoCalendario';
import { escritaDeDatas } from './escritaDeDatas';

/** Larger letters wouldn't leave room for seven days in a row. */
const MAIOR_LETRA = 1.4;

export interface Limites {
  /**
   * Days are compared with the start of this day, so a time of day in it doesn't shut out the
   * first day.
   */
  readonly primeiraData: DataHora;
  readonly ultimaData: DataHora;
}

interface CalendarioProps extends Limites {
  readonly inicio: DataHora | undefined;
  /**
   * Until there is an end, no band is drawn, and the start is marked by its disc alone.
   */
  readonly fim: DataHora | undefined;
  readonly aoTocar: (dia: DataHora) => void;
  /**
   * Called when a year is picked from the list, but not when the arrows cross into another year.
   */
  readonly aoTrocarAno: (ano: number) => void;
}

/** One month of days to tap. The chosen days are marked. */
export function Calendario({ primeiraData, ultimaData, inicio, fim, aoTocar, aoTrocarAno }: CalendarioProps) {
  // Pulls a date into the limits before cutting it to its month. With limits from 10 March 2020 to
  // 20 May 2024, August 2024 becomes May 2024 and January 2020 becomes March 2020.
  const mesPermitido = (dia: DataHora) =>
    primeiroDoMes(
      dia.comparar(ultimaData) > 0 ? ultimaData : dia.comparar(primeiraData) < 0 ? primeiraData : dia,
    );
  // Computed on the first render alone. A later change of `inicio` moves the marks but not the
  // month in view, so a tap doesn't make the grid jump.
  const [mes, definirMes] = useState(() => mesPermitido(inicio ?? DataHora.agora()));
  const [escolhendoAno, escolherAno] = useState(false);
  // Passed as an initializer, so the writer is made once and kept for as long as the calendar is
  // mounted.
  const [escrita] = useState(escritaDeDatas);
  // At the turn of the year, both neighbours count on `DataHora.de` to carry a month number
  // outside the year into the year before or after.
  const anterior = DataHora.de(mes.ano, mes.mes - 1);
  const proximo = DataHora.de(mes.ano, mes.mes + 1);

  // The label is the name of the month that the arrow leads to. Each caller decides `existe` from
  // the first day of a month: if the last date is 20 May, 1 June lies after it and the right arrow
  // is off.
  const passo = (para: DataHora, nome: 'chevron-left' | 'chevron-right', existe: boolean) => (
    <BotaoDeIcone
      icon={icone(nome)}
      size={24}
      style={estilos.passo}
      disabled={!existe}
      accessibilityLabel={escrita.mes(para)}
      onPress={() => definirMes(para)}
    />
  );

  if (escolhendoAno) {
    return (
      <AnosDoCalendario
        primeiro={primeiraData.ano}
        ultimo={ultimaData.ano}
        atual={mes.ano}
        aoEscolher={(ano) => {
          // Keeps the month and changes the year, which can land outside the limits in the first
          // or last year, so the result is clamped again.
          definirMes(mesPermitido(DataHora.de(ano, mes.mes)));
          aoTrocarAno(ano);
          escolherAno(false);
        }}
      />
    );
  }
  return (
    <View>
      <View style={estilos.titulo}>
        {passo(anterior, 'chevron-left', mes.comparar(primeiraData) > 0)}
        <Text role="heading" aria-live="polite" style={estilos.mes}>
          {escrita.mes(mes)}
        </Text>
        {ultimaData.ano - primeiraData.ano > 1 && (
          <BotaoDeIcone
            icon={icone('arrow-drop-down')}
            size={24}
            style={estilos.passo}
            accessibilityLabel={translate('escolher_ano')}
            onPress={() => escolherAno(true)}
          />
        )}
        {passo(proximo, 'chevron-right', proximo.comparar(ultimaData) <= 0)}
      </View>
      <View style={estilos.semana} aria-hidden>
        {escrita.diasDaSemana.map((nome) => (
          <Text key={nome} maxFontSizeMultiplier={1.2} style={estilos.diaDaSemana}>
            {nome}
          </Text>
        ))}
      </View>
      {semanasDe(mes).map((semana) => (
        <View key={semana[0]?.relogio} style={estilos.semana}>
          {semana.map((dia) =>
            dia.mes === mes.mes ? (
              <Dia
                key={dia.relogio}
                dia={dia}
                nome={escrita.dia(dia)}
                permitido={dia.comparar(primeiraData.inicioDoDia) >= 0 && dia.comparar(ultimaData) <= 0}
                comeca={inicio?.mesmoDia(dia) ?? false}
                termina={fim?.mesmoDia(dia) ?? false}
                dentro={Boolean(inicio && fim && dia.comparar(inicio) >= 0 && dia.comparar(fim) <= 0)}
                aoTocar={aoTocar}
              />
            ) : (
              <View key={dia.relogio} style={estilos.dia} />
            ),
          )}
        </View>
      ))}
    </View>
  );
}

interface DiaProps {
  readonly dia: DataHora;
  readonly nome: string;
  readonly permitido: boolean;
  /** Whether the day is the first of the chosen range. */
  readonly comeca: boolean;
  readonly termina: boolean;
  /**
   * Needs both ends of the range. It draws the band, which is left out when one day is start and
   * end at once.
   */
  readonly dentro: boolean;
  readonly aoTocar: (dia: DataHora) => void;
}

function Dia({ dia, nome, permitido, comeca, termina, dentro, aoTocar }: DiaProps) {
  const { primaria, sobrePrimaria } = usePaleta();
  // An end of the range gets the filled disc and the letters that suit it; the days between have
  // just the pale band.
  const ponta = comeca || termina;
  // While `fim` is still undefined, `dentro` is false even for the chosen day, so the ends must
  // count here on their own.
  const escolhido = ponta || dentro;
  return (
    <Pressable
      role="button"
      aria-label={nome}
      {...escolhidoSe(escolhido)}
      disabled={!permitido}
      onPress={() => aoTocar(dia)}
      style={estilos.dia}
    >
      {dentro && !(comeca && termina) && (
        <View
          style={[
            estilos.faixa,
            { backgroundColor: primaria, left: comeca ? '50%' : 0, right: termina ? '50%' : 0 },
          ]}
        />
      )}
      <View
        style={[
          estilos.disco,
          dia.mesmoDia(DataHora.agora()) && { borderWidth: 1, borderColor: primaria },
          ponta && { backgroundColor: primaria },
        ]}
      >
        <Text
          maxFontSizeMultiplier={MAIOR_LETRA}
          style={[estilos.numero, !permitido && estilos.proibido, ponta && { color: sobrePrimaria }]}
        >
          {dia.dia}
        </Text>
      </View>
    </Pressable>
  );
}

const primeiroDoMes = ({ ano, mes }: DataHora): DataHora => DataHora.de(ano, mes);

/** Always six weeks, so that the dialog keeps its height. */
function semanasDe(mes: DataHora): readonly (readonly DataHora[])[] {
  // Goes back to the start of the week. If the month's first day has a `diaDaSemana` of 3, the
  // grid begins three days earlier; with 0, it begins on the first itself.
  const domingo = mes.mais({ dias: -mes.diaDaSemana });
  // Five rows hold 35 days, too few for a month of 31 days that starts in the last column: 6 + 31
  // = 37. Days of the neighbouring months remain in the grid as blank cells, which keep the
  // columns aligned.
  return Array.from({ length: 6 }, (_, semana) =>
    Array.from({ length: 7 }, (_, dia) => domingo.mais({ dias: 7 * semana + dia })),
  );
}

/**
 * The band and the disc must match: a cell of 44 less 3 above and 3 below leaves 38, the disc's
 * height. At an end of the range, the band starts or stops at 50%, under the middle of the disc.
 */
const estilos = StyleSheet.create({
  titulo: { flexDirection: 'row', alignItems: 'center', marginBottom: 8 },
  passo: { width: 44, height: 44, margin: 0 },
  mes: {
    ...estilosDeTexto.titleLarge,
    flex: 1,
    lineHeight: 24,
    color: AppPalette.preto87,
    textAlign: 'center',
  },
  semana: { flexDirection: 'row' },
  diaDaSemana: {
    ...estilosDeTexto.bodyMedium,
    flex: 1,
    lineHeight: 24,
    color: AppPalette.textoCinza,
    textAlign: 'center',
  },
  dia: { flex: 1, height: 44, alignItems: 'center', justifyContent: 'center' },
  faixa: { position: 'absolute', top: 3, bottom: 3, opacity: 0.16 },
  disco: {
    width: 38,
    // Narrow phones have less room for a day.
    maxWidth: '100%',
    height: 38,
    borderRadius: 19,
    alignItems: 'center',
    justifyContent: 'center',
  },
  numero: { ...estilosDeTexto.bodyLarge, ...fonte(500), letterSpacing: 0, color: AppPalette.preto87 },
  proibido: { color: AppPalette.cinza, opacity: 0.6 },
});

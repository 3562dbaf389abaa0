/*
 * Shows a dialog with the minutes before a flight and the time at the airport that follows from
 * them. The text being written is the one source of both: the field and the two buttons change it,
 * and each change renders the time and the answer anew. The promise gives the number once people
 * confirm. Holding a button repeats its step on a timer, which ends when they let go or the dialog
 * goes away.
 */
import { useEffect, useRef, useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { EscritaLivre } from '#/base/Escrita';
import { useTexto } from '#/base/react';
import { preencherParametros, translate } from '#/core/i18n/traducoes';
import type { ServicoAereo } from '#/models/segmentos';
import { CampoDeTexto } from '#/ui/componentes/CampoDeTexto';
import { icone } from '#/ui/componentes/icone';
import { DialogoSimNao } from '#/ui/dialogos/DialogoSimNao';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { formatarHora } from '#/ui/formatadores';
import { AppPalette, usePaleta } from '#/ui/paleta';
import { mostrar } from '#/ui/sobreposicoes/sobreposicoes';
import { antecedenciaDe } from './regrasDoTrajeto';

/** Asks people how many minutes before the flight they want to be at the airport. */
export const abrirSelecionarAntecedencia = (voo: ServicoAereo): Promise<number | false | undefined> =>
  mostrar<number | false>(<SelecionarAntecedenciaDialog voo={voo} />, {
    tipo: 'dialogo',
    rotulo: translate('selecionar_antecedencia_e_horario_de_chegada'),
    // While holding a button, people easily tap beside the dialog. That must not close it.
    dispensavel: false,
  });

function SelecionarAntecedenciaDialog({ voo }: { readonly voo: ServicoAereo }) {
  // Made once in the initialiser, so that the same text lives on through all renders. It starts
  // with the minutes of the flight's way, or the default.
  const [escrita] = useState(() => new EscritaLivre(String(antecedenciaDe(voo)), soDigitos));
  const texto = useTexto(escrita);
  // While the field is empty, the flight's present minutes stand in for it, so confirming then
  // doesn't answer with 0.
  const minutos = texto === '' ? antecedenciaDe(voo) : Number(texto);
  // Counts back from departure: a flight at 10:00 and 61 minutes give 08:59.
  const chegada = formatarHora(voo.dataInicio.mais({ minutos: -minutos }));
  // Reads the text at the moment of the call instead of using `texto`. A held button keeps calling
  // the function of an earlier render, whose `texto` would stay at 60 and give 61 at each step.
  // The result stays within 0 and `MAXIMO`, and an empty text counts as 0.
  const somar = (quantos: number) =>
    escrita.escrever(String(Math.min(Math.max(Number(escrita.ler()) + quantos, 0), MAXIMO)));
  return (
    <View style={estilos.dialogo}>
      <Text role="heading" style={estilos.titulo}>
        {translate('selecionar_antecedencia_e_horario_de_chegada')}
      </Text>
      <View style={estilos.minutos}>
        <Passo icone="remove" rotulo={translate('um_minuto_a_menos')} aoDar={() => somar(-1)} />
        <CampoDeTexto
          escrita={escrita}
          aria-label={translate('antecedencia_em_minutos')}
          keyboardType="number-pad"
          maxLength={String(MAXIMO).length}
          style={estilos.campo}
          contentStyle={estilos.numero}
        />
        <Passo icone="add" rotulo={translate('um_minuto_a_mais')} aoDar={() => somar(1)} />
      </View>
      <Text role="status" style={estilos.chegada}>
        {preencherParametros(translate('horario_de_chegada_apos_alteracao_da_antecedencia'), [chegada])}
      </Text>
      <DialogoSimNao valor={minutos} sim={translate('confirmar')} nao={translate('cancelar')} />
    </View>
  );
}

/**
 * Also sets how long the field's text may be: three digits.
 */
const MAXIMO = 999;
/**
 * Drops whatever isn't a digit, so “1a2” becomes “12” and `Number` can't give NaN for the text or
 * a negative value.
 */
const soDigitos = (texto: string) => texto.replace(/\D/g, '');

interface PassoProps {
  readonly icone: 'add' | 'remove';
  readonly rotulo: string;
  /**
   * Called again and again by one timer while the button is held, so it must look up the present
   * value itself.
   */
  readonly aoDar: () => void;
}

/** A button that changes the minutes, again and again while people hold it. */
function Passo({ icone: nome, rotulo, aoDar }: PassoProps) {
  const { primaria, sobrePrimaria } = usePaleta();
  // A ref, because each step renders the button again and the timer's id has to outlast that,
  // without causing a render itself.
  const repeticao = useRef<ReturnType<typeof setInterval>>(undefined);
  // Also runs after a short tap, when no timer was started. `clearInterval` ignores undefined.
  const parar = () => clearInterval(repeticao.current);
  // If the dialog disappears under the finger, `onPressOut` may not come, and the timer would go
  // on.
  useEffect(() => () => clearInterval(repeticao.current), []);
  return (
    <Pressable
      role="button"
      aria-label={rotulo}
      onPress={aoDar}
      onLongPress={() => {
        // Ten steps a second: from 60 to 90 minutes takes about three seconds.
        repeticao.current = setInterval(aoDar, 100);
      }}
      onPressOut={parar}
      style={({ pressed }) => [estilos.passo, { backgroundColor: primaria }, pressed && estilos.tocado]}
    >
      {icone(nome)({ size: 24, color: sobrePrimaria })}
    </Pressable>
  );
}

const estilos = StyleSheet.create({
  dialogo: { gap: 16 },
  titulo: { ...estilosDeTexto.titleLarge, lineHeight: 24, color: AppPalette.preto87, textAlign: 'center' },
  minutos: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 12 },
  campo: { width: 96 },
  numero: { ...fonte(700), fontSize: 21, textAlign: 'center' },
  chegada: { ...estilosDeTexto.bodyLarge, lineHeight: 20, color: AppPalette.preto87, textAlign: 'center' },
  passo: { width: 48, height: 48, borderRadius: 24, alignItems: 'center', justifyContent: 'center' },
  tocado: { opacity: 0.7 },
});

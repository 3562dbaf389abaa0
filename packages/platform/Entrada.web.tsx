import { useEffectEvent, useImperativeHandle, useLayoutEffect, useRef, useState } from 'react';
import { TextInput } from 'react-native';
import { aoDigitar, desenharJa } from '#/base/depoisDaLetra';
import type { EntradaProps } from './Entrada.tipos';

// Draw all that still waits for the last letter before people press something else: the letter must
// count, however fast they are.
addEventListener('click', desenharJa, true);
addEventListener('keydown', ({ key }) => /^(Enter|Escape|Tab|Arrow)/.test(key) && desenharJa(), true);

/**
 * The browser shows each typed letter by itself. React draws nothing for it, and the field's text is set only
 * when the form has changed it.
 */
export function Entrada({ ref, escrita, submitBehavior, ...entrada }: EntradaProps) {
  const campo = useRef<HTMLInputElement & TextInput>(null);
  const [inicial] = useState(escrita.ler);
  // True while a letter is being handled, or an accent waits for its letter: setting the text
  // now would lose the accent.
  const ocupado = useRef(false);
  useImperativeHandle(ref, () => campo.current as TextInput);

  const acertar = () => {
    const texto = escrita.ler();
    if (campo.current && !ocupado.current && campo.current.value !== texto) trocar(campo.current, texto);
  };
  const aoMudar = useEffectEvent(acertar);
  useLayoutEffect(() => {
    aoMudar();
    return escrita.ouvir(() => aoMudar());
  }, [escrita]);
  useLayoutEffect(() => {
    const fim = () => {
      ocupado.current = false;
      aoMudar();
    };
    const no = campo.current;
    no?.addEventListener('compositionend', fim);
    return () => no?.removeEventListener('compositionend', fim);
  }, []);

  return (
    <TextInput
      {...entrada}
      ref={campo}
      // React Native Web knows only the property's older name. Without it, Enter would leave a
      // field whose value is wrong.
      {...(submitBehavior && { blurOnSubmit: submitBehavior === 'blurAndSubmit' })}
      defaultValue={inicial}
      onChange={({ nativeEvent }) => {
        ocupado.current = true;
        aoDigitar(() => escrita.escrever(nativeEvent.text));
        ocupado.current = 'isComposing' in nativeEvent && nativeEvent.isComposing === true;
        acertar();
      }}
    />
  );
}

/** Sets the text and keeps the cursor in its place: the text after it stays after it. */
function trocar(campo: HTMLInputElement, texto: string): void {
  const { value, selectionEnd } = campo;
  campo.value = texto;
  // Setting the text has moved the cursor to the end. Fields for e-mail addresses don't tell where it was.
  if (selectionEnd === null || selectionEnd === value.length || campo !== document.activeElement) return;
  const lugar = Math.max(texto.length - (value.length - selectionEnd), 0);
  campo.setSelectionRange(lugar, lugar);
}

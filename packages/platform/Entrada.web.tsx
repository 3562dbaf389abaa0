import { useEffectEvent, useImperativeHandle, useLayoutEffect, useRef, useState } from 'react';
import { TextInput } from 'react-native';
import { aoDigitar, desenharJa } from '#/base/depoisDaLetra';
import type { EntradaProps } from './Entrada.tipos';

// What people do next finds all of it drawn: the last letter counts, however soon they press something.
addEventListener('click', desenharJa, true);
addEventListener('keydown', ({ key }) => /^(Enter|Escape|Tab|Arrow)/.test(key) && desenharJa(), true);

/** The browser shows each letter by itself: React draws nothing for it, and the text is set only where it is another. */
export function Entrada({ ref, escrita, submitBehavior, ...entrada }: EntradaProps) {
  const campo = useRef<HTMLInputElement & TextInput>(null);
  const [inicial] = useState(escrita.ler);
  // While a key is being taken in; and an accent that waits for its letter would be lost if the text were set now.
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
      // React Native Web knows only the older name: people would be out of a field that is wrong.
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

/** People go on writing where they were: what stood after that place stays after it. */
function trocar(campo: HTMLInputElement, texto: string): void {
  const { value, selectionEnd } = campo;
  campo.value = texto;
  // It is at the end now. Fields for e-mail addresses don't tell the place.
  if (selectionEnd === null || selectionEnd === value.length || campo !== document.activeElement) return;
  const lugar = Math.max(texto.length - (value.length - selectionEnd), 0);
  campo.setSelectionRange(lugar, lugar);
}

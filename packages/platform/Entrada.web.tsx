import { useEffectEvent, useImperativeHandle, useLayoutEffect, useRef, useState } from 'react';
import { TextInput } from 'react-native';
import { aoDigitar } from '#/base/depoisDaLetra';
import type { EntradaProps } from './Entrada.tipos';

/** The browser shows each letter by itself: React draws nothing for it, and the text is set only where it is another. */
export function Entrada({ ref, ler, escrever, ouvir, ...entrada }: EntradaProps) {
  const campo = useRef<HTMLInputElement & TextInput>(null);
  const [inicial] = useState(ler);
  // An accent that waits for its letter would be lost if the text were set now.
  const compondo = useRef(false);
  useImperativeHandle(ref, () => campo.current as TextInput);

  const acertar = useEffectEvent(() => {
    const texto = ler();
    if (campo.current && !compondo.current && campo.current.value !== texto) trocar(campo.current, texto);
  });
  useLayoutEffect(() => {
    acertar();
    return ouvir(() => acertar());
  }, [ouvir]);
  useLayoutEffect(() => {
    const fim = () => {
      compondo.current = false;
      acertar();
    };
    const no = campo.current;
    no?.addEventListener('compositionend', fim);
    return () => no?.removeEventListener('compositionend', fim);
  }, []);

  return (
    <TextInput
      {...entrada}
      ref={campo}
      defaultValue={inicial}
      onChange={({ nativeEvent }) => {
        compondo.current = 'isComposing' in nativeEvent && nativeEvent.isComposing === true;
        aoDigitar(() => escrever(nativeEvent.text));
        // Where a mask takes back what was typed, nobody hears of a change.
        if (!compondo.current && campo.current && campo.current.value !== ler()) trocar(campo.current, ler());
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

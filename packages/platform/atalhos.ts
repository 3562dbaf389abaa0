import { addListener, initial, setItems } from 'expo-quick-actions';
import type { Atalhos } from './atalhos.tipos';
import { naBorda } from './borda';

let doLancamento = initial;

export const atalhos: Atalhos = {
  instalar: (lista) =>
    naBorda(() =>
      setItems(lista.map(({ tipo, titulo, icone }) => ({ id: tipo, title: titulo, icon: icone }))),
    ),

  ouvir(ouvinte) {
    const inscricao = addListener(({ id }) => ouvinte(id));
    const lancamento = doLancamento;
    doLancamento = undefined;
    if (lancamento) ouvinte(lancamento.id);
    return () => inscricao.remove();
  },
};

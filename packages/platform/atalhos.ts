import { addListener, initial, setItems } from 'expo-quick-actions';
import { Emissor } from '#/base/Emissor';
import type { Atalhos } from './atalhos.tipos';
import { naBorda } from './borda';

const escolhas = new Emissor<string>();
/** The shortcut that waits for a listener. The system may have started this code for a message, long before the screens. */
let esperando = initial?.id;
addListener(({ id }) => {
  if (escolhas.temOuvintes) escolhas.emitir(id);
  else esperando = id;
});

export const atalhos: Atalhos = {
  instalar: (lista) =>
    naBorda(() =>
      setItems(lista.map(({ tipo, titulo, icone }) => ({ id: tipo, title: titulo, icon: icone }))),
    ),

  ouvir(ouvinte) {
    const parar = escolhas.ouvir(ouvinte);
    const escolhido = esperando;
    esperando = undefined;
    if (escolhido) ouvinte(escolhido);
    return parar;
  },
};

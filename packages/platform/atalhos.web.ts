import type { Atalhos } from './atalhos.tipos';

export const atalhos: Atalhos = {
  async instalar() {},
  ouvir: () => () => {},
};

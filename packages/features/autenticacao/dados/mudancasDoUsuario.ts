import { iguais } from '#/base/igualdade';
import type { Objeto } from '#/base/leitura';
import { Telefone, type Usuario } from '#/models/usuarios';

const SEM_NUMERO = new Telefone({});

/** What the back-end must be told to know somebody as they are now. */
export function mudancasDoUsuario(antes: Usuario, agora: Usuario): Objeto {
  const [de, para] = [antes.toJson(), agora.toJson()];
  const mudouDeCasa = !iguais(antes.enderecoResidencia, agora.enderecoResidencia);

  const mudou = (chave: string): boolean => {
    if (chave === 'id' || chave === 'login') return true;
    // An address is one thing, though it lies flat among the other keys.
    return chave.endsWith('Residencia') ? mudouDeCasa : !iguais(de[chave], para[chave]);
  };
  const mudancas = Object.fromEntries(Object.entries(para).filter(([chave]) => mudou(chave)));

  // The back-end wants to hear of phones without a number each time.
  for (const chave of ['telefone', 'celular'] as const) {
    if (!mudou(chave) && iguais(agora[chave], SEM_NUMERO)) mudancas[chave] = {};
  }
  return mudancas;
}

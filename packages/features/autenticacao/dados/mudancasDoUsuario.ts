import { iguais } from '#/base/igualdade';
import type { Objeto } from '#/base/leitura';
import { Telefone, type Usuario } from '#/models/usuarios';

const SEM_NUMERO = new Telefone({});

/** The differences between two states of a user, in the form that the back-end expects. */
export function mudancasDoUsuario(antes: Usuario, agora: Usuario): Objeto {
  const [de, para] = [antes.toJson(), agora.toJson()];
  const mudouDeCasa = !iguais(antes.enderecoResidencia, agora.enderecoResidencia);

  const mudou = (chave: string): boolean => {
    if (chave === 'id' || chave === 'login') return true;
    // The parts of the home address are separate keys, but must be sent together.
    return chave.endsWith('Residencia') ? mudouDeCasa : !iguais(de[chave], para[chave]);
  };
  const mudancas = Object.fromEntries(Object.entries(para).filter(([chave]) => mudou(chave)));

  // The back-end expects phones without a number in every request.
  for (const chave of ['telefone', 'celular'] as const) {
    if (!mudou(chave) && iguais(agora[chave], SEM_NUMERO)) mudancas[chave] = {};
  }
  return mudancas;
}

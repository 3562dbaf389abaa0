import { useSyncExternalStore } from 'react';
import type { Formulario } from '#/core/formularios/Formulario';
import { preencherParametros, translate } from '#/core/i18n/traducoes';

/**
 * The value of one field, and a function to change it: `const [valor, alterar] = useCampo(formulario, 'nome')`. Changes
 * of other fields don't draw the component anew.
 */
export function useCampo<V extends object, N extends keyof V>(
  formulario: Formulario<V>,
  nome: N,
): readonly [valor: V[N], alterar: (novo: V[N]) => void] {
  const valor = useSyncExternalStore(formulario.ouvirNaTela, () => formulario.valores[nome]);
  return [valor, (novo) => formulario.alterar(nome, novo)];
}

/** The label of a field. */
export function rotuloDoCampo<V extends object>({ campos }: Formulario<V>, nome: keyof V): string {
  const { rotulo, obrigatorio } = campos[nome];
  return obrigatorio ? `${translate(rotulo)} *` : translate(rotulo);
}

/** The message to show under a field, if there is one. */
export function useFalha<V extends object>(formulario: Formulario<V>, nome: keyof V): string | undefined {
  const falha = useSyncExternalStore(formulario.ouvirNaTela, () => formulario.falha(nome));
  return falha && preencherParametros(translate(falha), [translate(formulario.campos[nome].rotulo)]);
}

import { useSyncExternalStore } from 'react';
import type { Formulario } from '#/core/formularios/Formulario';
import { preencherParametros, translate } from '#/core/i18n/traducoes';

/**
 * One field of a form, to draw and to change: `const [valor, alterar] = useCampo(formulario, 'nome')`.
 * What happens in the other fields draws nothing here.
 */
export function useCampo<V extends object, N extends keyof V>(
  formulario: Formulario<V>,
  nome: N,
): readonly [valor: V[N], alterar: (novo: V[N]) => void] {
  const valor = useSyncExternalStore(formulario.ouvirNaTela, () => formulario.valores[nome]);
  return [valor, (novo) => formulario.alterar(nome, novo)];
}

/** What stands over a field. */
export function rotuloDoCampo<V extends object>({ campos }: Formulario<V>, nome: keyof V): string {
  const { rotulo, obrigatorio } = campos[nome];
  return obrigatorio ? `${translate(rotulo)} *` : translate(rotulo);
}

/** What to say under a field, if anything. */
export function useFalha<V extends object>(formulario: Formulario<V>, nome: keyof V): string | undefined {
  const falha = useSyncExternalStore(formulario.ouvirNaTela, () => formulario.falha(nome));
  return falha && preencherParametros(translate(falha), [translate(formulario.campos[nome].rotulo)]);
}

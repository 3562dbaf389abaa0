import type { ComponentProps } from 'react';
import type { TextInput } from 'react-native';
import type { Escrita } from '#/base/Escrita';
import type { Formulario, TipoDeTexto } from '#/core/formularios/Formulario';
import { translate } from '#/core/i18n/traducoes';
import type { CampoDeTexto } from '#/ui/componentes/CampoDeTexto';
import { CampoDeSenha } from './CampoDeSenha';
import { CampoValidado } from './CampoValidado';
import { rotuloDoCampo, useFalha } from './useCampo';

const TIPOS: Record<TipoDeTexto, Partial<ComponentProps<typeof CampoDeTexto>>> = {
  texto: {},
  paragrafo: { multiline: true, returnKeyType: 'default', submitBehavior: 'newline' },
  nome: { autoCapitalize: 'words', autoCorrect: false },
  email: { inputMode: 'email', autoComplete: 'email', autoCapitalize: 'none', autoCorrect: false },
  numero: { inputMode: 'numeric' },
  decimal: { inputMode: 'decimal' },
  telefone: { inputMode: 'tel' },
  usuario: { autoComplete: 'username', autoCapitalize: 'none', autoCorrect: false },
  senhaAtual: { autoComplete: 'current-password' },
  novaSenha: { autoComplete: 'new-password' },
};

/** The fields of a form that hold a text. */
export type NomeDeTexto<V> = { [N in keyof V]-?: string extends V[N] ? N : never }[keyof V];

interface CampoDoFormularioProps<V extends object, N> {
  readonly formulario: Formulario<V>;
  readonly nome: N;
  readonly editable?: boolean;
  /** An example that the empty field shows while people are in it. */
  readonly dica?: string;
  /** Opens the keyboard in this field at once. */
  readonly autoFocus?: boolean;
  /** Sends the form. Give it to the last field only: the Enter key of the others leads to the next field. */
  readonly aoEnviar?: () => void;
}

/** The text field for one line of the form's table. */
export function CampoDoFormulario<V extends object, N extends NomeDeTexto<V>>({
  formulario,
  nome,
  editable = true,
  dica,
  autoFocus = false,
  aoEnviar,
}: CampoDoFormularioProps<V, N>) {
  const { tipo = 'texto', mascara, repartir, parteDe } = formulario.campos[nome];
  const rotulo = rotuloDoCampo(formulario, nome);
  const ler = () => (formulario.valores[nome] ?? '') as string;
  const escrita: Escrita = {
    ler,
    escrever: (novo) => {
      const texto = mascara ? mascara(ler(), novo) : novo;
      const partes = repartir?.(novo) ?? { [nome]: texto };
      for (const [campo, valor] of Object.entries(partes))
        formulario.alterar(campo as keyof V, valor as V[keyof V]);
    },
    ouvir: formulario.ouvir,
    ouvirNaTela: formulario.ouvirNaTela,
  };
  const falha = useFalha(formulario, nome);
  const Campo = tipo === 'senhaAtual' || tipo === 'novaSenha' ? CampoDeSenha : CampoValidado;
  return (
    <Campo
      returnKeyType={aoEnviar ? 'go' : 'next'}
      submitBehavior="submit"
      {...TIPOS[tipo]}
      ref={(campo: TextInput | null) => formulario.ligar(nome, campo)}
      label={rotulo}
      {...(parteDe && { 'aria-label': `${rotulo}: ${translate(parteDe)}` })}
      escrita={escrita}
      falha={falha}
      editable={editable}
      autoFocus={autoFocus}
      {...(dica !== undefined && { placeholder: dica })}
      onBlur={() => formulario.deixar()}
      onSubmitEditing={aoEnviar ?? (() => formulario.avancar(nome))}
    />
  );
}

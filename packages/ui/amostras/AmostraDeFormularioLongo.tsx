/*
 * Builds a long form from five field descriptions repeated for eight people, and draws it in a
 * page with a send button at its foot. The fields write to one form object, which the button then
 * checks; if that passes, a message lists the names of the changed fields.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { type Campo, type Campos, Formulario, preenchido } from '#/core/formularios/Formulario';
import { translate } from '#/core/i18n/traducoes';
import { BotaoDeEnvio } from '#/ui/formularios/BotaoDeEnvio';
import { CampoDoFormulario } from '#/ui/formularios/CampoDoFormulario';
import { PaginaDeFormulario } from '#/ui/formularios/PaginaDeFormulario';
import { exibirSnackBarSucesso } from '#/ui/mensagens/mensagens';

type Valores = Readonly<Record<string, string>>;

/**
 * The rule for `email` also rejects an empty field, as a missing "@" is enough to fail. The mask
 * of `cpf` drops everything but digits: "12.3-4" becomes "1234".
 */
const LINHAS: readonly Campo<Valores, string>[] = [
  { rotulo: 'nome', tipo: 'nome', regra: preenchido },
  { rotulo: 'cargo' },
  { rotulo: 'email', tipo: 'email', regra: (email) => (email?.includes('@') ? undefined : 'campo_invalido') },
  { rotulo: 'telefone', tipo: 'telefone' },
  { rotulo: 'cpf', tipo: 'numero', mascara: (_, novo) => novo.replace(/\D/g, ''), regra: preenchido },
];
/**
 * The index makes the names unique: `nome0`, `cargo0` and so on up to `cpf7`. The entries run
 * person by person, and the page draws them in that order.
 */
const CAMPOS: Campos<Valores> = Object.fromEntries(
  Array.from({ length: 8 }, (_, pessoa) => LINHAS.map((linha) => [`${linha.rotulo}${pessoa}`, linha])).flat(),
);

/** A form of forty fields, to check the fields' looks and speed. */
export function AmostraDeFormularioLongo() {
  // The initialiser runs once per mount, so drawing again keeps the same form and what was typed
  // into it.
  const [formulario] = useState(() => new Formulario(CAMPOS, {}));
  const enviar = () => {
    if (formulario.conferir()) exibirSnackBarSucesso(Object.keys(formulario.mudancas).join(', '));
  };
  return (
    <View style={estilos.tela}>
      <PaginaDeFormulario
        rodape={<BotaoDeEnvio rotulo={translate('salvar')} ocupado={false} onPress={enviar} />}
      >
        {Object.keys(CAMPOS).map((nome) => (
          <CampoDoFormulario key={nome} formulario={formulario} nome={nome} />
        ))}
      </PaginaDeFormulario>
    </View>
  );
}

/**
 * The fixed height confines the form's page to a box within the sample.
 */
const estilos = StyleSheet.create({
  tela: { height: 600, borderRadius: 12, backgroundColor: 'white', overflow: 'hidden' },
});

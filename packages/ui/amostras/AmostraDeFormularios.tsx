/*
 * Shows the form fields and buttons in their various states: filled, empty, failed, read-only,
 * busy and disabled. Three fields belong to one form object, and both the last of them and the
 * first send button run its check. The other text fields each get a separate text holder, with no
 * form behind them. All these objects live in the module and not in the component, so typed text
 * outlasts a redraw or a remount.
 */
import { StyleSheet, View } from 'react-native';
import { EscritaLivre } from '#/base/Escrita';
import { Formulario, preenchido } from '#/core/formularios/Formulario';
import { translate } from '#/core/i18n/traducoes';
import { Botao } from '#/ui/componentes/Botao';
import { CampoDeTexto } from '#/ui/componentes/CampoDeTexto';
import { icone } from '#/ui/componentes/icone';
import { BotaoDeEnvio } from '#/ui/formularios/BotaoDeEnvio';
import { CampoDeEscolha } from '#/ui/formularios/CampoDeEscolha';
import { CampoDoFormulario } from '#/ui/formularios/CampoDoFormulario';
import { CampoValidado } from '#/ui/formularios/CampoValidado';
import { SelecaoPesquisavel } from '#/ui/formularios/SelecaoPesquisavel';

/**
 * Plain strings, so each person serves as value and as label alike. The last name is long enough
 * to test a narrow field.
 */
const PESSOAS = [
  'Ana Beatriz Cabral',
  'Bruno Abreu',
  'Carla Nascimento',
  'Davi Cabral de Albuquerque e Souza',
];

interface Valores {
  /**
   * Stays undefined until somebody is chosen, which the rule `preenchido` must then catch.
   */
  readonly autorizador: string | undefined;
  readonly email: string;
  readonly senha: string;
}
/**
 * Starts with no authoriser and no e-mail, so a check before any input has fields to complain
 * about.
 */
const formulario = new Formulario<Valores>(
  {
    autorizador: { rotulo: 'autorizador', regra: preenchido },
    email: { rotulo: 'email', tipo: 'email', regra: preenchido },
    senha: { rotulo: 'senha', tipo: 'senhaAtual', regra: preenchido },
  },
  { autorizador: undefined, email: '', senha: 'Senha1' },
);
/**
 * Two fields share this object, one editable and one not, so both show the same text in the two
 * states.
 */
const VISITA = new EscritaLivre('Visita à fábrica');
const VAZIA = new EscritaLivre();
/**
 * An unfinished address beside a fixed failure text: the failure is passed in by hand and doesn't
 * follow from what the field holds.
 */
const PELA_METADE = new EscritaLivre('ana@');
const JANTAR = new EscritaLivre('Jantar com os clientes de Campinas, depois da feira');
/**
 * Calls the check on the object itself, since handing over the bare method would lose its `this`.
 */
const conferir = () => formulario.conferir();

/**
 * Needs no hooks or state of its own, because the fields get the module's objects directly.
 */
export const AmostraDeFormularios = () => (
  <View style={estilos.campos}>
    <SelecaoPesquisavel
      formulario={formulario}
      nome="autorizador"
      opcoes={PESSOAS}
      textoDe={(pessoa) => pessoa}
    />
    <CampoDeEscolha
      rotulo="Forma de pagamento"
      opcoes={[
        { valor: 1, rotulo: 'Cartão corporativo' },
        { valor: 2, rotulo: 'Reembolso' },
      ]}
      escolhida={2}
      aoEscolher={() => undefined}
    />
    <CampoDoFormulario formulario={formulario} nome="email" />
    <CampoDoFormulario formulario={formulario} nome="senha" aoEnviar={conferir} />
    <CampoDeTexto label="Título" escrita={VISITA} />
    <CampoDeTexto label="Título" escrita={VISITA} editable={false} />
    <CampoValidado label="Título" escrita={VAZIA} falha={translate('campo_nao_informado')} />
    <CampoValidado label="E-mail" escrita={PELA_METADE} falha={translate('campo_nao_informado')} />
    <CampoDeTexto multiline label="Observações" escrita={JANTAR} />
    <BotaoDeEnvio rotulo="Entrar" ocupado={false} onPress={conferir} />
    <BotaoDeEnvio rotulo="Entrar" ocupado onPress={() => undefined} />
    <View style={estilos.botoes}>
      <Botao icon={icone('attach-file')}>{translate('galeria')}</Botao>
      <Botao mode="contained" icon={icone('check')}>
        {translate('confirmar')}
      </Botao>
      <Botao mode="outlined">{translate('cancelar')}</Botao>
      <Botao mode="contained" disabled>
        {translate('salvar')}
      </Botao>
    </View>
  </View>
);

/**
 * The buttons wrap, so a narrow screen moves them to a new row instead of cutting them off.
 */
const estilos = StyleSheet.create({
  campos: { gap: 12 },
  botoes: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
});

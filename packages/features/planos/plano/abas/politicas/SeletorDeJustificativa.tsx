/*
 * Offers the justifications for a violated policy in a choice field, with a text field for
 * people's own words, and sends the result as 'JustificarPoliticaEvent'. The typed text lives in a
 * form outside the component, so it outlasts it. The component remembers which justification is
 * being replaced, and the text field stays open as long as the policy still has that one. So
 * nothing closes the field after sending: it goes away when the state brings a policy with another
 * justification.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { doLogin } from '#/base/Escopo';
import { useDoEscopo } from '#/base/react';
import { type Campos, Formulario, preenchido } from '#/core/formularios/Formulario';
import { translate } from '#/core/i18n/traducoes';
import { mesmaPolitica } from '#/features/planos/dados/politicasDasReservas';
import type { AbaDoPlanoProps } from '#/features/planos/plano/abas/AbaDoPlanoProps';
import { justificativasPara } from '#/features/planos/plano/justificativas';
import { Justificativa, type PoliticaAplicada } from '#/models/politicas';
import { Botao } from '#/ui/componentes/Botao';
import { IndicadorDeCarregamento } from '#/ui/componentes/IndicadorDeCarregamento';
import type { Opcao } from '#/ui/dialogos/exibirEscolha';
import { CampoDeEscolha } from '#/ui/formularios/CampoDeEscolha';
import { CampoDoFormulario } from '#/ui/formularios/CampoDoFormulario';
import { usePaleta } from '#/ui/paleta';
import { chaveDaPolitica, justificativaEditavel } from './politicasDoPlano';

interface SeletorDeJustificativaProps extends Pick<AbaDoPlanoProps, 'estado' | 'enviar'> {
  readonly politica: PoliticaAplicada;
}

/**
 * The justifications that people are typing, by plan and policy. They are still there when
 * people come back to the plan.
 */
class JustificativasEmEscrita {
  /**
   * Forms aren't removed from this map. Picking from the list resets the form but keeps it.
   */
  readonly #formularios = new Map<string, Formulario<{ readonly motivo: string }>>();
  static readonly receita = doLogin(() => new JustificativasEmEscrita());

  /**
   * Creates the form on the first call for a key and returns the same one afterwards, with the
   * text typed so far.
   */
  de(chave: string): Formulario<{ readonly motivo: string }> {
    const formulario = this.#formularios.get(chave) ?? new Formulario(CAMPOS, { motivo: '' });
    this.#formularios.set(chave, formulario);
    return formulario;
  }
}
const CAMPOS: Campos<{ readonly motivo: string }> = {
  motivo: { rotulo: 'motivo', tipo: 'paragrafo', regra: preenchido },
};

/** Lets people justify a violated policy, with a text from the list or their own. */
export function SeletorDeJustificativa({ politica, estado, enviar }: SeletorDeJustificativaProps) {
  const { primaria } = usePaleta();
  // An empty justification counts as none, like a missing one.
  const atual = politica.justificativa || undefined;
  const escritas = useDoEscopo(JustificativasEmEscrita);
  // Looked up once, when the component mounts. The plan's id is part of the key, so the same
  // policy in two plans has two separate texts.
  const [formulario] = useState(() => escritas.de(`${estado.plano.id} ${chaveDaPolitica(politica)}`));
  // The text from an earlier visit, as it was on mounting; it doesn't follow the typing. It
  // decides whether the text field starts open and whether it takes the focus.
  const [encontrado] = useState(formulario.valores.motivo);
  // The justification that people are replacing with a text of their own. They are typing as long as the
  // policy still has this one.
  const [substituida, definirSubstituida] = useState<
    { readonly justificativa: string | undefined } | undefined
  >(encontrado && encontrado.trim() !== politica.justificativa ? politica : undefined);
  // The wrapping object tells two cases apart: undefined means that nobody is typing, and an
  // object with an undefined `justificativa` means that people are writing the first one. If 'A'
  // is being replaced, the field is open while the policy has 'A' and closes once it has 'B'.
  const escrevendo = substituida !== undefined && substituida.justificativa === politica.justificativa;

  // This return has to stay below all the hooks, since React needs the same ones on each render.
  // The component remains mounted meanwhile, so if the justification comes back unchanged, the
  // text field is there again.
  if (mesmaPolitica(politica, estado.politicaEmJustificativa)) {
    return <IndicadorDeCarregamento cor={primaria} tamanho={32} />;
  }

  // A choice from the list drops the typed text and closes the field, even if nothing is sent.
  // Without an argument it asks for no justification; if the policy has none, both sides of the
  // comparison are undefined and it stops there.
  const justificar = (justificativa?: Justificativa) => {
    definirSubstituida(undefined);
    formulario.recomecar();
    if (justificativa?.descricao === atual) return;
    enviar({ caso: 'JustificarPoliticaEvent', politica, justificativa });
  };
  // The form isn't reset here, so the text is still there if the policy doesn't change. Typing '
  // abc ' when the policy already has 'abc' just closes the field.
  const confirmar = () => {
    if (!formulario.conferir()) return;
    const descricao = formulario.valores.motivo.trim();
    if (descricao === politica.justificativa) definirSubstituida(undefined);
    else {
      const justificativa = new Justificativa({ descricao, isDigitada: true });
      enviar({ caso: 'JustificarPoliticaEvent', politica, justificativa });
    }
  };

  // Keyed by the text, so two justifications with the same description give one option.
  const oferecidas = new Map(justificativasPara(estado, politica).map((cada) => [cada.descricao, cada]));
  // The current justification may be missing from the list, for example when somebody typed it. It
  // is added so that the choice field has an option for it.
  if (atual && !oferecidas.has(atual)) oferecidas.set(atual, new Justificativa({ descricao: atual }));
  const opcoes: readonly Opcao<string>[] = [
    { valor: NENHUMA, rotulo: translate('sem_justificativa') },
    ...[...oferecidas.keys()].map((descricao) => ({ valor: descricao, rotulo: descricao })),
    { valor: PROPRIA, rotulo: translate('digite_o_motivo') },
  ];
  // Choosing to type sends nothing yet; it only opens the field. `NENHUMA` isn't in the map, so
  // `get` gives undefined, which `justificar` takes as no justification.
  const escolher = (valor: string) => {
    if (valor === PROPRIA) definirSubstituida({ justificativa: politica.justificativa });
    else justificar(oferecidas.get(valor));
  };

  // The state holds one policy in progress, so the choice field is disabled for the others until
  // that one is done.
  const livre = !estado.cancelado && !estado.politicaEmJustificativa;
  return (
    <View style={estilos.seletor}>
      <CampoDeEscolha
        rotulo={translate('selecione_uma_justificativa')}
        opcoes={opcoes}
        escolhida={escrevendo ? PROPRIA : (atual ?? NENHUMA)}
        aoEscolher={escolher}
        habilitado={livre && justificativaEditavel(politica, estado.plano)}
      />
      {escrevendo && (
        <>
          <CampoDoFormulario
            formulario={formulario}
            nome="motivo"
            dica={translate('digite_o_motivo')}
            // Don't open the keyboard if there is a text already.
            autoFocus={encontrado === ''}
          />
          <Botao mode="contained" onPress={confirmar}>
            {translate('confirmar')}
          </Botao>
        </>
      )}
    </View>
  );
}

/** Values for "no justification" and "my own text". No justification has one of these texts. */
const NENHUMA = '';
/**
 * Typed texts are trimmed before they are sent, so none of them can be a lone line break.
 */
const PROPRIA = '\n';

const estilos = StyleSheet.create({ seletor: { gap: 12 } });

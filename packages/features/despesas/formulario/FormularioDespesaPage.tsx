/*
 * Draws the step of an expense form where its period, payment method and receipt are set, and its
 * type once it has an id other than 0. The page keeps no copy of the values: it reads them from
 * the bloc's form and hands that same form to the fields. Saving and choosing a type go to the
 * bloc as events, since both need checks or further changes there. The plan in the form limits the
 * period that can be chosen, and the expense in the bloc's state decides which parts are drawn.
 */
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import type { DataHora } from '#/base/DataHora';
import { useDoEscopo, useEstado } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { escolherFormaDePagamento } from '#/features/despesas/escolherFormaDePagamento';
import { rotuloDaFormaDePagamento } from '#/features/despesas/formasDePagamento';
import { escolherTipoDeDespesa } from '#/features/despesas/tipos/escolherTipoDeDespesa';
import { TipoDeItemDePlanoBloc } from '#/features/despesas/tipos/TipoDeItemDePlanoBloc';
import { PlanoRepository } from '#/features/planos/dados/PlanoRepository';
import { abrirPaginaDoPlano } from '#/features/planos/plano/abrirPaginaDoPlano';
import type { TipoDeItemDePlano } from '#/models/politicas';
import { Botao } from '#/ui/componentes/Botao';
import { icone } from '#/ui/componentes/icone';
import { Etapa } from '#/ui/dialogos/Etapas';
import { exibirModal, type ResultadoModal } from '#/ui/dialogos/exibirModal';
import { estilosDeTexto } from '#/ui/fontes';
import { formatarData } from '#/ui/formatadores';
import { CampoQueAbre } from '#/ui/formularios/CampoQueAbre';
import { AppPalette } from '#/ui/paleta';
import { useDispensar } from '#/ui/sobreposicoes/contexto';
import { useAgora } from '#/ui/useAgora';
import { ComprovanteDaDespesa } from './ComprovanteDaDespesa';
import type { DadosDaDespesa } from './dadosDaDespesa';
import type { FormularioDespesaBloc } from './FormularioDespesaBloc';
import { ValorAnteriorDoCampo } from './ValorAnteriorDoCampo';
import { ValorNoPlano } from './ValorNoPlano';

/** The last step of the form. When an expense is changed, this page has all its fields. */
export function FormularioDespesaPage({ bloc }: { readonly bloc: FormularioDespesaBloc }) {
  const [{ despesa }, enviar] = useEstado(bloc);
  const tipos = useDoEscopo(TipoDeItemDePlanoBloc);
  const planos = useDoEscopo(PlanoRepository);
  const dispensar = useDispensar();
  // Bound to today once, so that the field and its previous value write a period in the same way.
  const textoDoPeriodo = textoDoPeriodoEm(useAgora('dia'));
  const { formulario } = bloc;
  const { nome, plano } = formulario.valores;
  // An expense that waits in the outbox has the id 0, and a new one isn't in the state at all.
  // Neither gets the type field or the button for the web, whose page needs a real id.
  const noPlano = despesa !== undefined && despesa.id !== 0;

  // Limits the calendar to the days of the plan, and returns undefined without opening it if no
  // plan is chosen.
  const escolherPeriodo = async (atual: ResultadoModal): Promise<ResultadoModal | undefined> => {
    if (!plano) return undefined;
    const { inicio, fim } = plano;
    // A plan whose end isn't after its start leaves nothing to choose, so its start is taken
    // without a calendar. Otherwise both limits are cut to the start of their day: a plan from the
    // 3rd at 14:00 to the 5th at 10:00 gives the 3rd and the 5th at 0:00.
    if (inicio.comparar(fim) >= 0) return { inicio };
    return exibirModal({
      primeiraData: inicio.inicioDoDia,
      ultimaData: fim.inicioDoDia,
      atual: atual.inicio,
      fimAtual: atual.fim,
    });
  };
  // The choice goes to the bloc as an event, because the bloc must also clear the amount and go
  // back to the step for it if the price of the unit differs. Hence the result is undefined even
  // after a choice.
  const escolherTipo = async (atual: TipoDeItemDePlano | undefined) => {
    const tipo = await escolherTipoDeDespesa(tipos, atual);
    if (tipo) enviar({ caso: 'TrocarTipoDaDespesaEvent', tipo });
    return undefined;
  };
  // The form has to be dismissed before the web page opens; if dispensar resolves to false,
  // nothing happens. Expense 34 of plan 12 opens the page despesa/34 of that plan.
  const editarNaWeb = async () => {
    if (!plano || !despesa || !(await dispensar())) return;
    const titulo = translate('editar_despesa');
    await abrirPaginaDoPlano(planos, { idPlano: plano.id, pagina: `despesa/${despesa.id}`, titulo });
  };
  // Gives nothing for a new expense, which has no earlier values. The type parameter ties the name
  // of the field to its text function, so that a function for another type of value doesn't
  // compile.
  const anterior = <N extends keyof DadosDaDespesa>(
    campo: N,
    textoDe: (valor: DadosDaDespesa[N]) => string,
  ) => despesa && <ValorAnteriorDoCampo formulario={formulario} nome={campo} textoDe={textoDe} />;

  return (
    <Etapa
      titulo={nome.trim()}
      acao={{ rotulo: translate('salvar'), aoTocar: () => enviar({ caso: 'ConfirmarDespesaEvent' }) }}
    >
      <ScrollView contentContainerStyle={estilos.pagina}>
        {anterior('nome', (texto) => texto)}
        <View style={estilos.resumo}>
          <ValorNoPlano formulario={formulario} />
          {anterior('valor', (texto) => texto)}
          {plano && (
            <>
              <Text style={estilos.texto}>{`${translate('plano')} ${plano.id} - ${plano.titulo}`}</Text>
              <Text style={estilos.texto}>{plano.favorecido.nome}</Text>
            </>
          )}
        </View>
        <CampoQueAbre
          formulario={formulario}
          nome="periodo"
          textoDe={textoDoPeriodo}
          pedido={translate('despesa_data')}
          escolher={escolherPeriodo}
        />
        {anterior('periodo', textoDoPeriodo)}
        <CampoQueAbre
          formulario={formulario}
          nome="formaDePagamento"
          textoDe={rotuloDaFormaDePagamento}
          pedido={rotuloDaFormaDePagamento(undefined)}
          escolher={escolherFormaDePagamento}
        />
        {anterior('formaDePagamento', rotuloDaFormaDePagamento)}
        <ComprovanteDaDespesa bloc={bloc} />
        {/* For unsent expenses the back-end chooses the type. */}
        {noPlano && (
          <>
            <CampoQueAbre
              formulario={formulario}
              nome="tipo"
              textoDe={(tipo) => tipo.nome}
              pedido={translate('nenhum_tipo_despesa_selecionado')}
              escolher={escolherTipo}
            />
            {anterior('tipo', (tipo) => tipo?.nome || translate('nao_selecionado'))}
            <Botao icon={icone('open-in-new')} onPress={editarNaWeb}>
              {translate('editar_mais')}
            </Botao>
          </>
        )}
      </ScrollView>
    </Etapa>
  );
}

/**
 * Takes today first and the period second, so that the page can fix the day once per render.
 * Without an end, the period counts as a single day.
 */
const textoDoPeriodoEm =
  (hoje: DataHora) =>
  ({ inicio, fim = inicio }: ResultadoModal): string => {
    // Only the start can become the word for today. If today is the 5th, a period from the 5th to
    // the 7th starts with that word, but one from the 3rd to the 5th shows two dates.
    const comeco = inicio.local.mesmoDia(hoje) ? translate('hoje') : formatarData(inicio);
    // Compares days, not times, so a period from 9:00 to 18:00 on one day is written as one date.
    return fim.mesmoDia(inicio) ? comeco : `${comeco} - ${formatarData(fim)}`;
  };

const estilos = StyleSheet.create({
  pagina: { gap: 12, padding: 16 },
  resumo: { gap: 4 },
  texto: {
    ...estilosDeTexto.bodyMedium,
    lineHeight: 18,
    paddingHorizontal: 16,
    color: AppPalette.textoCinza,
  },
});

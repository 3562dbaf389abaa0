/*
 * Draws the last step before a plan is created: a summary, the period and, if the type of plan has
 * no currency of its own, the currency. The fields write into the bloc's form, and the button only
 * sends an event. The bloc then checks the whole form, so nothing is validated here.
 */
import { ScrollView, StyleSheet, Text } from 'react-native';
import { DataHora } from '#/base/DataHora';
import { useDoEscopo } from '#/base/react';
import { preencherParametros, translate } from '#/core/i18n/traducoes';
import { MoedaRepository } from '#/features/planos/dados/MoedaRepository';
import { valorDoParametro } from '#/features/planos/dados/valorDoParametro';
import type { Empresa } from '#/models/empresas';
import { Etapa } from '#/ui/dialogos/Etapas';
import { exibirModal, type ResultadoModal } from '#/ui/dialogos/exibirModal';
import { estilosDeTexto } from '#/ui/fontes';
import { formatarData } from '#/ui/formatadores';
import { CampoQueAbre } from '#/ui/formularios/CampoQueAbre';
import { AppPalette } from '#/ui/paleta';
import type { AdicionarPlanoBloc } from './AdicionarPlanoBloc';
import { escolherMoeda } from './escolherMoeda';

export function InformacoesFinaisPage({ bloc }: { readonly bloc: AdicionarPlanoBloc }) {
  const moedas = useDoEscopo(MoedaRepository);
  const { formulario } = bloc;
  // The bloc shows this step only after it has put the type into the form, for which a company is
  // required.
  const { titulo, empresa, tipoPlano } = formulario.valores;
  return (
    <Etapa
      titulo={preencherParametros(translate('confirmacao_novo_plano'), [titulo])}
      acao={{ rotulo: translate('criar_plano'), aoTocar: () => bloc.enviar({ caso: 'CriarPlanoEvent' }) }}
    >
      <ScrollView contentContainerStyle={estilos.campos}>
        <Text style={estilos.resumo}>{`${tipoPlano?.nome} · ${empresa?.nome}`}</Text>
        <CampoQueAbre
          formulario={formulario}
          nome="periodo"
          textoDe={escreverPeriodo}
          pedido={translate('pedido_vigencia_do_plano')}
          escolher={(atual) =>
            exibirModal({ ...primeiroDia(empresa), atual: atual?.inicio, fimAtual: atual?.fim })
          }
        />
        {!tipoPlano?.moeda && (
          <CampoQueAbre
            formulario={formulario}
            nome="moeda"
            textoDe={({ nome, codigo }) => `${nome} (${codigo})`}
            pedido={translate('pedido_moeda_do_plano')}
            escolher={(atual) => escolherMoeda(moedas, atual?.codigo)}
          />
        )}
      </ScrollView>
    </Etapa>
  );
}

/**
 * A period without an end counts as one day. One day gives a single date, and a longer period
 * gives two with a dash between them.
 */
const escreverPeriodo = ({ inicio, fim = inicio }: ResultadoModal): string =>
  [inicio, ...(fim.mesmoDia(inicio) ? [] : [fim])].map(formatarData).join(' - ');

/** The first day on which a plan may begin. Some companies limit that. */
function primeiroDia(empresa: Empresa | undefined): { readonly primeiraData?: DataHora } {
  // The name of the setting is found in upper and lower case.
  const dias = empresa && valorDoParametro(empresa, 'diasRetroativos');
  // With 60, the first day is 60 days ago; with 0, it is today. A missing setting, a fraction or a
  // number stored as text is no integer, so the calendar gets no first day.
  return Number.isInteger(dias) ? { primeiraData: DataHora.agora().mais({ dias: -Number(dias) }) } : {};
}

const estilos = StyleSheet.create({
  campos: { gap: 12, padding: 16 },
  resumo: { ...estilosDeTexto.bodyMedium, lineHeight: 18, color: AppPalette.textoCinza },
});

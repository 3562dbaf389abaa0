/*
 * Turns the state of the form's bloc into a result: progress, success or failure, titled with the
 * name from the form. A state other than saving or saved ends in the failure branch, so this page
 * belongs on screen only once saving has begun. From a failure, people can close the form, go
 * back, or send the confirmation again.
 */
import { StyleSheet, View } from 'react-native';
import { useEstado } from '#/base/react';
import { preencherParametros, translate } from '#/core/i18n/traducoes';
import { Botao } from '#/ui/componentes/Botao';
import { ResultadoContainer } from '#/ui/componentes/ResultadoContainer';
import { AppPalette } from '#/ui/paleta';
import { useFechar } from '#/ui/sobreposicoes/contexto';
import type { FormularioDespesaBloc } from './FormularioDespesaBloc';

/**
 * The first two keys are names of states, so that the state itself picks its text: SalvandoDespesa
 * for a new expense gives 'adicionando_despesa'. Whoever renames a state must rename its key too.
 */
const TEXTOS = {
  nova: {
    SalvandoDespesa: 'adicionando_despesa',
    DespesaSalva: 'despesa_adicionada_com_sucesso',
    falha: 'falha_adicionar_despesa',
  },
  alterada: {
    SalvandoDespesa: 'salvando_informacoes',
    DespesaSalva: 'salvar_alteracoes_sucesso',
    falha: 'falha_ao_salva_alteracoes',
  },
} as const;

export function ResultadoDaDespesaPage({ bloc }: { readonly bloc: FormularioDespesaBloc }) {
  const [{ caso, despesa, motivo }, enviar] = useEstado(bloc);
  const fechar = useFechar();
  const textos = TEXTOS[despesa ? 'alterada' : 'nova'];
  const { nome } = bloc.formulario.valores;
  if (caso === 'SalvandoDespesa' || caso === 'DespesaSalva') {
    return (
      <ResultadoContainer
        tipo={caso === 'DespesaSalva' ? 'Sucesso' : 'Progresso'}
        titulo={preencherParametros(translate(textos[caso]), [nome])}
      />
    );
  }
  const semConexao = caso === 'SalvarDespesaSemConexao';
  // Being offline wins over a motivo in the state. With neither of them, there is no subtitle and
  // semAvisoDeAtualizacao is false.
  const porque = semConexao ? 'usuario_sem_internet' : motivo;
  return (
    <ResultadoContainer
      tipo="Falha"
      titulo={preencherParametros(translate(textos.falha), [nome])}
      subtitulo={porque && translate(porque)}
      semAvisoDeAtualizacao={porque !== undefined}
    >
      <View style={estilos.botoes}>
        <Botao labelStyle={estilos.claro} onPress={() => fechar()}>
          {translate('sair')}
        </Botao>
        <Botao labelStyle={estilos.claro} onPress={() => enviar({ caso: 'VoltarEvent' })}>
          {translate('voltar')}
        </Botao>
        <Botao mode="contained" onPress={() => enviar({ caso: 'ConfirmarDespesaEvent' })}>
          {translate('tentar_novamente')}
        </Botao>
      </View>
    </ResultadoContainer>
  );
}

const estilos = StyleSheet.create({
  botoes: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', gap: 8, paddingTop: 8 },
  claro: { color: AppPalette.branco },
});

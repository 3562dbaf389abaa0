import MaterialIcons from '@expo/vector-icons/MaterialIcons';
import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { translate } from '#/core/i18n/traducoes';
import { mesmaPolitica } from '#/features/planos/dados/politicasDasReservas';
import type { AbaDoPlanoProps } from '#/features/planos/plano/abas/AbaDoPlanoProps';
import { justificativasPara } from '#/features/planos/plano/justificativas';
import { Justificativa, type PoliticaAplicada } from '#/models/politicas';
import { Botao } from '#/ui/componentes/Botao';
import { IndicadorDeCarregamento } from '#/ui/componentes/IndicadorDeCarregamento';
import { exibirOpcoes, type OpcaoDeMenu } from '#/ui/dialogos/exibirOpcoes';
import { estilosDeTexto } from '#/ui/fontes';
import { CampoValidado } from '#/ui/formularios/CampoValidado';
import { AppPalette, usePaleta } from '#/ui/paleta';
import { justificativaEditavel } from './politicasDoPlano';

interface SeletorDeJustificativaProps extends Pick<AbaDoPlanoProps, 'estado' | 'enviar'> {
  readonly politica: PoliticaAplicada;
}

/** Lets people say why a policy was broken: in words that are offered, or in their own. */
export function SeletorDeJustificativa({ politica, estado, enviar }: SeletorDeJustificativaProps) {
  const { primaria } = usePaleta();
  const atual = politica.justificativa || undefined;
  const [texto, definirTexto] = useState('');
  const [confirmado, definirConfirmado] = useState(false);
  // People write until what they wrote takes the place of this one.
  const [substituida, definirSubstituida] = useState<{ readonly justificativa: string | undefined }>();
  const escrevendo = substituida !== undefined && substituida.justificativa === politica.justificativa;

  if (mesmaPolitica(politica, estado.politicaEmJustificativa)) {
    return <IndicadorDeCarregamento cor={primaria} tamanho={32} />;
  }

  const justificar = (justificativa?: Justificativa) => {
    definirSubstituida(undefined);
    if (justificativa?.descricao === atual) return;
    enviar({ caso: 'JustificarPoliticaEvent', politica, justificativa });
  };
  const descricao = texto.trim();
  const confirmar = () => {
    definirConfirmado(true);
    if (descricao && descricao === politica.justificativa) definirSubstituida(undefined);
    else if (descricao) {
      const justificativa = new Justificativa({ descricao, isDigitada: true });
      enviar({ caso: 'JustificarPoliticaEvent', politica, justificativa });
    }
  };

  const opcao = (rotulo: string, escolhida: boolean, acao: () => void): OpcaoDeMenu => ({
    rotulo,
    icone: escolhida ? 'radio-button-checked' : 'radio-button-unchecked',
    acao,
  });
  const escolher = () => {
    const oferecidas = new Map(justificativasPara(estado, politica).map((cada) => [cada.descricao, cada]));
    if (atual && !oferecidas.has(atual)) oferecidas.set(atual, new Justificativa({ descricao: atual }));
    void exibirOpcoes([
      opcao(translate('selecione_uma_justificativa'), !atual, () => justificar()),
      ...[...oferecidas].map(([descricao, cada]) =>
        opcao(descricao, descricao === atual, () => justificar(cada)),
      ),
      {
        rotulo: translate('digite_o_motivo'),
        icone: 'edit',
        acao: () => definirSubstituida({ justificativa: politica.justificativa }),
      },
    ]);
  };

  const livre = !estado.cancelado && !estado.politicaEmJustificativa;
  const habilitado = livre && justificativaEditavel(politica, estado.plano);
  const escolhida = escrevendo
    ? translate('digite_o_motivo')
    : (atual ?? translate('selecione_uma_justificativa'));
  return (
    <View style={estilos.seletor}>
      <Pressable
        role="combobox"
        aria-haspopup="menu"
        disabled={!habilitado}
        onPress={escolher}
        style={estilos.campo}
      >
        <Text style={[estilos.texto, !habilitado && estilos.apagado]}>{escolhida}</Text>
        <MaterialIcons
          aria-hidden
          name="arrow-drop-down"
          size={24}
          color={habilitado ? primaria : AppPalette.cinza}
        />
      </Pressable>
      {escrevendo && (
        <>
          <CampoValidado
            multiline
            autoFocus
            label={translate('digite_o_motivo')}
            falha={confirmado && !descricao ? translate('campo_nao_informado') : undefined}
            value={texto}
            onChangeText={definirTexto}
          />
          <Botao mode="contained" onPress={confirmar}>
            {translate('confirmar')}
          </Botao>
        </>
      )}
    </View>
  );
}

const estilos = StyleSheet.create({
  seletor: { gap: 12 },
  campo: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    minHeight: 48,
    paddingLeft: 16,
    paddingRight: 12,
    paddingVertical: 10,
    borderRadius: 20,
    backgroundColor: AppPalette.neutras.quaseBranco,
  },
  texto: { ...estilosDeTexto.bodyLarge, flex: 1, lineHeight: 20, color: AppPalette.preto87 },
  apagado: { color: AppPalette.neutras.cinzaMedio },
});

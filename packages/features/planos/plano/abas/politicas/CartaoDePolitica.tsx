/*
 * Draws the card of one policy: a coloured heading with the result, the details below it, and the
 * controls to react to a violation. One display status decides the icon, the colour and the title.
 * `Desbloqueio` fills the right end of the heading with a spinner, an info button, an unlock
 * button or nothing. Both it and the selector for justifications send events through `enviar` and
 * read their progress from `estado`, so the card keeps no state itself.
 */
import { StyleSheet, Text, View } from 'react-native';
import { preencherParametros, translate } from '#/core/i18n/traducoes';
import { mesmaPolitica } from '#/features/planos/dados/politicasDasReservas';
import type { AbaDoPlanoProps } from '#/features/planos/plano/abas/AbaDoPlanoProps';
import { type PoliticaAplicada, politicaBloqueadaSemDesbloqueio } from '#/models/politicas';
import { PoliticaDaReserva } from '#/models/servicosDoPlano';
import { BotaoDeIcone } from '#/ui/componentes/BotaoDeIcone';
import { Cartao } from '#/ui/componentes/Cartao';
import { IndicadorDeCarregamento } from '#/ui/componentes/IndicadorDeCarregamento';
import { icone } from '#/ui/componentes/icone';
import { mostrarDialogoDescricao } from '#/ui/dialogos/mostrarDialogoDescricao';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { IconeTipoItem } from '#/ui/icones/IconeTipoItem';
import { exibirSnackBar } from '#/ui/mensagens/mensagens';
import { AppPalette, corDeLetras, corDoTextoSobre, usePaleta } from '#/ui/paleta';
import { DetalhesDaPolitica } from './DetalhesDaPolitica';
import { CORES_DAS_POLITICAS, ehViolada, statusDeExibicao } from './politicasDoPlano';
import { SeletorDeJustificativa } from './SeletorDeJustificativa';

/**
 * Takes all the props of the tab, so that the card can hand them on to its parts with a spread.
 */
interface CartaoDePoliticaProps extends AbaDoPlanoProps {
  readonly politica: PoliticaAplicada;
}

/**
 * Has to cover each status that `statusDeExibicao` can return. `as const` keeps the texts as exact
 * translation keys instead of plain strings.
 */
const TITULOS = {
  Cumprida: 'politica_cumprida',
  Violada: 'politica_violada',
  Bloqueada: 'politica_bloqueada',
} as const;

/** A policy with its result, and buttons to justify or unlock a violation. */
export function CartaoDePolitica(props: CartaoDePoliticaProps) {
  const { politica, estado } = props;
  const { primaria } = usePaleta();
  // Icon, colour and title follow this status and not `politica.status`. For example, 'Violada'
  // gives the icon type 'PoliticaViolada' and the title 'politica_violada'.
  const status = statusDeExibicao(politica);
  const cor = CORES_DAS_POLITICAS[status];
  // A fulfilled policy has its title in the primary colour, the others in the colour of their
  // status. The selector needs both a violation and the treatment 'Justifica'.
  return (
    <Cartao>
      <View style={estilos.cabecalho}>
        <View style={estilos.icone}>
          <IconeTipoItem
            tipo={`Politica${status}`}
            tamanho={18}
            cor={corDoTextoSobre(cor)}
            corDoFundo={cor}
          />
        </View>
        <Text
          role="heading"
          style={[estilos.titulo, { color: corDeLetras(status === 'Cumprida' ? primaria : cor) }]}
        >
          {translate(TITULOS[status])}
        </Text>
        <View style={estilos.acao}>
          <Desbloqueio {...props} />
        </View>
      </View>
      <View style={estilos.corpo}>
        <DetalhesDaPolitica politica={politica} plano={estado.plano} />
        {politica.tratamento === 'Justifica' && ehViolada(politica) && <SeletorDeJustificativa {...props} />}
      </View>
    </Cartao>
  );
}

/** The button to unlock a blocked plan, or the name of the person who has done that. */
function Desbloqueio({ politica, estado, enviar, usuario }: CartaoDePoliticaProps) {
  const { primaria } = usePaleta();
  // The order of the checks counts: work in progress comes first, then an unlock that is done,
  // then the right to unlock. The list may be missing, which means that nothing is being unlocked.
  if (estado.politicasEmDesbloqueio?.some((outra) => mesmaPolitica(politica, outra))) {
    return <IndicadorDeCarregamento cor={primaria} tamanho={28} />;
  }
  // Stands before the checks of rights and cancellation, so everyone can see who has unlocked the
  // policy, even in a cancelled plan.
  if (politica.desbloqueadoPor) {
    const texto = preencherParametros(translate('desbloqueado_por'), [politica.desbloqueadoPor.nome]);
    return (
      <BotaoDeIcone
        icon={icone('info-outline')}
        iconColor={primaria}
        accessibilityLabel={texto}
        onPress={() => exibirSnackBar(texto)}
      />
    );
  }
  // One group with the right is enough; a user without groups doesn't have it.
  const podeDesbloquear = usuario.grupos.some(({ desbloqueiaPoliticas }) => desbloqueiaPoliticas);
  // The unlock button needs all of this: a plan that isn't cancelled, a policy of the plan and not
  // of a booking, a block that nobody has lifted yet, and a user with the right.
  if (
    estado.cancelado ||
    politica instanceof PoliticaDaReserva ||
    !politicaBloqueadaSemDesbloqueio(politica) ||
    !podeDesbloquear
  ) {
    return null;
  }
  // Sends the event only after people confirm, and doesn't wait for a result. The spinner appears
  // once the state lists the policy in `politicasEmDesbloqueio`.
  const desbloquear = async () => {
    if (await mostrarDialogoDescricao({ descricao: translate('confirmacao_desbloquear_politica') })) {
      enviar({ caso: 'DesbloquearPoliticaEvent', politica });
    }
  };
  return (
    <BotaoDeIcone
      icon={icone('lock-open')}
      iconColor={CORES_DAS_POLITICAS.Bloqueada}
      accessibilityLabel={translate('desbloquear_politica')}
      onPress={desbloquear}
    />
  );
}

const estilos = StyleSheet.create({
  cabecalho: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 12,
    paddingVertical: 8,
  },
  titulo: { ...estilosDeTexto.titleLarge, ...fonte(700), flex: 1, textAlign: 'center' },
  // Both ends have the width of a button, so that the title is centred.
  icone: { width: 48, alignItems: 'flex-start' },
  acao: { width: 48, minHeight: 48, justifyContent: 'center' },
  corpo: { gap: 16, padding: 16, borderTopWidth: 1, borderColor: AppPalette.preto12 },
});

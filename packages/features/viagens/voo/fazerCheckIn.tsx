import { StyleSheet, Text, View } from 'react-native';
import { translate } from '#/core/i18n/traducoes';
import { reservaPrincipal } from '#/features/viagens/dados/regrasDoPedido';
import type { Pedido } from '#/models/pedidos';
import type { ServicoAereo } from '#/models/segmentos';
import { cicloDeVida } from '#/platform/cicloDeVida';
import { links } from '#/platform/links';
import { Dado } from '#/ui/componentes/Dado';
import { mostrarDialogoDescricao } from '#/ui/dialogos/mostrarDialogoDescricao';
import { estilosDeTexto } from '#/ui/fontes';
import { AppPalette } from '#/ui/paleta';
import type { MarcacoesDaViagemBloc } from './MarcacoesDaViagemBloc';

const PAGINAS = new Map([
  ['GOL', 'https://b2c.voegol.com.br/check-in/'],
  ['LATAM', 'https://www.latamairlines.com/br/pt/check-in'],
  ['AZUL', 'https://www.voeazul.com.br/br/pt/home/azulwebcheckin'],
]);

/** Where the flight's airline lets people check in by themselves. */
export const paginaDeCheckIn = ({ nomeCiaAerea }: ServicoAereo): string | undefined =>
  PAGINAS.get(nomeCiaAerea.toUpperCase());

interface CheckIn {
  readonly pedido: Pedido;
  readonly voo: ServicoAereo;
  readonly pagina: string;
}

/** Leads to the airline's page with what it asks for, and back in the app asks whether it is done. */
export async function fazerCheckIn(
  { pedido, voo, pagina }: CheckIn,
  { enviar }: Pick<MarcacoesDaViagemBloc, 'enviar'>,
): Promise<void> {
  const seguir = await mostrarDialogoDescricao({
    titulo: translate('checkin'),
    descricao: <DadosParaCheckIn pedido={pedido} />,
    sim: translate('continuar'),
    nao: translate('cancelar'),
  });
  if (!seguir) return;
  const volta = voltaAoApp();
  if (!(await links.abrir(pagina))) return;
  await volta;
  const fez = await mostrarDialogoDescricao({
    titulo: translate('confirmacao_realizou_check_in_titulo'),
    descricao: translate('confirmacao_realizou_check_in_descricao'),
  });
  if (!fez) return;
  enviar({ caso: 'MarcarVooEvent', pedido, idSegmento: voo.id, marcacoes: { fezCheckIn: true } });
}

const DadosParaCheckIn = ({ pedido }: { readonly pedido: Pedido }) => (
  <View style={estilos.dados}>
    <Text style={estilos.aviso}>{translate('aviso_redirecionamento')}</Text>
    <Dado icone="person-outline" rotulo="sobrenome" valor={pedido.passageiros[0]?.sobrenome} copiavel />
    <Dado
      icone="confirmation-number"
      rotulo="localizador"
      valor={reservaPrincipal(pedido)?.codigoDaReserva}
      copiavel
    />
  </View>
);

const voltaAoApp = (): Promise<void> =>
  new Promise((voltou) => {
    const parar = cicloDeVida.ouvir((emSegundoPlano) => {
      if (emSegundoPlano) return;
      parar();
      voltou();
    });
  });

const estilos = StyleSheet.create({
  dados: { gap: 16 },
  aviso: { ...estilosDeTexto.bodyLarge, lineHeight: 21, color: AppPalette.textoCinza },
});

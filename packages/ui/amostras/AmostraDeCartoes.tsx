/*
 * Lays out tab bars, cards, airline logos and initials with fixed sample content, so that their
 * looks can be compared in one place. The selected tab is the single piece of state: the tab bar
 * reports a choice, the state changes and the bar is drawn again with it. The other handlers do
 * nothing, so a swipe to delete or a tap on a close button leaves the page as it was.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { BarraDeAbas } from '#/ui/cartoes/BarraDeAbas';
import { BotaoFechar } from '#/ui/cartoes/BotaoFechar';
import { CardArredondado } from '#/ui/cartoes/CardArredondado';
import { Divisor } from '#/ui/cartoes/Divisor';
import { ExcluirAoDeslizar } from '#/ui/cartoes/ExcluirAoDeslizar';
import { IniciaisEmCirculo } from '#/ui/cartoes/IniciaisEmCirculo';
import { LogoCiaAerea } from '#/ui/cartoes/LogoCiaAerea';
import { AcaoDaBarra, AcaoVoltar } from '#/ui/componentes/AcaoDaBarra';
import { BarraDoApp, TituloDaBarra } from '#/ui/componentes/BarraDoApp';
import { formatarValorComMoeda } from '#/ui/formatadores';
import { TipoDeServicoTag } from '#/ui/icones/TipoDeServicoTag';
import { usePaleta } from '#/ui/paleta';

/**
 * The page keeps the selected tab as a number that starts at 0, not as one of these texts, so a
 * label can change without touching the state.
 */
const ABAS = ['Resumo', 'Planejamento', 'Despesas', 'Serviços', 'Políticas', 'Histórico'];

/**
 * Choosing a tab only moves the selection in the bar; the cards below don't depend on it.
 */
export function AmostraDeCartoes() {
  const [aba, definirAba] = useState(0);
  const { fundoClaro } = usePaleta();
  // Takes the background from the palette, so it has to be made inside the component, where the
  // hook can be called.
  const icone = (tipo: string) => (
    <TipoDeServicoTag tipoDeServico={tipo} tamanho={24} corDoFundo={fundoClaro} />
  );
  // The cards differ in which optional parts they fill: one has a status, one has texts long
  // enough to need more than a line on a phone, and one has a header and a footer of its own.
  return (
    <>
      <BarraDoApp>
        <AcaoVoltar aoTocar={() => undefined} />
        <TituloDaBarra texto="Visita à fábrica de Campos do Jordão" />
        <AcaoDaBarra nome="search" rotulo="Buscar" aoTocar={() => undefined} />
      </BarraDoApp>
      <BarraDeAbas abas={ABAS} selecionada={aba} aoSelecionar={definirAba} />
      <CardArredondado
        inicio={icone('Aereo')}
        titulo="São Paulo – Porto Alegre"
        subtitulo="21/05/2024 - 07:35"
        fim={<LogoCiaAerea cia="latam" altura={16} />}
        status="Emitido"
      />
      <CardArredondado
        inicio={icone('Hotel')}
        titulo="Hospedagem no Hotel Estância das Araucárias de Campos do Jordão"
        subtitulo="Avenida Doutor Januário Miráglia, 1582, Vila Abernéssia, Campos do Jordão, São Paulo, Brasil"
        fim={formatarValorComMoeda(12_480.9, 'BRL')}
      />
      <ExcluirAoDeslizar
        rotulo="Excluir"
        nome="Puxe para o lado"
        excluindo={false}
        aoExcluir={() => undefined}
      >
        <CardArredondado titulo="Puxe para o lado" />
      </ExcluirAoDeslizar>
      <CardArredondado
        cabecalho={<Text style={estilos.faixa}>Cabeçalho</Text>}
        titulo="Almoço com cliente"
        subtitulo="Alimentação"
        fim={<BotaoFechar aoTocar={() => undefined} />}
        rodape={<Text style={estilos.faixa}>Rodapé</Text>}
      />
      <Divisor />
      <View style={estilos.linha}>
        {['GOL', 'LATAM', 'AZUL'].map((cia) => (
          <View key={cia} style={estilos.linha}>
            <LogoCiaAerea cia={cia} altura={24} />
            <LogoCiaAerea cia={cia} altura={24} puro />
          </View>
        ))}
      </View>
      <View style={estilos.linha}>
        <IniciaisEmCirculo nome="PrimeiroNome" sobrenome="Sobrenome" />
      </View>
    </>
  );
}

/**
 * `faixa` colours the header and footer strips, which makes the edges of these two slots visible
 * inside the card.
 */
const estilos = StyleSheet.create({
  faixa: { padding: 12, backgroundColor: '#EDEEF0' },
  linha: { flexDirection: 'row', alignItems: 'center', gap: 8 },
});

/*
 * Opens a searchable list of currencies, each shown as code, name and picture. The code is the key
 * of a row, which is why the present choice is passed as a code and not as a whole `Moeda`.
 */
import { Image, StyleSheet } from 'react-native';
import { translate } from '#/core/i18n/traducoes';
import type { MoedaRepository } from '#/features/planos/dados/MoedaRepository';
import type { Moeda } from '#/models/planos';
import { escolherPesquisando } from '#/ui/dialogos/escolherPesquisando';
import { moedas as imagens } from '#/ui/moedas';

/** Lets people choose a currency. Gives nothing if they close the list. */
export const escolherMoeda = (moedas: MoedaRepository, atual?: string): Promise<Moeda | undefined> =>
  escolherPesquisando({
    titulo: translate('pedido_selecao_moeda'),
    dica: translate('pedido_nome_ou_codigo_moeda'),
    lugares: [(texto) => moedas.consultarMoedasFiltradas(texto)],
    chave: ({ codigo }) => codigo,
    textoDe: ({ codigo, nome }) => `${codigo} - ${nome}`,
    figura: ({ codigo }) => <Image aria-hidden source={imagemDaMoeda(codigo)} style={estilos.moeda} />,
    atual,
  });

/**
 * Pictures are looked up by the code in lower case, so 'BRL' becomes 'brl'. A code without a
 * picture of its own gets `outra`.
 */
const imagemDaMoeda = (codigo: string) => {
  const nome = codigo.toLowerCase();
  return nome in imagens ? imagens[nome as keyof typeof imagens] : imagens.outra;
};

const estilos = StyleSheet.create({ moeda: { width: 32, height: 32, borderRadius: 16 } });

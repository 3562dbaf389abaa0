/*
 * Turns a tracked trip into an expense. The route picks the plan first, because the stored map,
 * the suggested route and the expense all refer to it. It then stores the map image as the
 * receipt, works out the amount from the distance and the type, and passes everything to
 * registrarDespesa, whose result is the answer.
 */
import { guardarComprovante } from '../dados/comprovantes';
import { imagem } from '../dados/imagens';
import { tiposDeItem } from '../dados/tiposDeItem';
import type { Recurso } from '../nucleo/rotas';
import { planoMaisNovo, registrarDespesa, valorCompleto } from './despesas';

export const quilometragem: Recurso = ({ rotas, dados }) => {
  rotas.post('/api/core.1/tracking/NovaDespesaPorTracking', 'Despesa', (r) => {
    const plano = planoMaisNovo(dados, r);
    const corpo = r.corpo({
      idDespesaOffline: 'i',
      distanciaEmKm: 'd',
      coordenadas: [{ latitude: 't', longitude: 't' }],
      dataInicio: 'dt',
      'dataFim?': 'dt',
      enderecoInicial: 't',
      'enderecoFinal?': 't',
      'tipoDeDespesa?': 'TipoDeItemDePlano',
    });
    const { distanciaEmKm, coordenadas, dataInicio, dataFim } = corpo;
    // A trip sent without a type counts as mileage.
    const tipo = corpo.tipoDeDespesa ?? dados.ler(tiposDeItem).quilometragem;
    // Coordinates arrive as text. If the list of points is empty, both numbers become 0.
    const lugar = (ponto: (typeof coordenadas)[number] | undefined, endereco: string | undefined) => ({
      endereco,
      latitude: Number(ponto?.latitude ?? 0),
      longitude: Number(ponto?.longitude ?? 0),
    });
    const mapaEstatico = guardarComprovante(dados, {
      nome: 'rota.png',
      contentType: 'image/png',
      bytes: imagem('rota'),
      idPlano: plano.id,
    });
    // The base value is the distance in km, not money; the total is worked out from it and the
    // type.
    const valor = valorCompleto({ valorBase: distanciaEmKm }, 1, tipo);
    // The trip runs from the first point to the last, which are the same if there is only one. The
    // suggested duration takes 75 seconds per km, so 12.35 km give 926.25, rounded to 926.
    return registrarDespesa(dados, plano, valor, {
      tipo,
      unidade: 'km',
      data: dataInicio,
      dataFim,
      idOffline: String(corpo.idDespesaOffline),
      formaPagto: 'CartaoPessoal',
      reembolsavel: true,
      comprovante: mapaEstatico,
      origem: lugar(coordenadas[0], corpo.enderecoInicial),
      destino: lugar(coordenadas.at(-1), corpo.enderecoFinal),
      rotaSugeridaParaReferencia: {
        id: dados.novoId(),
        idPlano: plano.id,
        mapaEstatico,
        distanciaKmSugerida: distanciaEmKm,
        duracaoSegundosSugerido: Math.round(distanciaEmKm * 75),
      },
    });
  });
};

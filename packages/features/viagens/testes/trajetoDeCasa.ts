import { CalculoDeTrajeto } from '#/models/assistencia';

/** A way from home to a flight, for which people have to leave at this time, such as "07:30". */
export function trajetoDeCasa(saida: string): CalculoDeTrajeto {
  const medida = { text: '40 min', value: 2400 };
  const lugar = {
    enderecoCompleto: 'Rua das Acácias, 210',
    coordenadas: { latitude: -23.5, longitude: -46.6 },
    place_id: 'casa',
  };
  const horario = { horario: { text: saida, value: 0 } };
  return CalculoDeTrajeto.fromJson({
    IDPedido: 501,
    IDSegmento: 5010,
    distancia: medida,
    duracao: medida,
    duracaoComTrafego: medida,
    origem: lugar,
    destino: lugar,
    horaDeChegada: horario,
    horaDeSaida: horario,
  });
}

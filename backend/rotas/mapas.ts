/*
 * Answers directions and address completion from the addresses and airports in the data.
 * Directions turn both ends into coordinates, measure the distance between them and derive the
 * duration from it. Places that aren't found are reported in the `status` of the body.
 */
import { aeroportos } from '../dados/aeroportos';
import { distancia, duracao, quilometros } from '../dados/caminhos';
import { enderecos } from '../dados/enderecos';
import { contem } from '../nucleo/contem';
import type { Recurso } from '../nucleo/rotas';

const medida = { text: 't', value: 'i' } as const;
const ponto = { lat: 'd', lng: 'd' } as const;
const TRECHO = { distance: medida, duration: medida, start_location: ponto, end_location: ponto } as const;

/**
 * Matches the whole text, as in "-23.5, -46.6"; the spaces after the comma are optional.
 */
const COORDENADAS = /^(-?[\d.]+), *(-?[\d.]+)$/;

/** Replaces the maps platform. That is an outside service, so there is no session. Any key is accepted, or none. */
export const mapas: Recurso = ({ abertas, dados }) => {
  /** Finds a known address by a part of it, or by coordinates. */
  function localizar(texto = '') {
    const [, lat, lng] = COORDENADAS.exec(texto) ?? [];
    // These are still strings, so a coordinate of "0" counts as present.
    if (lat && lng) return { latitude: Number(lat), longitude: Number(lng) };
    if (!texto) return undefined;
    // Addresses win over airports, and within each list the first match is taken.
    const endereco = dados
      .ler(enderecos)
      .find(({ EnderecoCompletoFormatado }) => contem(EnderecoCompletoFormatado, texto));
    if (endereco) return { latitude: endereco.Latitude ?? 0, longitude: endereco.Longitude ?? 0 };
    return dados.ler(aeroportos).find(({ enderecoCompleto }) => contem(enderecoCompleto, texto));
  }

  abertas.get('/maps/api/directions/json', { status: 't', routes: [{ legs: [TRECHO] }] }, (r) => {
    const [origem, destino] = [localizar(r.query('origin')), localizar(r.query('destination'))];
    if (!origem || !destino) return { status: 'NOT_FOUND', routes: [] };
    const km = quilometros(origem, destino);
    // The duration grows by 1.6 for each kilometre: 10 km gives 16. It is rounded because `value`
    // is an integer in the notation.
    const trecho = {
      distance: distancia(km),
      duration: duracao(Math.round(km * 1.6)),
      start_location: { lat: origem.latitude, lng: origem.longitude },
      end_location: { lat: destino.latitude, lng: destino.longitude },
    };
    return { status: 'OK', routes: [{ legs: [trecho] }] };
  });

  abertas.get(
    '/maps/api/place/autocomplete/json',
    { status: 't', predictions: [{ description: 't' }] },
    (r) => {
      // Matches by the same text as `localizar`, so a description chosen here can be sent back as
      // an origin or destination.
      const achados = dados
        .ler(enderecos)
        .filter(({ EnderecoCompletoFormatado }) => contem(EnderecoCompletoFormatado, r.query('input')));
      return {
        status: achados.length > 0 ? 'OK' : 'ZERO_RESULTS',
        predictions: achados.map((endereco) => ({ description: endereco.EnderecoCompletoFormatado })),
      };
    },
  );
};

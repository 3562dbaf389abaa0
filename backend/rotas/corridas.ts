/*
 * Lists the user's own taxi rides and estimates the price of a new one. An estimate turns two
 * coordinates into a distance, applies one base fare to it, and scales that fare for each entry of
 * a fixed table of cars. Nothing is stored.
 */
import { quilometros } from '../dados/caminhos';
import { corridas as todas } from '../dados/corridas';
import type { Recurso } from '../nucleo/rotas';

/**
 * `preco` is a factor on the base fare, not an amount. `as const` keeps the providers as literal
 * types, so that they can index `links` below.
 */
const CARROS = [
  { provedor: 'uber', categoria: 'UBERX', preco: 1, tempo: 4 },
  { provedor: 'uber', categoria: 'UBERCOMFORT', preco: 1.35, tempo: 6 },
  { provedor: '99', categoria: '99POP', preco: 0.94, tempo: 5 },
  { provedor: '99', categoria: '99TAXI', preco: 1.5, tempo: 3 },
] as const;
/** The longest ride that drivers accept, in kilometres. */
const MAIS_LONGE = 150;

const centavos = (valor: number) => Math.round(valor * 100) / 100;

export const corridas: Recurso = ({ rotas, dados }) => {
  rotas.get('/api/core.1/taxi/corridas', ['CorridaDeTaxi'], (r) => {
    const ids = r.ids('identificadores');
    const suas = dados.ler(todas).filter(({ idUsuario }) => idUsuario === r.usuario.id);
    return r.pagina(suas.filter(({ id }) => !ids || ids.has(id)));
  });

  rotas.get('/api2/go/v1/estimativas', { estimativas: ['EstimativaDeCorrida'], 'erros?': ['t'] }, (r) => {
    // A missing coordinate becomes NaN, which the check on `km` below looks for.
    const grau = (chave: string) => Number.parseFloat(r.query(chave) ?? '');
    const km = quilometros(
      { latitude: grau('latitudeOrigem'), longitude: grau('longitudeOrigem') },
      { latitude: grau('latitudeDestino'), longitude: grau('longitudeDestino') },
    );
    const destino = r.query('enderecoDestino');
    // The real back-end also refuses with status 200 here.
    if (Number.isNaN(km) || !r.query('enderecoOrigem') || !destino) {
      return { estimativas: [], erros: ['Informe a origem e o destino da corrida.'] };
    }
    // Too long a ride isn't an error: the list is empty and `erros` is left out.
    if (km > MAIS_LONGE) return { estimativas: [] };
    const links = {
      uber: `uber://?action=setPickup&dropoff[formatted_address]=${destino}`,
      '99': `taxis99://call?dropoff_title=${destino}`,
    };
    return {
      estimativas: CARROS.map(({ provedor, categoria, preco, tempo }) => {
        // For 10 km the base is 5.5 + 23.7 = 29.2. UBERCOMFORT multiplies it by 1.35, which gives
        // 39.42, and `maior` is 20% more, rounded to 47.3.
        const menor = centavos((5.5 + km * 2.37) * preco);
        return {
          id: categoria,
          provedor,
          categoria,
          preco: { menor, maior: centavos(menor * 1.2), moeda: 'BRL' },
          tempo,
          deep_link: links[provedor],
        };
      }),
    };
  });
};

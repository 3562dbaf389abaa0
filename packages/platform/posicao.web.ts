import { GeneralException } from '#/base/falhas';
import { distanciaEmMetros } from './distanciaEmMetros';
import type { Posicao, Posicionamento } from './posicao.tipos';

/** Milliseconds to wait for a position. Phones give up by themselves after about as long. */
const ESPERA = 30_000;

const percursos = new Set<number>();

export const posicao: Posicionamento = {
  async ligar() {},

  atual: () =>
    new Promise((pronto, falhar) => {
      navigator.geolocation.getCurrentPosition(
        (leitura) => pronto(lerPosicao(leitura)),
        (erro) => falhar(lerErro(erro)),
        {
          enableHighAccuracy: true,
          timeout: ESPERA,
          // During a trip take the browser's latest position: it measures no new one until the device moves.
          maximumAge: percursos.size > 0 ? Infinity : 0,
        },
      );
    }),

  ouvir(ouvinte, { aoFalhar }) {
    let anterior: GeolocationPosition | undefined;
    const percurso = navigator.geolocation.watchPosition(
      (leitura) => {
        ouvinte(lerPosicao(leitura, anterior));
        anterior = leitura;
      },
      (erro) => erro.code === erro.PERMISSION_DENIED && aoFalhar(lerErro(erro)),
      { enableHighAccuracy: true },
    );
    percursos.add(percurso);
    return () => {
      navigator.geolocation.clearWatch(percurso);
      percursos.delete(percurso);
    };
  },

  enderecoPorCoordenadas: async ({ latitude, longitude }) =>
    `${latitude.toFixed(5)}, ${longitude.toFixed(5)}`,
};

const lerPosicao = (leitura: GeolocationPosition, anterior?: GeolocationPosition): Posicao => ({
  latitude: leitura.coords.latitude,
  longitude: leitura.coords.longitude,
  precisao: leitura.coords.accuracy,
  velocidade: leitura.coords.speed ?? velocidadeDesde(anterior, leitura),
});

/** The speed since the previous position. Many browsers don't measure it, but trips need it. */
function velocidadeDesde(anterior: GeolocationPosition | undefined, leitura: GeolocationPosition): number {
  const segundos = anterior ? (leitura.timestamp - anterior.timestamp) / 1000 : 0;
  return anterior && segundos > 0 ? distanciaEmMetros(anterior.coords, leitura.coords) / segundos : 0;
}

const lerErro = (erro: GeolocationPositionError) => new GeneralException(erro.message, { cause: erro });

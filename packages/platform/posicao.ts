import {
  Accuracy,
  ActivityType,
  enableNetworkProviderAsync,
  getCurrentPositionAsync,
  type LocationObject,
  reverseGeocodeAsync,
  startLocationUpdatesAsync,
  stopLocationUpdatesAsync,
} from 'expo-location';
import { defineTask } from 'expo-task-manager';
import { Platform } from 'react-native';
import { comoExcecao } from '#/base/falhas';
import { naBorda } from './borda';
import { enderecoDoLugar } from './enderecoDoLugar';
import type { Posicao, Posicionamento } from './posicao.tipos';
import { appNaFrente } from './voltaAoApp';

const PERCURSO = 'percurso';
/** The code of iOS for "no position yet". It goes on searching, so this is no failure. */
const SEM_SINAL = 0;

interface Ouvinte {
  readonly aoMudar: (posicao: Posicao) => void;
  readonly aoFalhar: (erro: unknown) => void;
}
const ouvintes = new Set<Ouvinte>();

// Define the task when the app starts: systems deliver background positions only to tasks that they know by then.
defineTask<{ readonly locations?: readonly LocationObject[] }>(PERCURSO, async ({ data, error }) => {
  // Nobody listens: the app was ended during a trip, or ending the trip has failed.
  if (ouvintes.size === 0) return stopLocationUpdatesAsync(PERCURSO);
  for (const { aoMudar, aoFalhar } of [...ouvintes]) {
    if (!error) data.locations?.map(lerPosicao).forEach(aoMudar);
    else if (error.code !== SEM_SINAL) aoFalhar(error.message);
  }
});

// If Android has ended the app during a trip, it begins to record again once the app is in front. Don't wait for a
// position to stop that: there may be none, and the notification would stay.
void appNaFrente().then(pararPercurso);

export const posicao: Posicionamento = {
  ligar: () =>
    naBorda(async () => {
      if (Platform.OS === 'android') await enableNetworkProviderAsync();
      await appNaFrente();
    }),

  atual: () => naBorda(async () => lerPosicao(await getCurrentPositionAsync({ accuracy: Accuracy.Highest }))),

  ouvir(aoMudar, { aviso, aoFalhar }) {
    const ouvinte: Ouvinte = { aoMudar, aoFalhar: (erro) => aoFalhar(comoExcecao(erro)) };
    ouvintes.add(ouvinte);
    startLocationUpdatesAsync(PERCURSO, {
      accuracy: Accuracy.High,
      distanceInterval: 0,
      activityType: ActivityType.Other,
      pausesUpdatesAutomatically: false,
      showsBackgroundLocationIndicator: false,
      foregroundService: {
        notificationTitle: aviso.titulo,
        notificationBody: aviso.texto,
        // People swipe the app out of the list of recent ones, and drive on. Otherwise the recording would end then,
        // but not begin again when they are back.
        killServiceOnDestroy: false,
      },
    }).catch(ouvinte.aoFalhar);
    return () => {
      ouvintes.delete(ouvinte);
      pararPercurso();
    };
  },

  enderecoPorCoordenadas: ({ latitude, longitude }) =>
    naBorda(async () => {
      const [lugar] = await reverseGeocodeAsync({ latitude, longitude });
      return lugar ? enderecoDoLugar(lugar) : '';
    }),
};

/** Ends the system's recording if nobody listens any more. */
function pararPercurso(): void {
  // It fails if there is none.
  if (ouvintes.size === 0) stopLocationUpdatesAsync(PERCURSO).catch(() => undefined);
}

const lerPosicao = ({ coords }: LocationObject): Posicao => ({
  latitude: coords.latitude,
  longitude: coords.longitude,
  precisao: coords.accuracy ?? 0,
  // iOS gives -1 for an unknown speed.
  velocidade: Math.max(0, coords.speed ?? 0),
});

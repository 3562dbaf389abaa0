import type { PermissionResponse } from 'expo';
import { Camera } from 'expo-camera';
import {
  getForegroundPermissionsAsync,
  hasServicesEnabledAsync,
  type LocationPermissionResponse,
  requestForegroundPermissionsAsync,
} from 'expo-location';
import { getPermissionsAsync, requestPermissionsAsync } from 'expo-notifications';
import { Linking, Platform } from 'react-native';
import { canScheduleExactAlarms, openSettings } from 'react-native-permissions';
import { naBorda } from './borda';
import type { PermissaoService, PermissaoTipo } from './permissoes.tipos';
import { appNaFrente, voltaAoApp } from './voltaAoApp';

interface Regra {
  readonly concedida: () => Promise<boolean>;
  readonly solicitar: () => Promise<boolean>;
  readonly podeSerConcedida?: () => Promise<boolean>;
  readonly querExplicacao?: () => Promise<boolean>;
}

const ios = Platform.OS === 'ios';
/** Android 13 and later want a permission for notifications and for exact alarms. */
const android13 = Platform.OS === 'android' && Platform.Version >= 33;

/** For what the system never asks about, or asks by itself on first use. */
const semPergunta: Regra = { concedida: async () => true, solicitar: async () => true };

const REGRAS: Record<PermissaoTipo, Regra> = {
  camera: ios
    ? semPergunta
    : {
        concedida: () => sim(Camera.getCameraPermissionsAsync()),
        solicitar: () => sim(Camera.requestCameraPermissionsAsync()),
      },
  localizacao: localizacaoQue(({ granted }) => granted),
  localizacaoPrecisa: localizacaoQue(
    ({ granted, android, ios }) => granted && android?.accuracy !== 'coarse' && ios?.accuracy !== 'reduced',
  ),
  fotos: semPergunta,
  notificacao: {
    concedida: () => sim(getPermissionsAsync()),
    solicitar: () => sim(requestPermissionsAsync()),
    podeSerConcedida: async () => android13 || (ios && (await perguntaDeNotificacoes())),
    querExplicacao: async () => android13 && (await perguntaDeNotificacoes()),
  },
  agendarLembrete: ios
    ? semPergunta
    : {
        concedida: () => canScheduleExactAlarms(),
        solicitar: solicitarAlarmes,
        podeSerConcedida: async () => android13,
        querExplicacao: async () => android13,
      },
};

export const permissoes: PermissaoService = {
  concedida: (permissao) => naBorda(REGRAS[permissao].concedida),
  solicitarPermissao: (permissao) => naBorda(REGRAS[permissao].solicitar),
  podeSerConcedida: (permissao) => naBorda(REGRAS[permissao].podeSerConcedida ?? (async () => true)),
  querExplicacao: (permissao) => naBorda(REGRAS[permissao].querExplicacao ?? (async () => false)),
  abrirAjustesDoApp: () => naBorda(() => irEVoltar(() => Linking.openSettings())),
};

const sim = async (resposta: Promise<PermissionResponse>): Promise<boolean> => (await resposta).granted;

/** Whether the system would still ask for the permission to notify. */
const perguntaDeNotificacoes = async (): Promise<boolean> => (await getPermissionsAsync()).canAskAgain;

/** The permission for a position, as long as `basta` accepts what people have allowed. */
function localizacaoQue(basta: (resposta: LocationPermissionResponse) => boolean): Regra {
  return {
    concedida: async () => basta(await getForegroundPermissionsAsync()) && localizacaoLigada(),
    solicitar: async () => basta(await requestForegroundPermissionsAsync()) && localizacaoLigada(),
  };
}

/**
 * Whether the location service is turned on. Only iOS needs to know: Android asks people to turn it on
 * when a position is wanted.
 */
const localizacaoLigada = async (): Promise<boolean> => !ios || hasServicesEnabledAsync();

/**
 * Android has no dialog for exact alarms, only a page in its settings. The answer is known once the user comes back.
 */
async function solicitarAlarmes(): Promise<boolean> {
  if (await canScheduleExactAlarms()) return true;
  // The dialog of the previous permission may still cover the app.
  await appNaFrente();
  await irEVoltar(() => openSettings('alarms'));
  return canScheduleExactAlarms();
}

/** Opens something of the system's, and waits until people are back. */
async function irEVoltar(abrir: () => Promise<void>): Promise<void> {
  const volta = voltaAoApp();
  await abrir();
  await volta;
}

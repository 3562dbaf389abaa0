import { applicationId, nativeApplicationVersion, nativeBuildVersion } from 'expo-application';
import { osName, osVersion, platformApiLevel } from 'expo-device';
import { getLocales } from 'expo-localization';
import type { InfoDoApp } from './infoDoApp.tipos';

const sistema = `${osName} ${osVersion}`;

export const infoDoApp: InfoDoApp = {
  pacote: applicationId ?? '',
  versao: nativeApplicationVersion ?? '',
  build: nativeBuildVersion ?? '',
  sistema: osName ?? '',
  versaoDoSistema: platformApiLevel ? `${sistema} (SDK ${platformApiLevel})` : sistema,
  sdkAndroid: platformApiLevel ?? undefined,
  get idioma() {
    const [{ languageCode, languageRegionCode }] = getLocales();
    return [languageCode, languageRegionCode].filter(Boolean).join('_');
  },
};

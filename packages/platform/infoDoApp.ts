/*
 * Collects what Expo's modules know about the installed app and its phone. The values are read
 * once when the module loads, except the language, and missing app values become empty text.
 */
import { applicationId, nativeApplicationVersion, nativeBuildVersion } from 'expo-application';
import { osName, osVersion, platformApiLevel } from 'expo-device';
import { getLocales } from 'expo-localization';
import { Platform } from 'react-native';
import type { InformacoesDoApp } from './infoDoApp.tipos';

export const infoDoApp: InformacoesDoApp = {
  pacote: applicationId ?? '',
  versao: nativeApplicationVersion ?? '',
  numeroDaBuild: nativeBuildVersion ?? '',
  sistema: Platform.OS === 'ios' ? 'ios' : 'android',
  // Not the system's own name: on Android that may be the name of its build.
  versaoDoSistema: platformApiLevel
    ? `Android ${osVersion} (SDK ${platformApiLevel})`
    : `${osName} ${osVersion}`,
  // Read at each access, so a changed device language shows up. Without a country, "pt" stays "pt"
  // and gets no trailing "_".
  get idioma() {
    const [{ languageCode, languageRegionCode }] = getLocales();
    return [languageCode, languageRegionCode].filter(Boolean).join('_');
  },
};

import NetInfo, { NetInfoStateType } from '@react-native-community/netinfo';
import { Platform } from 'react-native';
import { naBorda } from './borda';
import type { Rede, TipoDeRede } from './rede.tipos';

// By default the library keeps asking a server of its own choice whether it can be reached.
NetInfo.configure({ reachabilityShouldRun: () => false });

const TIPOS: Record<NetInfoStateType, TipoDeRede> = {
  [NetInfoStateType.cellular]: 'movel',
  [NetInfoStateType.wifi]: 'wifi',
  [NetInfoStateType.ethernet]: 'ethernet',
  [NetInfoStateType.bluetooth]: 'bluetooth',
  [NetInfoStateType.vpn]: 'vpn',
  [NetInfoStateType.wimax]: 'outra',
  [NetInfoStateType.other]: 'outra',
  // For a moment at the start, which is no reason to say that there is no network.
  [NetInfoStateType.unknown]: 'wifi',
  [NetInfoStateType.none]: 'nenhuma',
};

export const rede: Rede = {
  // Newer connections forbid it. Android leaves it out there by itself, iPhones send it, and may be refused.
  cabecalhos: Platform.OS === 'android' ? { 'keep-alive': 'max:10000;timeout:10' } : {},
  entregaMetades: Platform.OS === 'android',

  tipo: () => naBorda(async () => TIPOS[(await NetInfo.fetch()).type]),

  ouvir(ouvinte) {
    let atual: TipoDeRede | undefined;
    return NetInfo.addEventListener(({ type }) => {
      const anterior = atual;
      atual = TIPOS[type];
      // The first call tells what there is already, and some only tell of a stronger signal.
      if (anterior && anterior !== atual) ouvinte(atual);
    });
  },
};

import NetInfo, { NetInfoStateType } from '@react-native-community/netinfo';
import { Platform } from 'react-native';
import { naBorda } from './borda';
import type { Rede, TipoDeRede } from './rede.tipos';

// Turn off the library's own requests: by default it keeps asking a server of its choice whether it can be reached.
NetInfo.configure({ reachabilityShouldRun: () => false });

const TIPOS: Record<NetInfoStateType, TipoDeRede> = {
  [NetInfoStateType.cellular]: 'movel',
  [NetInfoStateType.wifi]: 'wifi',
  [NetInfoStateType.ethernet]: 'ethernet',
  [NetInfoStateType.bluetooth]: 'bluetooth',
  [NetInfoStateType.vpn]: 'vpn',
  [NetInfoStateType.wimax]: 'outra',
  [NetInfoStateType.other]: 'outra',
  // At the start the kind is unknown for a moment. That must not count as offline.
  [NetInfoStateType.unknown]: 'wifi',
  [NetInfoStateType.none]: 'nenhuma',
};

export const rede: Rede = {
  // HTTP/2 forbids this header. Android removes it there by itself; iPhones would send it, and
  // the request may be refused.
  cabecalhos: Platform.OS === 'android' ? { 'keep-alive': 'max:10000;timeout:10' } : {},
  entregaMetades: Platform.OS === 'android',

  tipo: () => naBorda(async () => TIPOS[(await NetInfo.fetch()).type]),

  ouvir(ouvinte) {
    let atual: TipoDeRede | undefined;
    return NetInfo.addEventListener(({ type }) => {
      const anterior = atual;
      atual = TIPOS[type];
      // The first call tells the present kind, and some calls only a change of the signal's strength.
      if (anterior && anterior !== atual) ouvinte(atual);
    });
  },
};

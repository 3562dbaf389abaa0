const GOOGLE_MAPS_PLATFORM = 'https://maps.googleapis.com';
const NESTA_MAQUINA = /^https?:\/\/localhost(?=:|$)/;

/**
 * Where the maps services are. The local back-end answers for them too, under the other name of its machine:
 * for the app that is another host, which must not see the session's token.
 */
export function enderecoDosMapas(enderecoDoBackend: string): string {
  const dado = process.env['EXPO_PUBLIC_MAPS'];
  if (dado) return dado.replace(/\/+$/, '');
  return NESTA_MAQUINA.test(enderecoDoBackend)
    ? enderecoDoBackend.replace('localhost', '127.0.0.1')
    : GOOGLE_MAPS_PLATFORM;
}

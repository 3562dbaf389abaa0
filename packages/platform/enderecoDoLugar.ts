import type { LocationGeocodedAddress } from 'expo-location';

export type Lugar = Pick<
  LocationGeocodedAddress,
  'street' | 'streetNumber' | 'name' | 'city' | 'subregion' | 'region'
>;

/** Gives an address such as "Rua Augusta, 1508,  São Paulo - SP". */
export function enderecoDoLugar({ street, streetNumber, name, city, subregion, region }: Lugar): string {
  // `name` is the number of the house on Android, and street and number on iOS.
  const rua = [street, streetNumber === name ? null : streetNumber].filter(Boolean).join(', ');
  return removerTrechoRepetido(`${rua}, ${name ?? ''},  ${subregion ?? city ?? ''} - ${region ?? ''}`);
}

/** Removes a repetition: "Rua A, 10, Rua A, 10, …" becomes "Rua A, 10, …". */
function removerTrechoRepetido(endereco: string): string {
  const partes = endereco.split(',');
  if (partes.length <= 3) return endereco;
  const inicio = `${partes[0]},${partes[1]},`;
  const repetido = `${partes[2]},${partes[3]},`;
  if (inicio.trim() !== repetido.trim()) return endereco;
  return inicio + endereco.slice(inicio.length).replaceAll(repetido, '');
}

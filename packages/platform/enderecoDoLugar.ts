import type { LocationGeocodedAddress } from 'expo-location';

export type Lugar = Pick<
  LocationGeocodedAddress,
  'street' | 'streetNumber' | 'name' | 'city' | 'subregion' | 'region'
>;

/** "Rua Augusta, 1508,  São Paulo - SP" */
export function enderecoDoLugar({ street, streetNumber, name, city, subregion, region }: Lugar): string {
  // Android names a house by its number alone, iOS by street and number.
  const rua = [street, streetNumber === name ? null : streetNumber].filter(Boolean).join(', ');
  return removerTrechoRepetido(`${rua}, ${name ?? ''},  ${subregion ?? city ?? ''} - ${region ?? ''}`);
}

/** "Rua A, 10, Rua A, 10, …" says street and number once. */
function removerTrechoRepetido(endereco: string): string {
  const partes = endereco.split(',');
  if (partes.length <= 3) return endereco;
  const inicio = `${partes[0]},${partes[1]},`;
  const repetido = `${partes[2]},${partes[3]},`;
  if (inicio.trim() !== repetido.trim()) return endereco;
  return inicio + endereco.slice(inicio.length).replaceAll(repetido, '');
}

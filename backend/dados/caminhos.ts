interface Ponto {
  readonly latitude: number;
  readonly longitude: number;
}

/** The distance by road: about a third longer than by air. */
export function quilometros(a: Ponto, b: Ponto): number {
  const leste = (b.longitude - a.longitude) * Math.cos((a.latitude * Math.PI) / 180);
  return Math.hypot(b.latitude - a.latitude, leste) * 111 * 1.35;
}

export const distancia = (km: number) => ({
  text: `${km.toFixed(1).replace('.', ',')} km`,
  value: Math.round(km * 1000),
});

export const duracao = (minutos: number) => ({ text: `${minutos} min`, value: minutos * 60 });

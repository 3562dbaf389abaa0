/*
 * Maps a numeric weather code to a picture and a translation key. The lookup falls back to one
 * shared entry, so callers get something to show for any number. Both columns are checked at
 * compile time against the known pictures and texts.
 */
import type { ChaveDeTraducao } from '#/core/i18n/traducoes';
import type { imagensDoTempo } from '#/ui/imagensDoTempo';

/**
 * Holds keys, not the picture or the text itself: whoever displays it has to look up both.
 */
interface Tempo {
  readonly imagem: keyof typeof imagensDoTempo;
  readonly descricao: ChaveDeTraducao;
}

/**
 * Stands in for codes that the table lacks. Its text says that the weather couldn't be retrieved.
 */
const DESCONHECIDO: Tempo = { imagem: '0_unknown', descricao: 'erro_ao_recuperar_clima' };

/** The weather service's codes, with their pictures and names. */
const tabelaDeCodigosDoTempo: Readonly<Record<number, Tempo>> = {
  1000: { imagem: '1000_clear', descricao: 'limpo' },
  1001: { imagem: '1001_cloudy', descricao: 'nublado' },
  1100: { imagem: '1100_mostly_clear', descricao: 'principalmente_limpo' },
  1101: { imagem: '1101_partly_cloudy', descricao: 'parcialmente_nublado' },
  1102: { imagem: '1102_mostly_cloudy', descricao: 'principalmente_nublado' },
  2000: { imagem: '2000_fog', descricao: 'nevoeiro' },
  2100: { imagem: '2100_fog_light', descricao: 'nevoeiro_leve' },
  4000: { imagem: '4000_drizzle', descricao: 'chuvisco' },
  4001: { imagem: '4001_rain', descricao: 'chuva' },
  4200: { imagem: '4200_rain_light', descricao: 'chuva_leve' },
  4201: { imagem: '4201_rain_heavy', descricao: 'chuva_intensa' },
  5000: { imagem: '5000_snow', descricao: 'neve' },
  // Flurries, light and heavy snow.
  5001: { imagem: '5000_snow', descricao: 'neve' },
  5100: { imagem: '5000_snow', descricao: 'neve' },
  5101: { imagem: '5000_snow', descricao: 'neve' },
  6000: { imagem: '6000_freezing_rain_drizzle', descricao: 'chuvisco_de_chuva_congelada' },
  6001: { imagem: '6001_freezing_rain', descricao: 'chuva_congelada' },
  6200: { imagem: '6200_freezing_rain_light', descricao: 'chuva_congelada_leve' },
  6201: { imagem: '6201_freezing_rain_heavy', descricao: 'chuva_congelada_intensa' },
  7000: { imagem: '7000_ice_pellets', descricao: 'granizo' },
  7101: { imagem: '7101_ice_pellets_heavy', descricao: 'granizo_intenso' },
  7102: { imagem: '7102_ice_pellets_light', descricao: 'granizo_leve' },
  8000: { imagem: '8000_tstorm', descricao: 'tempestade' },
};

/**
 * The fraction is dropped before the lookup, since the keys are whole numbers: 1101.0 and 1101.7
 * both find 1101. A code such as 1103, or NaN, gives `DESCONHECIDO`.
 */
export const descricaoDoTempo = (codigo: number): Tempo =>
  tabelaDeCodigosDoTempo[Math.trunc(codigo)] ?? DESCONHECIDO;

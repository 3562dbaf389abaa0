import { useSyncExternalStore } from 'react';
import { Emissor } from '#/base/Emissor';
import { iguais } from '#/base/igualdade';

/** The colours that differ between licensees. `AppPalette` and the theme are made from them. */
interface PaletaDeCores {
  readonly primaria: string;
  readonly primariaClara: string;
  readonly secundaria: string;
  readonly secundariaClara: string;
  readonly destaque: string;
  readonly primariaEscura: string;
  readonly primariaSuave: string;
}

export const paletaTeal: PaletaDeCores = {
  primaria: '#4F8898',
  primariaClara: '#77CEE6',
  secundaria: '#3C663A',
  secundariaClara: '#8FF28A',
  destaque: '#4F8898',
  primariaEscura: '#3B7484',
  primariaSuave: '#639CAC',
};

export const paletaVerde: PaletaDeCores = {
  primaria: '#3C663A',
  primariaClara: '#8FF28A',
  secundaria: '#4F8898',
  secundariaClara: '#77CEE6',
  destaque: '#3C663A',
  primariaEscura: '#285226',
  primariaSuave: '#507A4E',
};

/** The palette of a licensee: its own main colour, and the other colours of the teal palette. */
export const paletaDoLicenciado = (cor: string): PaletaDeCores => ({
  ...paletaTeal,
  primaria: cor,
  destaque: cor,
});

/**
 * Turns a colour's number from the back-end into a text. Its parts are alpha, red, green and blue. Numbers without
 * alpha are taken as opaque: nobody wants an invisible app.
 */
export function corDeArgb(argb: number): string {
  const [, alfa = '', rgb = ''] = /^(..)(.+)$/.exec((argb >>> 0).toString(16).padStart(8, '0')) ?? [];
  return `#${rgb}${alfa === '00' || alfa === 'ff' ? '' : alfa}`.toUpperCase();
}

const canaisDe = (cor: string): number[] =>
  [1, 3, 5].map((inicio) => Number.parseInt(cor.slice(inicio, inicio + 2), 16));

/** The brightness of an opaque colour to the eye, from 0 to 1. */
function brilho(cor: string): number {
  const [r = 0, g = 0, b = 0] = canaisDe(cor).map((canal) =>
    canal <= 10 ? canal / 3295 : ((canal / 255 + 0.055) / 1.055) ** 2.4,
  );
  return 0.2126 * r + 0.7152 * g + 0.0722 * b;
}

/**
 * Small letters need a contrast of 4.5 : 1. Grounds up to the first brightness have it with white letters; letters up
 * to the second one have it on `fundo`.
 */
const BRILHO_SOB_BRANCO = 0.183;
const BRILHO_SOBRE_FUNDO = 0.152;
/** The greatest brightness of letters on a card in pale red. */
const BRILHO_SOBRE_PALIDO = 0.13;

/** The colour for letters on an opaque ground: white if it is easy to read there, otherwise black. */
export const corDoTextoSobre = (fundo: string): string =>
  brilho(fundo) > BRILHO_SOB_BRANCO ? '#000000' : '#FFFFFF';

/** Darkens a colour just enough to be read on the app's light grounds, and for white letters to be read on it. */
export function corDeLetras(cor: string, maiorBrilho = BRILHO_SOBRE_FUNDO): string {
  const opaca = cor.slice(0, 7);
  if (brilho(opaca) <= maiorBrilho) return opaca;
  const escura = canaisDe(opaca).map((canal) =>
    Math.floor(canal * 0.96)
      .toString(16)
      .padStart(2, '0'),
  );
  return corDeLetras(`#${escura.join('')}`.toUpperCase(), maiorBrilho);
}

export const criarAppPalette = (paleta: PaletaDeCores) => ({
  /**
   * `primaria`, `secundaria`, `destaque` and `erro` can be read on light grounds, and white
   * letters can be read on them.
   */
  primaria: corDeLetras(paleta.primaria),
  sobrePrimaria: '#FFFFFF',
  secundaria: corDeLetras(paleta.secundaria),
  sobreSecundaria: '#FFFFFF',
  fundo: '#EFEFEF',
  destaque: corDeLetras(paleta.destaque),
  sobreDestaque: '#FFFFFF',
  /** For hints and disabled elements. */
  cinza: '#939393',
  branco70: '#FFFFFFB3',
  textoCinza: '#666666',
  branco: '#FFFFFF',
  /** Also on a card in pale red, and on a ground with a little of the main colour. */
  erro: corDeLetras('#E04848', BRILHO_SOBRE_PALIDO),
  /** For grey letters on a card in pale red. */
  cinzaSobrePalido: corDeLetras('#666666', BRILHO_SOBRE_PALIDO),
  fundoClaro: '#EDEEF0',
  neutras: {
    cinzaMedio: '#757575',
    quaseBranco: '#F5F5F5',
  },
  material: {
    verde: '#4CAF50',
    laranja: '#FF9800',
    laranjaVivo: '#FF6E40',
    azul: '#2196F3',
    azulClaro: '#90CAF9',
    vermelho: '#F44336',
    vermelhoVivo: '#FF5252',
    vermelhoPalido: '#FFDAD6',
    amarelo: '#FCFC50',
  },
  /** The colours of statuses, by the back-end's words. */
  status: {
    padrao: '#757575',
    Emitido: '#337AB7',
    Emitindo: '#337AB7',
    Pago: '#337AB7',
    Conferencia: '#337AB7',
    Autorizado: '#0AA349',
    Autorizacao: '#E78D1E',
    Reservado: '#5BC0DE',
    Agendado: '#5BC0DE',
    Pendente: '#D9534F',
    Cancelado: '#6B0A07',
    Expirado: '#E04848',
    Aberto: '#5BC0DE',
    Fechado: '#337AB7',
  },
  realces: {
    cinzaClaro: '#E5E8EA',
    primariaEscura: paleta.primariaEscura,
    amarelo: '#FFEB3B',
    /** The yellow for use on white. */
    ouro: '#B07D00',
    cinza: '#939393',
    vermelhoClaro: '#E57373',
    primariaSuave: paleta.primariaSuave,
    tealEscuro: '#223B42',
  },
  graficos: ['#E2D647', '#E28D47', '#77CEE6', '#6AB366', '#6CB320AA'],
  transparente: '#00000000',
  preto: '#000000',
  preto12: '#0000001F',
  preto87: '#000000DD',
  preto54: '#0000008A',
  preto45: '#00000073',
  preto38: '#00000061',
  vermelhoClaro: '#E57373',
  cinzaAzulado: '#607D8B',
  marrom: '#795548',
  ambar: '#FFC107',
});

export type AppPalette = Readonly<ReturnType<typeof criarAppPalette>>;

/**
 * The present colours. Components must take them from `usePaleta`, which draws them anew when the colours change.
 * Styles that are made once, outside components, must not use colours that depend on the licensee.
 */
export let AppPalette: AppPalette = criarAppPalette(paletaTeal);

const mudancas = new Emissor();

export function substituirPaleta(paleta: PaletaDeCores): void {
  const nova = criarAppPalette(paleta);
  if (iguais(nova, AppPalette)) return;
  AppPalette = nova;
  mudancas.emitir();
}

export const usePaleta = (): AppPalette => useSyncExternalStore(mudancas.ouvir, () => AppPalette);

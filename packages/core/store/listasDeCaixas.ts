import * as caixas from './caixas';

const todas = Object.values(caixas);

/** Nobody can read these without the key. All of them can be fetched again. */
export const boxesWipedOnKeyLoss: readonly string[] = todas
  .filter(({ encrypted }) => encrypted)
  .map(({ boxName }) => boxName);

/** What belongs to a person leaves the device with them; the last name is that of a box of earlier versions. */
export const boxesWipedOnLogout: readonly string[] = [
  ...todas.filter(({ doAparelho }) => !doAparelho).map(({ boxName }) => boxName),
  'planoElegivelDespesaComprovante',
];

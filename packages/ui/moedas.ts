// Written by `npm run pictures`.
import aed from '#/core/assets/icons/currency/aed.png';
import ars from '#/core/assets/icons/currency/ars.png';
import aud from '#/core/assets/icons/currency/aud.png';
import awg from '#/core/assets/icons/currency/awg.png';
import bob from '#/core/assets/icons/currency/bob.png';
import brl from '#/core/assets/icons/currency/brl.png';
import cad from '#/core/assets/icons/currency/cad.png';
import chf from '#/core/assets/icons/currency/chf.png';
import clp from '#/core/assets/icons/currency/clp.png';
import cny from '#/core/assets/icons/currency/cny.png';
import cop from '#/core/assets/icons/currency/cop.png';
import czk from '#/core/assets/icons/currency/czk.png';
import dkk from '#/core/assets/icons/currency/dkk.png';
import dop from '#/core/assets/icons/currency/dop.png';
import egp from '#/core/assets/icons/currency/egp.png';
import eur from '#/core/assets/icons/currency/eur.png';
import gbp from '#/core/assets/icons/currency/gbp.png';
import hkd from '#/core/assets/icons/currency/hkd.png';
import huf from '#/core/assets/icons/currency/huf.png';
import idr from '#/core/assets/icons/currency/idr.png';
import ils from '#/core/assets/icons/currency/ils.png';
import inr from '#/core/assets/icons/currency/inr.png';
import jod from '#/core/assets/icons/currency/jod.png';
import jpy from '#/core/assets/icons/currency/jpy.png';
import kes from '#/core/assets/icons/currency/kes.png';
import krw from '#/core/assets/icons/currency/krw.png';
import mad from '#/core/assets/icons/currency/mad.png';
import mxn from '#/core/assets/icons/currency/mxn.png';
import myr from '#/core/assets/icons/currency/myr.png';
import mzn from '#/core/assets/icons/currency/mzn.png';
import nad from '#/core/assets/icons/currency/nad.png';
import nok from '#/core/assets/icons/currency/nok.png';
import nzd from '#/core/assets/icons/currency/nzd.png';
import outra from '#/core/assets/icons/currency/outra.png';
import pen from '#/core/assets/icons/currency/pen.png';
import php from '#/core/assets/icons/currency/php.png';
import pln from '#/core/assets/icons/currency/pln.png';
import pyg from '#/core/assets/icons/currency/pyg.png';
import rub from '#/core/assets/icons/currency/rub.png';
import sar from '#/core/assets/icons/currency/sar.png';
import sek from '#/core/assets/icons/currency/sek.png';
import sgd from '#/core/assets/icons/currency/sgd.png';
import thb from '#/core/assets/icons/currency/thb.png';
import _try from '#/core/assets/icons/currency/try.png';
import usd from '#/core/assets/icons/currency/usd.png';
import uyu from '#/core/assets/icons/currency/uyu.png';
import vef from '#/core/assets/icons/currency/vef.png';
import xaf from '#/core/assets/icons/currency/xaf.png';
import xof from '#/core/assets/icons/currency/xof.png';
import zar from '#/core/assets/icons/currency/zar.png';

/** Pictures of coins by the code of the currency in lower case. All other currencies have `outra`. */
export const moedas = {
  aed,
  ars,
  aud,
  awg,
  bob,
  brl,
  cad,
  chf,
  clp,
  cny,
  cop,
  czk,
  dkk,
  dop,
  egp,
  eur,
  gbp,
  hkd,
  huf,
  idr,
  ils,
  inr,
  jod,
  jpy,
  kes,
  krw,
  mad,
  mxn,
  myr,
  mzn,
  nad,
  nok,
  nzd,
  outra,
  pen,
  php,
  pln,
  pyg,
  rub,
  sar,
  sek,
  sgd,
  thb,
  try: _try,
  usd,
  uyu,
  vef,
  xaf,
  xof,
  zar,
};

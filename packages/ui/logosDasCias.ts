// Written by `npm run pictures`.
import AZUL from '#/core/assets/logo_cia_aereas/AZUL.png';
import AZUL_PURO from '#/core/assets/logo_cia_aereas/AZUL_PURO.png';
import GOL from '#/core/assets/logo_cia_aereas/GOL.png';
import GOL_PURO from '#/core/assets/logo_cia_aereas/GOL_PURO.png';
import LATAM from '#/core/assets/logo_cia_aereas/LATAM.png';
import LATAM_PURO from '#/core/assets/logo_cia_aereas/LATAM_PURO.png';

/** The logos of airlines by their codes. Those that end in _PURO are square and have no name. */
export const logosDasCias = {
  AZUL,
  AZUL_PURO,
  GOL,
  GOL_PURO,
  LATAM,
  LATAM_PURO,
};

// Written by `npm run pictures`.
import _0_unknown from '#/core/assets/imagens/0_unknown.png';
import _1000_clear from '#/core/assets/imagens/1000_clear.png';
import _1001_cloudy from '#/core/assets/imagens/1001_cloudy.png';
import _1100_mostly_clear from '#/core/assets/imagens/1100_mostly_clear.png';
import _1101_partly_cloudy from '#/core/assets/imagens/1101_partly_cloudy.png';
import _1102_mostly_cloudy from '#/core/assets/imagens/1102_mostly_cloudy.png';
import _2000_fog from '#/core/assets/imagens/2000_fog.png';
import _2100_fog_light from '#/core/assets/imagens/2100_fog_light.png';
import _4000_drizzle from '#/core/assets/imagens/4000_drizzle.png';
import _4001_rain from '#/core/assets/imagens/4001_rain.png';
import _4200_rain_light from '#/core/assets/imagens/4200_rain_light.png';
import _4201_rain_heavy from '#/core/assets/imagens/4201_rain_heavy.png';
import _5000_snow from '#/core/assets/imagens/5000_snow.png';
import _6000_freezing_rain_drizzle from '#/core/assets/imagens/6000_freezing_rain_drizzle.png';
import _6001_freezing_rain from '#/core/assets/imagens/6001_freezing_rain.png';
import _6200_freezing_rain_light from '#/core/assets/imagens/6200_freezing_rain_light.png';
import _6201_freezing_rain_heavy from '#/core/assets/imagens/6201_freezing_rain_heavy.png';
import _7000_ice_pellets from '#/core/assets/imagens/7000_ice_pellets.png';
import _7101_ice_pellets_heavy from '#/core/assets/imagens/7101_ice_pellets_heavy.png';
import _7102_ice_pellets_light from '#/core/assets/imagens/7102_ice_pellets_light.png';
import _8000_tstorm from '#/core/assets/imagens/8000_tstorm.png';

/** The pictures of the weather, named by its codes. */
export const imagensDoTempo = {
  '0_unknown': _0_unknown,
  '1000_clear': _1000_clear,
  '1001_cloudy': _1001_cloudy,
  '1100_mostly_clear': _1100_mostly_clear,
  '1101_partly_cloudy': _1101_partly_cloudy,
  '1102_mostly_cloudy': _1102_mostly_cloudy,
  '2000_fog': _2000_fog,
  '2100_fog_light': _2100_fog_light,
  '4000_drizzle': _4000_drizzle,
  '4001_rain': _4001_rain,
  '4200_rain_light': _4200_rain_light,
  '4201_rain_heavy': _4201_rain_heavy,
  '5000_snow': _5000_snow,
  '6000_freezing_rain_drizzle': _6000_freezing_rain_drizzle,
  '6001_freezing_rain': _6001_freezing_rain,
  '6200_freezing_rain_light': _6200_freezing_rain_light,
  '6201_freezing_rain_heavy': _6201_freezing_rain_heavy,
  '7000_ice_pellets': _7000_ice_pellets,
  '7101_ice_pellets_heavy': _7101_ice_pellets_heavy,
  '7102_ice_pellets_light': _7102_ice_pellets_light,
  '8000_tstorm': _8000_tstorm,
};

import { at, BLUE, COIN, dot, flat, line, ORANGE, SHADE, SKY, svg } from './blocks.mjs';

/**
 * The pictures of the weather, on a grid of 24 × 24. They can be told apart at a size of 20
 * points, on white and on blue.
 */

const MIST = '#8FAFBD';
const picture = (...content) => svg(120, 120, content.join(''), '0 0 24 24');

const cloud = (colour = MIST, x = 0, y = 0, scale = 1) =>
  at(x, y, flat('M6.5 14.5a4.75 4.75 0 0 1-.6-9.46a6.4 6.4 0 0 1 12-.4a5 5 0 0 1-.4 9.86z', colour), {
    scale,
  });

const sun = (x, y, radius, colour = ORANGE) => {
  const rays = Array.from({ length: 8 }, (_, index) => {
    const [dx, dy] = [Math.cos((index * Math.PI) / 4), Math.sin((index * Math.PI) / 4)];
    const [from, to] = [radius + 2.6, radius + 4.2];
    return `M${x + dx * from} ${y + dy * from}L${x + dx * to} ${y + dy * to}`;
  });
  return dot(x, y, radius, colour) + line(rays.join(''), colour, 2);
};

const waves = (rows) => line(rows.map((y) => `M4 ${y}q2-1.6 4 0t4 0 4 0 4 0`).join(''), MIST, 2);
const specks = (...xs) => xs.map((x) => dot(x, 18.5, 1.1, BLUE)).join('');
const drops = (...xs) => line(xs.map((x) => `M${x} 17.5v2.5`).join(''), BLUE, 2.4);
const slanted = line([3.5, 8, 12.5, 17, 21.5].map((x) => `M${x} 17l-1.5 4`).join(''), BLUE, 2);
const balls = (...places) => places.map(([x, y]) => dot(x, y, 2, SKY)).join('');
const flakes = [6, 12, 18]
  .map((x) => line(`M${x} 16.8v4.4M${x - 1.9} 17.9l3.8 2.2M${x - 1.9} 20.1l3.8-2.2`, SKY, 1.2))
  .join('');
const ice = line('M4 22.5h16', SKY, 2);
/** Draws something smaller and higher, to leave room for rain or snow below. */
const raised = (...content) => at(1.2, 0.2, content.join(''), { scale: 0.9 });

export const weather = {
  '0_unknown': picture(cloud('#C3D2D8', 0, 3), [8, 12, 16].map((x) => dot(x, 12.5, 1.2, SHADE)).join('')),
  '1000_clear': picture(sun(12, 12, 5)),
  '1001_cloudy': picture(cloud(SHADE, 7, 1, 0.75), cloud(MIST, -1, 6)),
  '1100_mostly_clear': picture(sun(11, 11, 5), cloud(MIST, 11, 12.5, 0.55)),
  '1101_partly_cloudy': picture(sun(14.5, 9.5, 4.5), cloud(MIST, -0.5, 9, 0.85)),
  '1102_mostly_cloudy': picture(dot(17.5, 7.5, 4.5, ORANGE), cloud(MIST, -0.5, 5.5)),
  '2000_fog': picture(raised(cloud()), waves([15.8, 19.2, 22.6])),
  '2100_fog_light': picture(sun(12, 8.8, 3.6, '#EDB98A'), waves([19, 22.6])),
  '4000_drizzle': picture(cloud(), specks(7, 12, 17)),
  '4001_rain': picture(cloud(), drops(7, 12, 17)),
  '4200_rain_light': picture(cloud(), drops(12)),
  '4201_rain_heavy': picture(cloud(SHADE), slanted),
  '5000_snow': picture(cloud(), flakes),
  '6000_freezing_rain_drizzle': picture(raised(cloud(), specks(7, 12, 17)), ice),
  '6001_freezing_rain': picture(raised(cloud(), drops(7, 12, 17)), ice),
  '6200_freezing_rain_light': picture(raised(cloud(), drops(12)), ice),
  '6201_freezing_rain_heavy': picture(raised(cloud(SHADE), slanted), ice),
  '7000_ice_pellets': picture(cloud(), balls([6.5, 18.5], [12, 18.5], [17.5, 18.5])),
  '7101_ice_pellets_heavy': picture(
    cloud(SHADE),
    balls([4, 17.5], [8, 21], [12, 17.5], [16, 21], [20, 17.5]),
  ),
  '7102_ice_pellets_light': picture(cloud(), balls([12, 18.5])),
  '8000_tstorm': picture(cloud(SHADE), flat('M13 11.5l-5 6.5h3.5l-1.5 5.5 6-7.5h-3.5l2-4.5z', COIN)),
};

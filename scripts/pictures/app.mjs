import { box, dot, flat, line, PAPER, svg, TEAL } from './blocks.mjs';

/** The app's logo, a Q whose tail is a road, in all sizes that phones and browsers need. */

const GROUND = '#4F8898';
const ROAD = 'M560 556C676 596 700 700 800 792';

/** Draws the logo on a square of 1024. It fills the middle 60 %, times `scale`. */
const mark = (size, { ground = '', scale = 1, dashes = true } = {}) =>
  svg(
    size,
    size,
    `${ground}
    <g transform="translate(512 512) scale(${scale}) translate(-512 -512)">
      <mask id="beside" maskUnits="userSpaceOnUse" width="1024" height="1024"><rect width="1024" height="1024" fill="#fff"/>${line(ROAD, '#000', 172)}</mask>
      <mask id="lane" maskUnits="userSpaceOnUse" width="1024" height="1024"><rect width="1024" height="1024" fill="#fff"/>
        ${dashes ? line(ROAD, '#000', 15, 'stroke-dasharray="40 46" stroke-dashoffset="-18"') : ''}
      </mask>
      <circle cx="492" cy="486" r="228" fill="none" stroke="#fff" stroke-width="94" mask="url(#beside)"/>
      <g mask="url(#lane)">${line(ROAD, PAPER, 112)}</g>
    </g>`,
    '0 0 1024 1024',
  );

/**
 * Draws the icon of a shortcut, in a single colour: launchers put it on a disc of their own, or only use its outline.
 */
const shortcut = (...content) => svg(192, 192, content.join(''), '0 0 24 24');

export const app = {
  icon: mark(1024, { ground: flat('M0 0h1024v1024H0z', GROUND) }),
  'adaptive-icon': mark(1024),
  'splash-icon': mark(1024),
  favicon: mark(48, { ground: flat(box(0, 0, 1024, 1024, 220), GROUND), scale: 1.25, dashes: false }),
  quelvar_icon: mark(96, { scale: 1.45, dashes: false }),
  camera: shortcut(
    flat(`${box(2, 6.5, 20, 14, 3)}M12 9a4.5 4.5 0 1 0 .01 0z`, TEAL).replace('/>', ' fill-rule="evenodd"/>'),
    flat('M7 8l1.6-3.4q.5-1.1 1.7-1.1h3.4q1.2 0 1.7 1.1L17 8z', TEAL),
    dot(12, 13.5, 2.6, TEAL),
  ),
  chats: shortcut(
    flat('M4.5 3h9q2.5 0 2.5 2.5v5q0 2.5-2.5 2.5H8l-3.5 3v-3Q2 13 2 10.5v-5Q2 3 4.5 3z', TEAL),
    flat('M18 8q4 0 4 2.5v5q0 2.5-2.5 2.5v3L16 18h-4.5Q9.5 18 9 15h4.5q4.5 0 4.5-4.5z', TEAL),
  ),
  pesquisa: shortcut(line('M10.5 3.5a7 7 0 1 0 .01 0zM15.8 15.8l4.7 4.7', TEAL, 3)),
};

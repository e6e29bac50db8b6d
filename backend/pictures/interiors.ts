/*
 * Draws two dark scenes, a workshop and a street at night, as SVG text. `drawInterior` picks the
 * scene's function from `interiors` and wraps what it returns in an svg element. A scene function
 * returns its gradients and filters first and then its layers from back to front, because later
 * shapes cover earlier ones. Most positions are fixed numbers for a drawing 1080 units wide, and
 * `seededRandom` varies some of them, with a separate text for each value. A blur is found by an
 * id that contains its size, so a scene must pass each size it uses to `blurFilters`.
 */
import { seededRandom } from '../random.ts';
import { bodyFilter, drawFigure } from './figures.ts';

/** Returns SVG filters that blur by the given sizes. */
const blurFilters = (...sizes: number[]): string =>
  sizes
    .map(
      (size) =>
        `<filter id="blur${size}" x="-40%" y="-40%" width="180%" height="180%"><feGaussianBlur stdDeviation="${size}"/></filter>`,
    )
    .join('');

const silhouetteColour = '#17110e';

/** A sewing machine. Its coordinates fit those of a person, who is 100 units high and stands on the point 0, 0. */
const sewingMachine = `<rect x="20" y="-39" width="60" height="2.6"/><path d="M24 -37 L21 0 M76 -37 L79 0 M23 -12 L77 -12" stroke="${silhouetteColour}" stroke-width="1.8"/>
  <rect x="26" y="-42" width="35" height="3.4" rx="1"/><path d="M51 -41 L51.6 -55 Q51 -57 48 -57 L34 -57 L34.4 -49 L28.6 -49 L28 -59 Q28.4 -64 33 -64 L54 -64 Q60 -64 60 -58 L60 -41 Z"/>
  <path d="M31.4 -49 V-42" stroke="${silhouetteColour}" stroke-width="1"/><circle cx="62.6" cy="-58.4" r="5.4"/><circle cx="62.6" cy="-58.4" r="3.2" fill="#6e4a2c"/><rect x="41" y="-69.4" width="4.4" height="5.6" rx="0.8"/>
  <path d="M26 -41 Q18 -40 17 -30 Q20 -24 15 -17 L27 -18 Q30 -30 33 -40 Z"/><rect x="-10" y="-22" width="19" height="2.8" rx="1"/><path d="M-7 -20 L-9 0 M6 -20 L8 0" stroke="${silhouetteColour}" stroke-width="1.8"/>`;

const spools = Array.from({ length: 11 }, (_, i) => {
  // The spools start 88 units apart, from 70 to 950, so the last one ends at 994 and stays within
  // the width of 1080.
  const [x, high] = [70 + i * 88, 46 + seededRandom(`spool ${i}`) * 34];
  const colour = ['#3b4d6b', '#8a5530', '#b08a52', '#5b2b27', '#47513c'][i % 5];
  // The thread ends at 236, where the shelf in `drawWorkshop` begins, so the two must move
  // together. The upper rim overlaps the thread by 3 units and the lower rim overlaps the shelf by
  // 2, which leaves no gaps.
  return `<rect x="${x}" y="${236 - high}" width="44" height="${high}" fill="${colour}"/><rect x="${x - 5}" y="${232 - high}" width="54" height="7" fill="${silhouetteColour}"/><rect x="${x - 5}" y="231" width="54" height="7" fill="${silhouetteColour}"/>`;
}).join('');

function drawWorkshop(full: number, length: number): string {
  // The panes start every 219 units across and every 196 down, but measure 200 by 178. The gaps of
  // 19 and 18 units lie behind the bars of the window frame, which are 17 wide. The last pane ends
  // at 969 and 1084, which is also the corner of the clip path `glass`.
  const panes = [0, 1, 2, 3].flatMap((column) =>
    [0, 1, 2, 3].map(
      (row) =>
        `<rect x="${112 + column * 219}" y="${318 + row * 196}" width="200" height="178" fill="url(#day)" opacity="${0.8 + seededRandom(`pane ${column} ${row}`) * 0.2}"/>`,
    ),
  );
  // Trees are spread over the full width, also where there is no window, because the clip path
  // `glass` cuts them off later.
  const trees = Array.from({ length: 16 }, (_, i) => {
    const [x, y, size] = [
      seededRandom(`${i} x`) * full,
      760 + seededRandom(`${i} y`) * 300,
      70 + seededRandom(`${i} size`) * 90,
    ];
    return `<circle cx="${x}" cy="${y}" r="${size}" fill="#93a07a" opacity="0.5"/>`;
  });
  // The trees are blurred inside the clipped group, so their soft edges still stop sharply at the
  // glass. The sewing machine has the same origin as the person, and its scale of 8.6 equals the
  // person's size of 860 divided by 100. If one of these changes without the other, the hands no
  // longer meet the machine.
  return `<defs>
    <linearGradient id="day" gradientUnits="userSpaceOnUse" x1="200" y1="300" x2="700" y2="1100"><stop stop-color="#fff6df"/><stop offset="0.6" stop-color="#f3d9a6"/><stop offset="1" stop-color="#d9b27c"/></linearGradient>
    <linearGradient id="room" x2="0" y2="1"><stop stop-color="#4a382b"/><stop offset="0.6" stop-color="#3a2a20"/><stop offset="1" stop-color="#120c09"/></linearGradient>
    <clipPath id="glass"><rect x="112" y="318" width="857" height="766"/></clipPath>${blurFilters(2, 26, 70)}${bodyFilter}
  </defs>
  <rect width="${full}" height="${length}" fill="url(#room)"/>
  <rect x="60" y="270" width="960" height="860" fill="#ffd99a" opacity="0.5" filter="url(#blur70)"/>
  ${panes.join('')}<g clip-path="url(#glass)"><g filter="url(#blur26)">${trees.join('')}</g></g>
  <path d="M102 308 H979 V1094 H102Z M321 308 V1094 M540 308 V1094 M759 308 V1094 M102 506 H979 M102 702 H979 M102 898 H979" fill="none" stroke="${silhouetteColour}" stroke-width="17"/>
  <path d="M112 318 H969" stroke="#ffe9bd" stroke-width="3" opacity="0.6"/>
  ${spools}<rect y="236" width="${full}" height="16" fill="${silhouetteColour}"/>
  <path d="M-40 ${length} L250 1094 H840 L1180 ${length}Z" fill="#ffcf8a" opacity="0.2" filter="url(#blur26)"/>
  <path d="M668 -10 V420" stroke="${silhouetteColour}" stroke-width="5"/><path d="M598 486 Q604 418 668 414 Q732 418 738 486Z" fill="${silhouetteColour}"/><ellipse cx="668" cy="486" rx="64" ry="9" fill="#ffe3a6"/>
  <g filter="url(#blur2)"><g transform="translate(300 1330) scale(8.6)" fill="${silhouetteColour}">${sewingMachine}</g>${drawFigure({ pose: 'sewing', x: 300, y: 1330, size: 860 }, silhouetteColour, '#e2ac68', 1)}</g>`;
}

/**
 * Lamps are computed once and drawn twice, as discs and as reflections on the street, so both
 * always agree in place, size and colour.
 */
function drawNight(full: number, length: number): string {
  const colours = ['#f2b45e', '#e5744f', '#f6d9a0', '#7f9cc4', '#c8505a', '#f2c477'];
  const lamps = Array.from({ length: 74 }, (_, i) => {
    const part = (name: string) => seededRandom(`lamp ${i} ${name}`);
    // Depth 0 is far away and depth 1 is close. It widens the spread and enlarges the disc: at 0,
    // lamps lie between 410 and 670 with a radius of 10, and at 1 between -340 and 1420 with a
    // radius of 62, so some fall outside the picture.
    const depth = part('depth');
    const x = Math.round(540 + (part('x') - 0.5) * (260 + depth * 1500));
    // The power of 1.5 draws distant lamps towards 1010, the lowest position. Close lamps can rise
    // by up to 960, to 50.
    const y = Math.round(1010 - part('y') ** 1.5 * 200 - depth * part('y') * 760);
    const size = Math.round(10 + depth * 52);
    return {
      x,
      y,
      size,
      colour: colours[Math.floor(part('colour') * colours.length)],
      light: 0.3 + part('light') * 0.55,
    };
  });
  const blurred = lamps.map(
    ({ x, y, size, colour, light }) =>
      `<circle cx="${x}" cy="${y}" r="${size}" fill="${colour}" stroke="${colour}" stroke-width="3" fill-opacity="0.62" opacity="${light.toFixed(2)}"/>`,
  );
  // Reflections are upside down and half as far apart: a lamp at 1010 is mirrored at 1245, and one
  // at 50 at 1725. They are narrow and tall, as on a wet surface.
  const mirrored = lamps.map(
    ({ x, y, size, colour }) =>
      `<ellipse cx="${x}" cy="${1750 - y / 2}" rx="${size * 0.7}" ry="${size * 2.6}" fill="${colour}" opacity="0.14"/>`,
  );
  // The dark shapes at both sides cover the glow but not the lamps, which come later. The shadow
  // has the same centre as the walker's feet, 560 and 1290, so the two must move together.
  return `<defs>
    <linearGradient id="street" x2="0" y2="1"><stop stop-color="#0d1422"/><stop offset="0.5" stop-color="#26283a"/><stop offset="0.66" stop-color="#3b2f37"/><stop offset="0.72" stop-color="#15151d"/><stop offset="1" stop-color="#07080c"/></linearGradient>${blurFilters(2, 14, 70)}${bodyFilter}
  </defs>
  <rect width="${full}" height="${length}" fill="url(#street)"/>
  <ellipse cx="540" cy="1020" rx="420" ry="260" fill="#e08a4a" opacity="0.34" filter="url(#blur70)"/>
  <path d="M-90 -90 H300 L430 1150 H-90Z M1170 -90 H820 L660 1150 H1170Z" fill="#0a0e18" opacity="0.74" filter="url(#blur14)"/>
  <g filter="url(#blur14)">${mirrored.join('')}</g><g filter="url(#blur2)">${blurred.join('')}</g>
  <ellipse cx="560" cy="1290" rx="110" ry="14" fill="#000" opacity="0.6" filter="url(#blur14)"/>
  <g filter="url(#blur2)">${drawFigure({ pose: 'walking', x: 560, y: 1290, size: 560 }, '#0a0b10', '#e79a58', 1)}</g>`;
}

/** Two dark scenes: a workshop with bright windows, and a street at night. People and things are mostly silhouettes. */
export const interiors = { workshop: drawWorkshop, night: drawNight };

/**
 * `width` is the width of the finished picture, while `length` and `sceneWidth` are in units of
 * the drawing. The height is left out, because it follows from the proportions of the view box.
 */
export const drawInterior = (name: keyof typeof interiors, width: number, length: number, sceneWidth: number): string =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${sceneWidth} ${length}" width="${width}">${interiors[name](sceneWidth, length)}</svg>`;

/** People are drawn as silhouettes that are 100 units high and stand on the point 0, 0. */

type Point = [x: number, y: number];

/** Draws an arm, a leg or a foot through the given joints. Each joint has its own thickness. */
function drawLimb(...joints: [x: number, y: number, size: number][]): string {
  return joints
    .map(([x, y, size], i) => {
      const round = `<circle cx="${x}" cy="${y}" r="${size}"/>`;
      const [nextX, nextY, nextSize] = joints[i + 1] ?? [x, y, size];
      const length = Math.hypot(nextX - x, nextY - y);
      if (!length) return round;
      const [across, down] = [(y - nextY) / length, (nextX - x) / length];
      const corners: Point[] = [
        [x + across * size, y + down * size],
        [nextX + across * nextSize, nextY + down * nextSize],
        [nextX - across * nextSize, nextY - down * nextSize],
        [x - across * size, y - down * size],
      ];
      return `${round}<polygon points="${corners.map((corner) => corner.join()).join(' ')}"/>`;
    })
    .join('');
}

const drawHead = (x: number, y: number, size = 5.2) =>
  `<ellipse cx="${x}" cy="${y}" rx="${size * 0.84}" ry="${size * 1.12}"/>`;

const poses = {
  /** Carries a jacket over the shoulder. */
  walking: [
    drawLimb([-1, -49, 6.4], [-6, -27, 4.6], [-13, -5, 3.4]),
    drawLimb([-14, -3, 2], [-8.5, -1, 1.6]),
    drawLimb([2, -49, 6.6], [8, -27, 5], [8.5, -5, 3.7]),
    drawLimb([9, -2.4, 2.2], [15, -0.8, 1.6]),
    '<path d="M-9 -79 Q-2 -85 3 -84 Q9 -81 9 -76 L8.6 -46 Q0 -42 -7.6 -46 L-8 -66 Z"/>',
    drawLimb([1, -84, 2.6], [1.8, -88, 2.6]),
    drawHead(2.6, -91.6, 5.4),
    drawLimb([7, -77, 3.4], [10.5, -63, 2.9], [14, -50, 2.1]),
    drawLimb([-6.5, -77, 3.4], [-11, -67, 2.9], [-8.5, -80, 2.2]),
    '<path d="M-8 -82 Q-14 -80 -16 -66 Q-18 -52 -13 -46 L-8.4 -48 Q-8 -64 -5 -78 Z"/>',
  ],
  /** Wears wide trousers in the wind. */
  striding: [
    '<path d="M-6 -58 L6.4 -58 Q11 -34 18 -4 L5 -2.4 Q3 -22 0.6 -36 Q-5 -20 -11 -4 L-24 -8 Q-11 -32 -6 -58 Z"/>',
    drawLimb([-17, -4, 2], [-11, -1.4, 1.6]),
    drawLimb([12, -2.5, 2], [18, -1, 1.6]),
    '<path d="M-7.6 -79 Q0 -84 7.6 -79 Q7.4 -66 6.6 -56 L-6.2 -56 Q-7 -66 -7.6 -79 Z"/>',
    drawLimb([0.4, -83, 2.1], [1.2, -87, 2.1]),
    drawHead(2, -91.4, 5),
    '<path d="M2 -97.4 Q-5 -98 -5 -91 Q-6 -85 -13 -82 Q-7 -79 -1 -85 Z"/>',
    drawLimb([6.4, -77, 2.8], [11, -66, 2.3], [16, -57, 1.7]),
    drawLimb([-6.4, -77, 2.8], [-11.4, -66, 2.3], [-13, -54, 1.7]),
  ],
  /** Has both hands in the pockets of a jacket. */
  standing: [
    drawLimb([-3.4, -49, 6], [-4.4, -27, 4.7], [-5, -4, 3.6]),
    drawLimb([3.4, -49, 6], [4.8, -27, 4.7], [6, -4, 3.6]),
    drawLimb([-5.6, -2, 2.2], [-8.4, -1, 1.7]),
    drawLimb([6.4, -2, 2.2], [9.6, -1, 1.7]),
    '<path d="M-9.6 -79 Q-3 -84 0 -84 Q3 -84 9.6 -79 L9.4 -46 L-9.4 -46 Z"/>',
    drawLimb([0, -84, 2.6], [0.3, -88, 2.6]),
    drawHead(0.5, -91.8, 5.4),
    drawLimb([-8.2, -77, 3.5], [-12, -63, 3], [-8, -52, 2.4]),
    drawLimb([8.2, -77, 3.5], [12, -63, 3], [8, -52, 2.4]),
  ],
  /** Sits at a sewing machine. */
  sewing: [
    drawLimb([-1, -27, 6.4], [17, -26, 4.8], [18, -6, 3.4]),
    drawLimb([18, -3, 2.4], [25, -1.4, 1.8]),
    '<path d="M-7.6 -24 Q-11 -42 -4 -55 Q0 -62 7 -60 Q12 -56 10 -46 Q6 -34 6 -22 Z"/>',
    drawLimb([6, -58, 2.7], [10.4, -63, 2.6]),
    drawHead(13.6, -67.4, 5.6),
    '<path d="M17 -69.4 L19.6 -66 L17.6 -65.4 Z"/>',
    '<circle cx="6.4" cy="-72.4" r="3.3"/>',
    drawLimb([6, -55, 3.5], [13.4, -42.4, 2.9], [28, -42.6, 1.9]),
  ],
  /** A child that holds the string of a kite. */
  running: [
    drawLimb([-1, -44, 6.6], [-10, -30, 5.4], [-22, -30, 4]),
    drawLimb([-23, -30, 3], [-25, -35, 2.4]),
    drawLimb([2, -44, 6.6], [12, -28, 5.4], [9, -7, 4]),
    drawLimb([9, -4, 3], [15, -2, 2.4]),
    '<path d="M-6 -72 Q3 -79 10 -71 L8 -42 L-8 -41 Z"/>',
    drawLimb([4, -76, 3], [5, -80, 3]),
    drawHead(6.6, -87, 8.4),
    '<path d="M7 -97 Q-3 -97 -3 -87 Q-5 -82 -9 -82 Q-3 -78 2 -82 Z"/>',
    drawLimb([8, -70, 3.4], [16, -79, 2.9], [21, -91, 2.3]),
    drawLimb([-4, -70, 3.4], [-12, -61, 2.9], [-20, -65, 2.3]),
  ],
} satisfies Record<string, string[]>;

export type Figure = { pose: keyof typeof poses; x: number; y: number; size: number; isTurned?: boolean };

/**
 * Draws a person against the light, with a thin bright edge on the side of the sun. `lightSide` is this side: -1 for
 * left, and 1 for right.
 */
export const drawFigure = (
  { pose, x, y, size, isTurned }: Figure,
  shade: string,
  light: string,
  lightSide: -1 | 1,
): string => {
  const parts = poses[pose].join('');
  const scale = size / 100;
  const place = `translate(${x} ${y}) scale(${isTurned ? -scale : scale} ${scale})`;
  const edge = isTurned ? -lightSide : lightSide;
  return `<g transform="${place}"><g fill="${light}" filter="url(#body)" transform="translate(${edge * 0.55} -0.35)">${parts}</g><g fill="${shade}" filter="url(#body)">${parts}</g></g>`;
};

/** An SVG filter that joins the parts of a body into one shape. */
export const bodyFilter = `<filter id="body" x="-30%" y="-10%" width="160%" height="120%" color-interpolation-filters="sRGB"><feGaussianBlur stdDeviation="0.85"/><feColorMatrix values="1 0 0 0 0  0 1 0 0 0  0 0 1 0 0  0 0 0 9 -4"/></filter>`;

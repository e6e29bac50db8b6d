/** Classes of aspect ratios, as width:height. */
export const AspectRatios = {
  OVER_FULL_VERTICAL: '>9:16',
  FULLVERTICAL: '9:16',
  VERTICAL23: '2:3',
  VERTICAL45: '4:5',
  SQUARE: '1:1',
  LANDSCAPE: '16:9',
  UNDER_LANDSCAPE: '<16:9',
} as const;
type AspectRatio = (typeof AspectRatios)[keyof typeof AspectRatios];

/** The upper limit of each class, as width divided by height. Anything wider is `UNDER_LANDSCAPE`. */
const upperLimits: [limit: number, ratio: AspectRatio][] = [
  [0.5, AspectRatios.OVER_FULL_VERTICAL],
  [0.6, AspectRatios.FULLVERTICAL],
  [0.7, AspectRatios.VERTICAL23],
  [0.8, AspectRatios.VERTICAL45],
  [1.2, AspectRatios.SQUARE],
  [1.9, AspectRatios.LANDSCAPE],
];

export const calculateAspectRatio = (height: number, width: number) => width / height;

export function getAspectRatio(height: number, width: number): AspectRatio {
  const ratio = calculateAspectRatio(height, width);
  return upperLimits.find(([limit]) => ratio <= limit)?.[1] ?? AspectRatios.UNDER_LANDSCAPE;
}

const isSquare = (ratio: AspectRatio) => ratio === AspectRatios.SQUARE;
const isWide = (ratio: AspectRatio) => ratio === AspectRatios.LANDSCAPE || ratio === AspectRatios.UNDER_LANDSCAPE;

/** A square counts as both horizontal and vertical. @public For feeds that place wide content differently. */
export const isHorizontal = (height: number, width: number) => {
  const ratio = getAspectRatio(height, width);
  return isWide(ratio) || isSquare(ratio);
};
export const isVertical = (height: number, width: number) => !isWide(getAspectRatio(height, width));

/** `tolerance` is a share of `target`. @public */
export const closeTo = (target: number, value: number, tolerance = 0.3) =>
  value >= target - target * tolerance && value <= target + target * tolerance;

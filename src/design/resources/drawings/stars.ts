/** The corners of a star with five points, centred in an area of 24 by 24. */
const starCorners = Array.from({ length: 10 }, (_, at) => {
  const [radius, angle] = [at % 2 ? 4.3 : 9.6, (at * Math.PI) / 5];
  return `${(12 + radius * Math.sin(angle)).toFixed(2)} ${(12.8 - radius * Math.cos(angle)).toFixed(2)}`;
}).join(' ');

const drawStar = (isFilled: boolean, at = 0) =>
  `<path transform="translate(${at * 24} 0)" d="M${starCorners}Z" fill="${isFilled ? 'currentColor' : 'none'}" stroke="currentColor" stroke-width="1.5" stroke-linejoin="round"/>`;

const createRowSvg = (...stars: string[]) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="${stars.length * 24}" height="24" viewBox="0 0 ${stars.length * 24} 24">${stars.join('')}</svg>`;

const createRatingSvg = (count: number) =>
  createRowSvg(...Array.from({ length: 5 }, (_, at) => drawStar(at < count, at)));

export const stars = {
  empty: createRowSvg(drawStar(false)),
  filled: createRowSvg(drawStar(true)),
  one: createRatingSvg(1),
  two: createRatingSvg(2),
  three: createRatingSvg(3),
  four: createRatingSvg(4),
  five: createRatingSvg(5),
};

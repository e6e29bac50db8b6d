const drawDisc = (size: number, radius: number) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="${size}" height="${size}" viewBox="0 0 ${size} ${size}"><circle cx="${size / 2}" cy="${size / 2}" r="${radius}" fill="currentColor"/></svg>`;

export const signs = {
  bullet: drawDisc(12, 3),
  dot: drawDisc(10, 5),
  /** A triangle that points right. The caller adds the outline. */
  play: '<svg xmlns="http://www.w3.org/2000/svg" width="12" height="12" viewBox="1 1 10 10"><path d="M2.5 1.2v9.6L10.8 6Z" fill="currentColor" stroke-linejoin="round"/></svg>',
};

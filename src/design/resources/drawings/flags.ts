const width = 24;
const height = 18;

const drawRectangle = (x: number, y: number, w: number, h: number, fill: string) =>
  `<rect x="${x}" y="${y}" width="${w}" height="${h}" fill="${fill}"/>`;

/** The thin border separates white areas from a white page. */
const createFlag = (...shapes: string[]) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}">` +
  `${shapes.join('')}<rect x=".25" y=".25" width="23.5" height="17.5" fill="none" stroke="#000000" stroke-opacity=".18" stroke-width=".5"/></svg>`;

const drawVerticalStripes = (...colors: string[]) =>
  colors
    .map((color, at) => drawRectangle((at * width) / colors.length, 0, width / colors.length, height, color))
    .join('');

const drawHorizontalStripes = (...colors: string[]) =>
  colors
    .map((color, at) => drawRectangle(0, (at * height) / colors.length, width, height / colors.length, color))
    .join('');

/** A cross left of the centre, as on the Scandinavian flags. */
const drawScandinavianCross = (ground: string, cross: string, inner?: string) =>
  drawRectangle(0, 0, width, height, ground) +
  drawRectangle(6.5, 0, 3.5, height, cross) +
  drawRectangle(0, 7.25, width, 3.5, cross) +
  (inner ? drawRectangle(7.4, 0, 1.7, height, inner) + drawRectangle(0, 8.15, width, 1.7, inner) : '');

const mapleLeaf =
  '<path transform="translate(12 9) scale(.0029) translate(-4800 -2400)" fill="#D52B1E" d="m4890 4430-45-863a95 95 0 0 1 111-98l859 151-116-320a65 65 0 0 1 20-73l941-762-212-99a65 65 0 0 1-34-79l186-572-542 115a65 65 0 0 1-73-38l-105-247-423 454a65 65 0 0 1-111-57l204-1052-327 189a65 65 0 0 1-91-27l-332-652-332 652a65 65 0 0 1-91 27l-327-189 204 1052a65 65 0 0 1-111 57l-423-454-105 247a65 65 0 0 1-73 38l-542-115 186 572a65 65 0 0 1-34 79l-212 99 941 762a65 65 0 0 1 20 73l-116 320 859-151a95 95 0 0 1 111 98l-45 863z"/>';

const indianWheel =
  '<circle cx="12" cy="9" r="2.2" fill="none" stroke="#000080" stroke-width=".5"/>' +
  Array.from(
    { length: 12 },
    (_, at) => `<path transform="rotate(${at * 30} 12 9)" d="M12 9V6.9" stroke="#000080" stroke-width=".25"/>`,
  ).join('');

const britishCrosses =
  '<path d="M0 0 24 18M24 0 0 18" stroke="#FFFFFF" stroke-width="3.6"/>' +
  '<path d="M0 0 24 18M24 0 0 18" stroke="#C8102E" stroke-width="1.3"/>' +
  '<path d="M12 0V18M0 9H24" stroke="#FFFFFF" stroke-width="6"/>' +
  '<path d="M12 0V18M0 9H24" stroke="#C8102E" stroke-width="3.4"/>';

const americanStripes = Array.from({ length: 13 }, (_, at) => (at % 2 ? '#FFFFFF' : '#B22234'));
const americanStars = Array.from({ length: 20 }, (_, at) => {
  const [column, row] = [at % 5, Math.floor(at / 5)];
  return `<circle cx="${1.2 + column * 1.9}" cy="${1.4 + row * 2.3}" r=".5" fill="#FFFFFF"/>`;
}).join('');

export const flags = {
  FlagIconAustria: createFlag(drawHorizontalStripes('#C8102E', '#FFFFFF', '#C8102E')),
  FlagIconBelgium: createFlag(drawVerticalStripes('#1A1A1A', '#FDDA24', '#EF3340')),
  FlagIconCanada: createFlag(drawRectangle(0, 0, 24, 18, '#D52B1E'), drawRectangle(5, 0, 14, 18, '#FFFFFF'), mapleLeaf),
  FlagIconCzechRepublic: createFlag(
    drawHorizontalStripes('#FFFFFF', '#D7141A'),
    '<path d="M0 0 12 9 0 18Z" fill="#11457E"/>',
  ),
  FlagIconDenmark: createFlag(drawScandinavianCross('#C8102E', '#FFFFFF')),
  FlagIconFinland: createFlag(drawScandinavianCross('#FFFFFF', '#003580')),
  FlagIconFrance: createFlag(drawVerticalStripes('#0055A4', '#FFFFFF', '#EF4135')),
  FlagIconGermany: createFlag(drawHorizontalStripes('#1A1A1A', '#DD0000', '#FFCE00')),
  FlagIconIndia: createFlag(drawHorizontalStripes('#FF9933', '#FFFFFF', '#138808'), indianWheel),
  FlagIconIreland: createFlag(drawVerticalStripes('#169B62', '#FFFFFF', '#FF883E')),
  FlagIconItaly: createFlag(drawVerticalStripes('#009246', '#FFFFFF', '#CE2B37')),
  FlagIconJapan: createFlag(drawRectangle(0, 0, 24, 18, '#FFFFFF'), '<circle cx="12" cy="9" r="5.2" fill="#BC002D"/>'),
  FlagIconNetherlands: createFlag(drawHorizontalStripes('#AE1C28', '#FFFFFF', '#21468B')),
  FlagIconNorway: createFlag(drawScandinavianCross('#BA0C2F', '#FFFFFF', '#00205B')),
  FlagIconPoland: createFlag(drawHorizontalStripes('#FFFFFF', '#DC143C')),
  FlagIconSpain: createFlag(drawRectangle(0, 0, 24, 18, '#AA151B'), drawRectangle(0, 4.5, 24, 9, '#F1BF00')),
  FlagIconSweden: createFlag(drawScandinavianCross('#006AA7', '#FECC02')),
  FlagIconSwitzerland: createFlag(
    drawRectangle(0, 0, 24, 18, '#DA291C'),
    drawRectangle(10.3, 4, 3.4, 10, '#FFFFFF'),
    drawRectangle(7, 7.3, 10, 3.4, '#FFFFFF'),
  ),
  FlagIconUnitedKingdom: createFlag(drawRectangle(0, 0, 24, 18, '#012169'), britishCrosses),
  FlagIconUnitedStates: createFlag(
    drawHorizontalStripes(...americanStripes),
    drawRectangle(0, 0, 10, 9.7, '#3C3B6E'),
    americanStars,
  ),
};

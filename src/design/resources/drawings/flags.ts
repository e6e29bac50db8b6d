const width = 24;
const height = 18;

const rect = (x: number, y: number, w: number, h: number, fill: string) =>
  `<rect x="${x}" y="${y}" width="${w}" height="${h}" fill="${fill}"/>`;

/** The thin border separates white areas from a white page. */
const flag = (...shapes: string[]) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}">` +
  `${shapes.join('')}<rect x=".25" y=".25" width="23.5" height="17.5" fill="none" stroke="#000000" stroke-opacity=".18" stroke-width=".5"/></svg>`;

const verticalStripes = (...colors: string[]) =>
  colors.map((color, at) => rect((at * width) / colors.length, 0, width / colors.length, height, color)).join('');

const horizontalStripes = (...colors: string[]) =>
  colors.map((color, at) => rect(0, (at * height) / colors.length, width, height / colors.length, color)).join('');

/** A cross left of the centre, as on the Scandinavian flags. */
const scandinavianCross = (ground: string, cross: string, inner?: string) =>
  rect(0, 0, width, height, ground) +
  rect(6.5, 0, 3.5, height, cross) +
  rect(0, 7.25, width, 3.5, cross) +
  (inner ? rect(7.4, 0, 1.7, height, inner) + rect(0, 8.15, width, 1.7, inner) : '');

const mapleLeaf =
  '<path transform="translate(12 9) scale(.0029) translate(-4800 -2400)" fill="#D52B1E" d="m4890 4430-45-863a95 95 0 0 1 111-98l859 151-116-320a65 65 0 0 1 20-73l941-762-212-99a65 65 0 0 1-34-79l186-572-542 115a65 65 0 0 1-73-38l-105-247-423 454a65 65 0 0 1-111-57l204-1052-327 189a65 65 0 0 1-91-27l-332-652-332 652a65 65 0 0 1-91 27l-327-189 204 1052a65 65 0 0 1-111 57l-423-454-105 247a65 65 0 0 1-73 38l-542-115 186 572a65 65 0 0 1-34 79l-212 99 941 762a65 65 0 0 1 20 73l-116 320 859-151a95 95 0 0 1 111 98l-45 863z"/>';

const wheel =
  '<circle cx="12" cy="9" r="2.2" fill="none" stroke="#000080" stroke-width=".5"/>' +
  Array.from(
    { length: 12 },
    (_, at) => `<path transform="rotate(${at * 30} 12 9)" d="M12 9V6.9" stroke="#000080" stroke-width=".25"/>`,
  ).join('');

const unionCrosses =
  '<path d="M0 0 24 18M24 0 0 18" stroke="#FFFFFF" stroke-width="3.6"/>' +
  '<path d="M0 0 24 18M24 0 0 18" stroke="#C8102E" stroke-width="1.3"/>' +
  '<path d="M12 0V18M0 9H24" stroke="#FFFFFF" stroke-width="6"/>' +
  '<path d="M12 0V18M0 9H24" stroke="#C8102E" stroke-width="3.4"/>';

const stripes = Array.from({ length: 13 }, (_, at) => (at % 2 ? '#FFFFFF' : '#B22234'));
const stars = Array.from({ length: 20 }, (_, at) => {
  const [column, row] = [at % 5, Math.floor(at / 5)];
  return `<circle cx="${1.2 + column * 1.9}" cy="${1.4 + row * 2.3}" r=".5" fill="#FFFFFF"/>`;
}).join('');

export const flags = {
  FlagIconAustria: flag(horizontalStripes('#C8102E', '#FFFFFF', '#C8102E')),
  FlagIconBelgium: flag(verticalStripes('#1A1A1A', '#FDDA24', '#EF3340')),
  FlagIconCanada: flag(rect(0, 0, 24, 18, '#D52B1E'), rect(5, 0, 14, 18, '#FFFFFF'), mapleLeaf),
  FlagIconCzechRepublic: flag(horizontalStripes('#FFFFFF', '#D7141A'), '<path d="M0 0 12 9 0 18Z" fill="#11457E"/>'),
  FlagIconDenmark: flag(scandinavianCross('#C8102E', '#FFFFFF')),
  FlagIconFinland: flag(scandinavianCross('#FFFFFF', '#003580')),
  FlagIconFrance: flag(verticalStripes('#0055A4', '#FFFFFF', '#EF4135')),
  FlagIconGermany: flag(horizontalStripes('#1A1A1A', '#DD0000', '#FFCE00')),
  FlagIconIndia: flag(horizontalStripes('#FF9933', '#FFFFFF', '#138808'), wheel),
  FlagIconIreland: flag(verticalStripes('#169B62', '#FFFFFF', '#FF883E')),
  FlagIconItaly: flag(verticalStripes('#009246', '#FFFFFF', '#CE2B37')),
  FlagIconJapan: flag(rect(0, 0, 24, 18, '#FFFFFF'), '<circle cx="12" cy="9" r="5.2" fill="#BC002D"/>'),
  FlagIconNetherlands: flag(horizontalStripes('#AE1C28', '#FFFFFF', '#21468B')),
  FlagIconNorway: flag(scandinavianCross('#BA0C2F', '#FFFFFF', '#00205B')),
  FlagIconPoland: flag(horizontalStripes('#FFFFFF', '#DC143C')),
  FlagIconSpain: flag(rect(0, 0, 24, 18, '#AA151B'), rect(0, 4.5, 24, 9, '#F1BF00')),
  FlagIconSweden: flag(scandinavianCross('#006AA7', '#FECC02')),
  FlagIconSwitzerland: flag(
    rect(0, 0, 24, 18, '#DA291C'),
    rect(10.3, 4, 3.4, 10, '#FFFFFF'),
    rect(7, 7.3, 10, 3.4, '#FFFFFF'),
  ),
  FlagIconUnitedKingdom: flag(rect(0, 0, 24, 18, '#012169'), unionCrosses),
  FlagIconUnitedStates: flag(horizontalStripes(...stripes), rect(0, 0, 10, 9.7, '#3C3B6E'), stars),
};

// All symbols of Code 128. The digits are the widths of bar, gap, bar, gap, bar and gap. The stop symbol ends with one
// more bar.
const symbols = (
  '212222 222122 222221 121223 121322 131222 122213 122312 132212 221213 221312 231212 112232 122132 122231 113222 ' +
  '123122 123221 223211 221132 221231 213212 223112 312131 311222 321122 321221 312212 322112 322211 212123 212321 ' +
  '232121 111323 131123 131321 112313 132113 132311 211313 231113 231311 112133 112331 132131 113123 113321 133121 ' +
  '313121 211331 231131 213113 213311 213131 311123 311321 331121 312113 312311 332111 314111 221411 431111 111224 ' +
  '111422 121124 121421 141122 141221 112214 112412 122114 122411 142112 142211 241211 221114 413111 241112 134111 ' +
  '111242 121142 121241 114212 124112 124211 411212 421112 421211 212141 214121 412121 111143 111341 131141 114113 ' +
  '114311 411113 411311 113141 114131 311141 411131 211412 211214 211232 2331112'
).split(' ');
const stopSymbol = 106;

type CharacterSet = 'A' | 'B' | 'C';
const characterSets: CharacterSet[] = ['C', 'B', 'A'];
const startSymbols = { A: 103, B: 104, C: 105 };
const switchSymbols = { A: 101, B: 100, C: 99 };
/** The symbol that switches between the character sets A and B for one character. */
const shiftSymbol = 98;

/**
 * Encodes the next character or pair of digits, which begins at position `at`, in the given character set. Returns its
 * symbol and the number of characters that the symbol covers, or undefined if the set lacks the character.
 */
function encodeNext(set: CharacterSet, text: string, at: number): { symbol: number; length: number } | undefined {
  if (set === 'C') {
    const pair = text.slice(at, at + 2);
    return /^\d\d$/.test(pair) ? { symbol: Number(pair), length: 2 } : undefined;
  }
  const code = text.charCodeAt(at);
  if (code >= 32 && code < 96) return { symbol: code - 32, length: 1 };
  if (set === 'A' && code < 32) return { symbol: code + 64, length: 1 };
  if (set === 'B' && code >= 96 && code < 128) return { symbol: code - 32, length: 1 };
}

/**
 * Returns the numbers of the symbols in the shortest bar code for the text, including the start and stop symbols.
 * Returns undefined if the text is empty or has characters that Code 128 lacks.
 */
export function encodeCode128(text: string): number[] | undefined {
  if (!text) return;
  // Works backwards from the end of the text. `codes[at][set]` is the shortest code for the text from position `at` on,
  // if `set` is the active character set there.
  const codes: Partial<Record<CharacterSet, number[]>>[] = Array.from({ length: text.length + 1 }, () => ({}));
  codes[text.length] = { A: [], B: [], C: [] };
  for (let at = text.length - 1; at >= 0; at -= 1) {
    const direct = characterSets.flatMap((set) => {
      const next = encodeNext(set, text, at);
      const rest = next && codes[at + next.length]?.[set];
      return next && rest ? [{ set, code: [next.symbol, ...rest] }] : [];
    });
    for (const set of characterSets) {
      const all = direct.map((each) => (each.set === set ? each.code : [switchSymbols[each.set], ...each.code]));
      const other = { A: 'B', B: 'A', C: undefined }[set] as CharacterSet | undefined;
      const single = other && encodeNext(other, text, at);
      const rest = codes[at + 1]?.[set];
      if (single && rest) all.push([shiftSymbol, single.symbol, ...rest]);
      codes[at] = { ...codes[at], [set]: all.sort((a, b) => a.length - b.length)[0] };
    }
  }
  const [best] = characterSets
    .flatMap((set) => (codes[0]?.[set] ? [[startSymbols[set], ...(codes[0][set] as number[])]] : []))
    .sort((a, b) => a.length - b.length);
  if (!best) return;
  const sum = best.reduce((total, symbol, place) => total + symbol * Math.max(place, 1), 0);
  return [...best, sum % 103, stopSymbol];
}

/**
 * Returns an SVG path that draws the bars with a height of 1, and the total width. Widths are in modules: the thinnest
 * bar is one module wide.
 */
export function drawBars(codes: number[]): { path: string; width: number } {
  let [path, width] = ['', 0];
  const widths = codes.flatMap((code) => [...(symbols[code] ?? '')].map(Number));
  for (const [place, size] of widths.entries()) {
    if (place % 2 === 0) path += `M${width} 0h${size}v1h-${size}z`;
    width += size;
  }
  return { path, width };
}

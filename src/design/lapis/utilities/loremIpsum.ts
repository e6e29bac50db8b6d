const sentences = [
  'Lorem ipsum dolor sit amet, consectetur adipiscing elit, sed do eiusmod tempor incididunt ut labore et dolore magna aliqua.',
  'Ut enim ad minim veniam, quis nostrud exercitation ullamco laboris nisi ut aliquip ex ea commodo consequat.',
  'Duis aute irure dolor in reprehenderit in voluptate velit esse cillum dolore eu fugiat nulla pariatur.',
  'Excepteur sint occaecat cupidatat non proident, sunt in culpa qui officia deserunt mollit anim id est laborum.',
  'Sed ut perspiciatis unde omnis iste natus error sit voluptatem accusantium doloremque laudantium.',
  'Totam rem aperiam, eaque ipsa quae ab illo inventore veritatis et quasi architecto beatae vitae dicta sunt explicabo.',
  'Nemo enim ipsam voluptatem quia voluptas sit aspernatur aut odit aut fugit.',
  'Sed quia consequuntur magni dolores eos qui ratione voluptatem sequi nesciunt.',
  'Neque porro quisquam est, qui dolorem ipsum quia dolor sit amet, consectetur, adipisci velit.',
  'Sed quia non numquam eius modi tempora incidunt ut labore et dolore magnam aliquam quaerat voluptatem.',
  'Ut enim ad minima veniam, quis nostrum exercitationem ullam corporis suscipit laboriosam?',
  'Nisi ut aliquid ex ea commodi consequatur?',
  'Quis autem vel eum iure reprehenderit qui in ea voluptate velit esse quam nihil molestiae consequatur?',
  'Vel illum qui dolorem eum fugiat quo voluptas nulla pariatur?',
];

type Options = { clamp?: boolean; maxLength?: number; random?: boolean };

/** Returns `count` sentences of filler text, shortened to `maxLength`. */
export function loremIpsum(count = 1, { clamp = true, maxLength, random = false }: Options = {}) {
  const pick = (at: number) => sentences[random ? Math.floor(Math.random() * sentences.length) : at % sentences.length];
  const text = Array.from({ length: count }, (_, at) => pick(at)).join(' ');
  if (!maxLength || text.length <= maxLength) return text;
  if (clamp && !'!?.'.includes(text.charAt(maxLength - 1))) return `${text.slice(0, maxLength - 3).trimEnd()}[…]`;
  return text.slice(0, maxLength - 1).trim();
}

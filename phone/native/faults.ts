import { reportFault } from './signals.ts';
import type { Node, Props } from './views.ts';

const isText = (name = '') => /Text/.test(name);

/** Text outside of a text component crashes the app. */
export function checkTextParent({ name, props }: Node, parent?: Node) {
  if (name === 'RCTRawText' && !isText(parent?.name))
    reportFault(
      `Text outside of <Text>, in ${parent?.name} ${parent?.props.testID ?? ''}: ${JSON.stringify(props.text)}`,
    );
}

const words = (text: string) => new Set(text.split(' '));
const ends = 'flex-start center flex-end';
const spaces = 'space-between space-around space-evenly';

// The values that React Native accepts, from its own source (`conversions.h`). It ignores all others, and only the
// phone's log mentions them.
const acceptedWords: Record<string, Set<string>> = {
  alignContent: words(`auto ${ends} stretch ${spaces}`),
  alignItems: words(`auto ${ends} stretch baseline`),
  alignSelf: words(`auto ${ends} stretch baseline`),
  borderStyle: words('solid dotted dashed'),
  boxSizing: words('border-box content-box'),
  direction: words('inherit ltr rtl'),
  display: words('flex none contents'),
  flexDirection: words('row column row-reverse column-reverse'),
  flexWrap: words('nowrap wrap wrap-reverse'),
  fontStyle: words('normal italic oblique'),
  fontWeight: words('normal regular bold 100 200 300 400 500 600 700 800 900'),
  justifyContent: words(`auto ${ends} ${spaces}`),
  overflow: words('visible hidden scroll'),
  pointerEvents: words('none box-none box-only auto'),
  position: words('static relative absolute'),
  resizeMode: words('cover contain stretch center repeat none'),
  textAlign: words('auto start end left center right justify'),
  textTransform: words('none uppercase lowercase capitalize unset'),
};

const length =
  /^(width|height|top|right|bottom|left|start|end|flexBasis|(row|column)?gap|(min|max)(Width|Height)|(margin|padding|inset)\w*)$/i;
const isLength = (value: string) => /^(-?[\d.]+%?|auto|max-content|fit-content|stretch)$/.test(value);

function isAccepted(name: string, value: unknown): boolean {
  if (typeof value === 'number') return Number.isFinite(value);
  if (typeof value !== 'string') return true;
  return acceptedWords[name]?.has(value) ?? (!length.test(name) || isLength(value));
}

export function checkProps(view: string, props: Props) {
  for (const name of Object.keys(props))
    if (!isAccepted(name, props[name]))
      reportFault(
        `The phone reads no ${name} ${JSON.stringify(props[name]) ?? ''} (${props[name]}) in ${view} ${props.testID ?? ''}`,
      );
}

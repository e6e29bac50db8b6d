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

const toWordSet = (text: string) => new Set(text.split(' '));
const edgeAlignments = 'flex-start center flex-end';
const spaceAlignments = 'space-between space-around space-evenly';

// The values that React Native accepts, from its own source (`conversions.h`). It ignores all others, and only the
// phone's log mentions them.
const acceptedWords: Record<string, Set<string>> = {
  alignContent: toWordSet(`auto ${edgeAlignments} stretch ${spaceAlignments}`),
  alignItems: toWordSet(`auto ${edgeAlignments} stretch baseline`),
  alignSelf: toWordSet(`auto ${edgeAlignments} stretch baseline`),
  borderStyle: toWordSet('solid dotted dashed'),
  boxSizing: toWordSet('border-box content-box'),
  direction: toWordSet('inherit ltr rtl'),
  display: toWordSet('flex none contents'),
  flexDirection: toWordSet('row column row-reverse column-reverse'),
  flexWrap: toWordSet('nowrap wrap wrap-reverse'),
  fontStyle: toWordSet('normal italic oblique'),
  fontWeight: toWordSet('normal regular bold 100 200 300 400 500 600 700 800 900'),
  justifyContent: toWordSet(`auto ${edgeAlignments} ${spaceAlignments}`),
  overflow: toWordSet('visible hidden scroll'),
  pointerEvents: toWordSet('none box-none box-only auto'),
  position: toWordSet('static relative absolute'),
  resizeMode: toWordSet('cover contain stretch center repeat none'),
  textAlign: toWordSet('auto start end left center right justify'),
  textTransform: toWordSet('none uppercase lowercase capitalize unset'),
};

const lengthPropPattern =
  /^(width|height|top|right|bottom|left|start|end|flexBasis|(row|column)?gap|(min|max)(Width|Height)|(margin|padding|inset)\w*)$/i;
const isLength = (value: string) => /^(-?[\d.]+%?|auto|max-content|fit-content|stretch)$/.test(value);

function isValidProp(name: string, value: unknown): boolean {
  if (typeof value === 'number') return Number.isFinite(value);
  if (typeof value !== 'string') return true;
  return acceptedWords[name]?.has(value) ?? (!lengthPropPattern.test(name) || isLength(value));
}

export function checkProps(view: string, props: Props) {
  for (const name of Object.keys(props))
    if (!isValidProp(name, props[name]))
      reportFault(
        `The phone reads no ${name} ${JSON.stringify(props[name]) ?? ''} (${props[name]}) in ${view} ${props.testID ?? ''}`,
      );
}

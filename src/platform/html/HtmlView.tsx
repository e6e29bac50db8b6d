import { Fragment, type ReactNode } from 'react';
import { type StyleProp, StyleSheet, Text, type TextStyle, View, type ViewProps, type ViewStyle } from 'react-native';
import { links } from '@/platform/links';
import { HtmlImage } from './HtmlImage';
import { type HtmlNode, isBlank, isBlock, isHidden, isTextElement, parseHtml, visibleText } from './nodes';

type DrawNodes = (nodes: HtmlNode[], parent: HtmlNode | null) => ReactNode[];

type Props = ViewProps & {
  value: string;
  /** Styles by tag name. */
  stylesheet?: Record<string, StyleProp<TextStyle>>;
  /** The text before each item of an unordered list. */
  bullet?: string;
  /** The text after each paragraph that has more content after it. */
  paragraphBreak?: string;
  textStyle?: StyleProp<TextStyle>;
  /**
   * Draws a node in another way than usual. Return `undefined` for the usual way, or `null` to hide the node. `draw`
   * draws a list of child nodes.
   */
  renderNode?: (
    node: HtmlNode,
    index: number,
    siblings: HtmlNode[],
    parent: HtmlNode | null,
    draw: DrawNodes,
  ) => ReactNode | undefined;
  /** By default, the link opens outside the app. */
  onLinkPress?: (url: string) => void;
};

const openLink = (url: string) => {
  links.open(url).catch((error: unknown) => console.warn('Link not opened', error));
};

/** Shows HTML as native text. */
export function HtmlView({
  value,
  stylesheet = {},
  bullet = '• ',
  // Without the invisible character, the empty line would have no height.
  paragraphBreak = '\n\u200B',
  textStyle,
  renderNode,
  onLinkPress = openLink,
  ...props
}: Props) {
  const styleOf = (node: HtmlNode) => [defaultTextStyles[node.name ?? ''], stylesheet[node.name ?? '']];

  /**
   * Returns the text styles that an element inherits from its parents. Browsers pass these styles on, but native views
   * do not.
   */
  const inherited = (node: HtmlNode | null): StyleProp<TextStyle> =>
    node ? [inherited(node.parent), !isTextElement(node) && splitStyle(stylesheet[node.name ?? '']).text] : textStyle;

  const content = (node: HtmlNode) => draw(node.children ?? [], node);

  function drawDefault(node: HtmlNode, index: number, siblings: HtmlNode[]): ReactNode {
    if (node.type === 'text') return visibleText(node, index, siblings);
    const style = styleOf(node);
    const href = node.attribs?.href;
    switch (node.name) {
      case 'br':
        return '\n';
      case 'hr':
        return <View style={styles.rule} />;
      case 'img':
        return <HtmlImage {...node.attribs} />;
      case 'a':
        return (
          <Text role="link" style={style} onPress={href ? () => onLinkPress(href) : undefined}>
            {content(node)}
          </Text>
        );
      case 'li':
        return (
          <Text style={style}>
            {node.parent?.name === 'ol' ? `${itemNumberOf(node, siblings)}. ` : bullet}
            {content(node)}
          </Text>
        );
      case 'p':
        return (
          <Text style={style}>
            {content(node)}
            {siblings.slice(index + 1).some((next) => !isBlank(next)) && paragraphBreak}
          </Text>
        );
    }
    if (isTextElement(node)) return <Text style={style}>{content(node)}</Text>;
    return <View style={splitStyle(stylesheet[node.name ?? '']).box}>{content(node)}</View>;
  }

  /**
   * Inside a text, each block element begins on a new line. Inside a view, each block element is a child of its own,
   * and everything between two of them becomes one text.
   */
  function draw(nodes: HtmlNode[], parent: HtmlNode | null): ReactNode[] {
    const inText = parent !== null && isTextElement(parent);
    const drawn: ReactNode[] = [];
    let run: ReactNode[] = [];
    const endRun = (key: number) => {
      if (run.length)
        drawn.push(
          <Text key={`text ${key}`} style={inherited(parent)}>
            {run}
          </Text>,
        );
      run = [];
    };
    for (const [index, node] of nodes.entries()) {
      if (isHidden(node)) continue;
      const customElement = renderNode?.(node, index, nodes, parent, draw);
      const between = isBlank(node) && [nodes[index - 1], nodes[index + 1]].some((next) => !next || isBlock(next));
      if (customElement === undefined && between) continue;
      const element = customElement === undefined ? drawDefault(node, index, nodes) : customElement;
      if (element === null || element === '') continue;
      const hasBreak = inText && customElement === undefined && isBlock(node) && drawn.length > 0;
      const keyed = (
        <Fragment key={index}>
          {hasBreak && '\n'}
          {element}
        </Fragment>
      );
      if (inText) drawn.push(keyed);
      else if (isBlock(node)) {
        endRun(index);
        drawn.push(keyed);
      } else run.push(keyed);
    }
    endRun(nodes.length);
    return drawn;
  }

  return <View {...props}>{draw(parseHtml(value), null)}</View>;
}

const itemNumberOf = (item: HtmlNode, siblings: HtmlNode[]) =>
  siblings.filter((node) => node.name === 'li').indexOf(item) + 1;

const viewStylePattern =
  /^(margin|padding|border|background|width|height|min|max|flex|align|justify|position|top|left|right|bottom|overflow)/;

/** Separates the styles that a view supports from those that only a text supports. */
function splitStyle(style: StyleProp<TextStyle>): { box: ViewStyle; text: TextStyle } {
  const entries = Object.entries(StyleSheet.flatten(style) ?? {});
  return {
    box: Object.fromEntries(entries.filter(([name]) => viewStylePattern.test(name))),
    text: Object.fromEntries(entries.filter(([name]) => !viewStylePattern.test(name))),
  };
}

const boldStyle = { fontWeight: 'bold' } as const;
const defaultTextStyles: Record<string, TextStyle> = {
  a: { textDecorationLine: 'underline' },
  b: boldStyle,
  strong: boldStyle,
  i: { fontStyle: 'italic' },
  em: { fontStyle: 'italic' },
  u: { textDecorationLine: 'underline' },
  s: { textDecorationLine: 'line-through' },
  del: { textDecorationLine: 'line-through' },
  h1: { ...boldStyle, fontSize: 32 },
  h2: { ...boldStyle, fontSize: 24 },
  h3: { ...boldStyle, fontSize: 19 },
  h4: { ...boldStyle, fontSize: 16 },
  h5: { ...boldStyle, fontSize: 13 },
  h6: { ...boldStyle, fontSize: 11 },
  small: { fontSize: 12 },
};
const styles = StyleSheet.create({ rule: { height: 1, marginVertical: 8, backgroundColor: '#CCCCCC' } });

import { isRecord } from '@/core/isRecord';
import { palette, typography } from '@/design/theme';
import { SvgMarkup } from '@/platform/drawing';
import { type HtmlNode, HtmlView } from '@/platform/html';
import { StyleSheet, Text, View } from '@/platform/ui';
import { CTAButton, CTAButtonPreset } from '@/ui/controls';
import { openDeeplink } from '@/ui/links';
import { parseInlineStyle, writeSvg } from '../content/marketingMarkup';
import { FeedCard } from './FeedCard';

type Props = { componentId: string; cardData: unknown; index: number; width: number; cardHeight: number };

/** Returns the texts of a card. Marketers can add any other fields, which are ignored. */
const getTextFields = (card: unknown): Readonly<Record<string, string | undefined>> =>
  Object.fromEntries(
    Object.entries(isRecord(card) ? card : {}).flatMap(([name, value]) =>
      typeof value === 'string' ? [[name, value]] : [],
    ),
  );

/** A card of the marketing service: either in the app's own layout, or with its own HTML. */
export function BrazeFeedCard({ componentId, cardData, index, width, cardHeight }: Props) {
  const { type, html = '', eyebrowText, headlineText, ctaText, deepLink, imageUrl, videoUrl } = getTextFields(cardData);
  if (type === 'htmlCard') return <BrazeHtml html={html} />;
  if (type !== 'standardCard') return null;
  return (
    <FeedCard
      componentId={componentId}
      eyebrowText={eyebrowText}
      headlineText={headlineText}
      index={index}
      w={width}
      h={cardHeight}
      media={{ w: width, h: cardHeight, videoUrl, bgImg: imageUrl }}
      link={{ deepLinkType: 'custom_deep_link', deepLink, text: ctaText }}
    />
  );
}

type RenderChildren = (nodes: HtmlNode[], parent: HtmlNode | null) => React.ReactNode[];

function renderHtmlNode(
  node: HtmlNode,
  _index: number,
  _siblings: HtmlNode[],
  parent: HtmlNode | null,
  draw: RenderChildren,
) {
  const { name = '', attribs = {}, children = [] } = node;
  const style = parseInlineStyle(attribs.style);
  const open = () => openDeeplink(attribs.href ?? '');
  switch (name) {
    case 'svg':
      return <SvgMarkup xml={writeSvg(node)} />;
    case 'div':
    case 'container':
      return <View style={[name === 'div' && styles.div, style]}>{draw(children, node)}</View>;
    case 'h3':
    case 'h4':
    case 'p':
      return <Text style={[styles[name], style]}>{draw(children, parent)}</Text>;
    case 'a':
      return (
        <Text role="link" style={[styles.a, style]} onPress={open}>
          {draw(children, parent)}
        </Text>
      );
    case 'primary-button':
    case 'secondary-button': {
      const preset = name === 'primary-button' ? CTAButtonPreset.primary : CTAButtonPreset.secondary;
      return (
        <CTAButton preset={preset} title={children[0]?.data?.trim() ?? ''} style={style} onDebouncedPress={open} />
      );
    }
  }
}

/** The HTML of marketers may contain special elements for buttons, such as `primary-button`. Scripts are never run. */
const BrazeHtml = ({ html }: { html: string }) => (
  <HtmlView value={html.trim().replace(/>[\n\r]\s*/g, '>')} renderNode={renderHtmlNode} style={styles.card} />
);

const horizontalMargin = { marginHorizontal: 32 };
const styles = StyleSheet.create({
  card: { overflow: 'hidden', backgroundColor: palette.white },
  div: horizontalMargin,
  h3: { ...typography.header3, ...horizontalMargin, lineHeight: 28, marginVertical: 20 },
  h4: { ...typography.header3, ...horizontalMargin, lineHeight: 24, letterSpacing: 1, marginVertical: 20 },
  p: { ...typography.paragraph, ...horizontalMargin, marginVertical: 10 },
  a: { textDecorationLine: 'underline' },
});

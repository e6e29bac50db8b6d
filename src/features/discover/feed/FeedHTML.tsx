import type { ComponentProps } from 'react';
import { palette, typography } from '@/design/theme';
import { device } from '@/platform/device';
import { StyleSheet, Text, View } from '@/platform/ui';
import { VellsHTML } from '@/ui/html';
import { sendFeedLink } from './useDeepLinks';

/** Removes empty elements, which editors leave behind, and line breaks, which only fit the editor's own screen. */
export const cleanEditorialHtml = (html: string) => html.replaceAll('<br>', ' ').replace(/<\w+>\s*<\/[^>]*>/g, '');

type RenderNode = NonNullable<ComponentProps<typeof VellsHTML>['renderNode']>;

/** Renders superscript and subscript, which React Native's text does not support. */
const renderNode: RenderNode = (node, _index, _siblings, parent, draw) => {
  if (node.name !== 'sup' && node.name !== 'sub') return undefined;
  const step = (fontSizes[parent?.name ?? ''] ?? 16) / 4;
  const isRaised = node.name === 'sup';
  const text = <Text style={smallText}>{draw(node.children ?? [], node)}</Text>;
  if (device.os === 'ios')
    return <View style={{ flexDirection: 'row', top: isRaised ? -step : 1.5 * step }}>{text}</View>;
  return <View style={{ height: 3.5 * step, paddingTop: isRaised ? 0 : step / 2 }}>{text}</View>;
};

/** The text of a story. Its links open in the same way as all links of the feed. */
export const FeedHTML = ({ rawHtml }: { rawHtml: string }) => (
  <VellsHTML
    rawHtml={cleanEditorialHtml(rawHtml)}
    stylesheet={styles}
    paragraphBreak=""
    renderNode={renderNode}
    onLinkPress={(deepLink) =>
      sendFeedLink({ deepLinkType: 'custom_deep_link', deepLink, _contentType: 'scrolling_editorial' })
    }
  />
);

const smallText = { ...typography.formNotice, color: palette.black, lineHeight: 12 };
const headingStyle = { ...typography.header3, marginBottom: 12 };
const listStyle = { marginBottom: 20 };

/** The font sizes of elements whose text is larger or smaller than that of a paragraph. */
const fontSizes: Readonly<Record<string, number>> = { h1: 24, h2: 18, h4: 12, h5: 10, h6: 10, small: 12 };

const styles = StyleSheet.create({
  p: { ...typography.paragraph, marginBottom: 20 },
  div: typography.paragraph,
  ol: listStyle,
  ul: listStyle,
  li: { ...typography.paragraph, width: '100%' },
  h1: { ...headingStyle, fontSize: 24, lineHeight: 28 },
  h2: { ...headingStyle, fontSize: 18, lineHeight: 24 },
  h3: { ...headingStyle, letterSpacing: 1, lineHeight: 24 },
  h4: { ...headingStyle, fontSize: 12, letterSpacing: 1, lineHeight: 16 },
  h5: { ...headingStyle, fontSize: 10, letterSpacing: 0.83, lineHeight: 16 },
  h6: { ...headingStyle, fontSize: 10, letterSpacing: 0.83, lineHeight: 16 },
  a: { color: palette.red, textDecorationLine: 'underline', textDecorationColor: palette.red },
  small: { fontSize: 12 },
});

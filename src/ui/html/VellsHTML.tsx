import type { ComponentProps } from 'react';
import { cleanHtml } from '@/design/lapis/feed/cleanHtml';
import { typography } from '@/design/theme';
import { decodeHtml, HtmlView } from '@/platform/html';
import { ErrorBoundary } from '@/platform/navigation/ErrorBoundary';
import { StyleSheet, Text } from '@/platform/ui';
import { automation } from '@/ui/automation';

type Props = Omit<ComponentProps<typeof HtmlView>, 'value'> & {
  rawHtml: string;
  /** Links to these addresses become plain text. */
  suppressLinks?: readonly string[];
  /** Shows only the first paragraph, cut off after this many lines. */
  maxLines?: number;
};

export function getFirstParagraph(html: string): string {
  const [, paragraph = html] = /<p\b[^>]*>(.*?)<\/p>/is.exec(html) ?? [];
  return decodeHtml(paragraph.replace(/<[^>]*>/g, ' '))
    .replace(/\s+/g, ' ')
    .trim();
}

export function VellsHTML({ rawHtml, suppressLinks, maxLines, ...props }: Props) {
  const html = cleanHtml(rawHtml, suppressLinks);
  if (maxLines)
    return (
      <Text numberOfLines={maxLines} style={SVellsHTML.p} testID={automation.id.ProductDisplay.DescShippet}>
        {getFirstParagraph(html)}
      </Text>
    );
  return (
    <ErrorBoundary isHiddenOnError>
      <HtmlView value={html} stylesheet={SVellsHTML} textStyle={typography.paragraph} {...props} />
    </ErrorBoundary>
  );
}

export const SVellsHTML = StyleSheet.create({
  div: typography.paragraph,
  p: typography.paragraph,
  li: typography.paragraph,
  a: { ...typography.paragraph, textDecorationLine: 'underline' },
});

import pick from 'lodash/pick';
import type { ComponentProps } from 'react';
import { HtmlView } from '@/platform/html';
import type { TextStyle } from '@/platform/ui';
import { Box, type BoxProps } from '../components/Box';
import { Text } from '../components/text';
import { boxProps } from '../styles/props';
import { useTheme } from '../theme/ThemeProvider';
import { cleanHtml } from './cleanHtml';
import { getStyle, type HtmlStyleProps, htmlTextStyle } from './feedHtmlStyle';

type HtmlViewProps = ComponentProps<typeof HtmlView>;

export type FeedHTMLProps = BoxProps &
  Pick<HtmlViewProps, 'bullet' | 'paragraphBreak'> & {
    /** The colour of superscript and subscript text. */
    color?: string;
    rawHtml: string;
    styleProps?: HtmlStyleProps;
    /** For each of these texts, the first link whose URL contains it becomes plain text. */
    suppressLinks?: readonly string[];
  };

// On phones, `superAndSubscriptStyles` moves the box around the superscript or subscript text. Browsers align the text
// within its line instead, so they need `verticalAlign`.
const topAlignedStyle: TextStyle = { verticalAlign: 'top' };
const bottomAlignedStyle: TextStyle = { verticalAlign: 'bottom' };

/** Phones do not support superscript and subscript text, so these styles move the text up or down. */
const superAndSubscriptStyles = {
  sup: { align: 'flex-start', pb: 5, mb: 0, style: topAlignedStyle },
  sub: { align: 'flex-end', pb: 0, mb: -5, style: bottomAlignedStyle },
} as const;

/** Shows HTML from editors in the fonts of the theme. */
export function FeedHTML({
  bullet = '• ',
  color,
  paragraphBreak = '',
  rawHtml,
  styleProps,
  suppressLinks,
  ...props
}: FeedHTMLProps) {
  const { theme } = useTheme();
  const small = htmlTextStyle(theme, { fontSize: 'sm', lineHeight: 10 }, color);

  const renderNode: HtmlViewProps['renderNode'] = (node, index, _siblings, _parent, draw) => {
    const { name, children = [] } = node;
    if (name !== 'sup' && name !== 'sub') return undefined;
    return (
      <Box key={`${name}-${index}`} direction="column" {...superAndSubscriptStyles[name]}>
        <Text adjustsFontSizeToFit minimumFontScale={1} style={small}>
          {draw(children, node)}
        </Text>
      </Box>
    );
  };

  return (
    <Box {...pick(props, [...boxProps, 'onLayout', 'style'])}>
      <HtmlView
        value={cleanHtml(rawHtml, suppressLinks)}
        stylesheet={getStyle(theme, styleProps)}
        textStyle={htmlTextStyle(theme, { fontSize: 'md' }, styleProps?.color)}
        bullet={bullet}
        paragraphBreak={paragraphBreak}
        renderNode={renderNode}
      />
    </Box>
  );
}

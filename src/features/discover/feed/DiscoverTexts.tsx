import type { ReactNode } from 'react';
import { fontFamily, palette } from '@/design/theme';
import { StyleSheet, Text, type TextStyle } from '@/platform/ui';
import { Touchable } from '@/ui/controls';
import { HeadlineStyles } from '../content/feedStyles';

export const getEllipsesAtCharacter = (text: string, cutoff: number) =>
  text.length > cutoff ? `${text.slice(0, cutoff)}...` : text;

type ButtonProps = { title: string; onButtonPress: () => unknown; cutoffTitleAt: number };

/** The button is as wide as its title, or as wide as the card if the title is long. */
export function DiscoverButton({ title, onButtonPress, cutoffTitleAt }: ButtonProps) {
  const isLong = title.length >= cutoffTitleAt;
  return (
    <Touchable
      role="button"
      aria-label={title}
      style={[styles.button, isLong ? styles.wide : styles.narrow]}
      onPress={onButtonPress}
    >
      <Text
        numberOfLines={1}
        adjustsFontSizeToFit={!isLong}
        style={[styles.buttonText, { marginHorizontal: isLong ? 13 : 44 }]}
      >
        {getEllipsesAtCharacter(title, cutoffTitleAt)}
      </Text>
    </Touchable>
  );
}

type EyebrowProps = { text: string; cutoffTitleAt: number } & Pick<TextStyle, 'color' | 'fontWeight' | 'fontSize'>;

export function DiscoverEyebrowText({
  text,
  cutoffTitleAt,
  color = palette.white,
  fontWeight = 'bold',
  fontSize = 16,
}: EyebrowProps) {
  return (
    <Text
      numberOfLines={1}
      adjustsFontSizeToFit={text.length <= cutoffTitleAt}
      style={[styles.eyebrow, { color, fontWeight, fontSize }]}
    >
      {getEllipsesAtCharacter(text, cutoffTitleAt)}
    </Text>
  );
}

type HeadlineProps = { children?: ReactNode; numberOfLines?: number } & Pick<TextStyle, 'color'>;

export const DiscoverHeadlineText = ({ children, color = palette.white, numberOfLines = 3 }: HeadlineProps) => (
  <Text role="heading" numberOfLines={numberOfLines} style={[HeadlineStyles.headlineCardTitle, { color }]}>
    {children}
  </Text>
);

const styles = StyleSheet.create({
  button: {
    minHeight: 52,
    marginTop: 32,
    marginBottom: 2,
    flexShrink: 0,
    justifyContent: 'center',
    backgroundColor: palette.white,
  },
  narrow: { alignSelf: 'flex-start', maxWidth: '100%' },
  wide: { width: '100%', alignItems: 'center' },
  buttonText: {
    fontFamily: fontFamily.interstateBold,
    fontWeight: '700',
    fontSize: 12,
    lineHeight: 16,
    letterSpacing: 1,
    textTransform: 'uppercase',
    color: palette.black,
  },
  eyebrow: { fontFamily: fontFamily.arial, lineHeight: 20, marginBottom: 8 },
});

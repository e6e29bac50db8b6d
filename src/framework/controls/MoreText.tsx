import { type ReactNode, useState } from 'react';
import { translationKeys, useTr } from '@/i18n';
import {
  type StyleProp,
  StyleSheet,
  Text,
  type TextStyle,
  TouchableOpacity,
  View,
  type ViewStyle,
} from '@/platform/ui';

type Props = {
  text: string;
  numberOfCharacters: number;
  /** "inward" puts the link into the text's last line; anything else below the text. */
  format?: string;
  textMore?: string;
  textLess?: string;
  renderMoreLessOutwardSection?: (shouldShowMore: boolean, onPress: () => void) => ReactNode;
  containerStyle?: StyleProp<ViewStyle>;
  textStyle?: StyleProp<TextStyle>;
  textMoreLessStyle?: StyleProp<TextStyle>;
};

/** A long text, cut until somebody asks for the rest. */
export function MoreText({ text, numberOfCharacters, format, textStyle, ...props }: Props) {
  const tr = useTr();
  const { readMore, readLess } = translationKeys.keel.moreText;
  const [shouldShowMore, setShouldShowMore] = useState(true);
  const toggle = () => setShouldShowMore(!shouldShowMore);

  // Whole characters: half an emoji would show as a question mark.
  const characters = [...text];
  if (characters.length <= numberOfCharacters)
    return (
      <View style={props.containerStyle}>
        <Text style={textStyle}>{text}</Text>
      </View>
    );

  const visibleText = shouldShowMore ? characters.slice(0, numberOfCharacters).join('') : text;
  const link = shouldShowMore ? (props.textMore ?? tr.string(readMore)) : (props.textLess ?? tr.string(readLess));
  // It is read out with its text, which is part of the button.
  if (format === 'inward')
    return (
      <TouchableOpacity accessibilityRole="button" activeOpacity={0.5} onPress={toggle} style={props.containerStyle}>
        <Text style={textStyle}>
          {visibleText} <Text style={[styles.link, props.textMoreLessStyle]}>{link}</Text>
        </Text>
      </TouchableOpacity>
    );
  return (
    <View style={[styles.column, props.containerStyle]}>
      <Text style={textStyle}>{visibleText}</Text>
      {props.renderMoreLessOutwardSection ? (
        props.renderMoreLessOutwardSection(shouldShowMore, toggle)
      ) : (
        <TouchableOpacity
          accessibilityLabel={link}
          accessibilityRole="button"
          activeOpacity={0.5}
          hitSlop={10}
          onPress={toggle}
        >
          <Text style={[styles.link, styles.below, props.textMoreLessStyle]}>{link}</Text>
        </TouchableOpacity>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  column: { alignItems: 'flex-start' },
  link: { color: '#0066DB' },
  below: { marginTop: 5 },
});

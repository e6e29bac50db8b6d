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
  /** "inward" puts the link at the end of the text; any other value puts it below the text. */
  format?: string;
  textMore?: string;
  textLess?: string;
  renderMoreLessOutwardSection?: (shouldShowMore: boolean, onPress: () => void) => ReactNode;
  containerStyle?: StyleProp<ViewStyle>;
  textStyle?: StyleProp<TextStyle>;
  textMoreLessStyle?: StyleProp<TextStyle>;
};

/** Shortens a long text and adds a link that shows all of it. */
export function MoreText({ text, numberOfCharacters, format, textStyle, ...props }: Props) {
  const tr = useTr();
  const { readMore, readLess } = translationKeys.keel.moreText;
  const [shouldShowMore, setShouldShowMore] = useState(true);
  const toggle = () => setShouldShowMore(!shouldShowMore);

  // Counts whole characters, because half an emoji would show as a question mark.
  const characters = [...text];
  if (characters.length <= numberOfCharacters)
    return (
      <View style={props.containerStyle}>
        <Text style={textStyle}>{text}</Text>
      </View>
    );

  const visibleText = shouldShowMore ? characters.slice(0, numberOfCharacters).join('') : text;
  const link = shouldShowMore ? (props.textMore ?? tr.string(readMore)) : (props.textLess ?? tr.string(readLess));
  // This button has no `accessibilityLabel`, because screen readers would read the label instead of the text inside the
  // button.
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

import { type StyleProp, StyleSheet, Text, type TextStyle, View, type ViewStyle } from '@/platform/ui';
import { TouchableOpacityLink } from './TouchableOpacityLink';

type Props = {
  items: { title: string; onPress?: () => void; href?: string }[];
  separator?: string;
  showTrailingSeparator?: boolean;
  style?: StyleProp<ViewStyle>;
  breadcrumbContainerStyle?: StyleProp<ViewStyle>;
  titleStyle?: StyleProp<TextStyle>;
  titleClickableStyle?: StyleProp<TextStyle>;
  titleDisabledStyle?: StyleProp<TextStyle>;
  separatorStyle?: StyleProp<TextStyle>;
};

export const Breadcrumbs = ({ items, separator, showTrailingSeparator, style, ...looks }: Props) => (
  <View style={[styles.trail, style]}>
    {items.map(({ title, onPress, href }, at) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: two steps may have the same title
      <View key={at} style={[styles.item, looks.breadcrumbContainerStyle]}>
        {onPress ? (
          <TouchableOpacityLink onPress={onPress} href={href}>
            <Text style={[looks.titleStyle, looks.titleClickableStyle]}>{title}</Text>
          </TouchableOpacityLink>
        ) : (
          <Text style={[looks.titleStyle, looks.titleDisabledStyle]}>{title}</Text>
        )}
        {(at < items.length - 1 || showTrailingSeparator) && (
          <Text style={[styles.separator, looks.separatorStyle]}>{separator || '>'}</Text>
        )}
      </View>
    ))}
  </View>
);

const styles = StyleSheet.create({
  trail: { flexDirection: 'row', flexWrap: 'wrap' },
  item: { flexDirection: 'row', paddingVertical: 3, paddingRight: 10 },
  separator: { paddingLeft: 10 },
});

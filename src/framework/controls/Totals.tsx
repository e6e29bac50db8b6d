import { isValidElement, type ReactNode } from 'react';
import { type Price, type Texts, useTr } from '@/i18n';
import { type StyleProp, StyleSheet, Text, type TextStyle, View, type ViewStyle } from '@/platform/ui';
import { formatMoney } from '../shop/products/money';

type Content = Price | ReactNode;
export type TotalProps = {
  /** `keyName` and `value` are each a text, a price or an element. */
  keyName?: Content;
  value?: Content;
  style?: StyleProp<ViewStyle>;
  keyStyle?: StyleProp<TextStyle>;
  valueStyle?: StyleProp<TextStyle>;
};

const isPrice = (content: Content): content is Price =>
  typeof content === 'object' && content !== null && !isValidElement(content) && 'currencyCode' in content;

function renderContent(tr: Texts, content: Content, style: StyleProp<TextStyle>): ReactNode {
  if (isPrice(content)) return <Text style={style}>{formatMoney(tr, content)}</Text>;
  const isText = typeof content === 'string' || typeof content === 'number';
  return isText ? <Text style={style}>{content}</Text> : content;
}

export function Total({ keyName, value, style, keyStyle, valueStyle }: TotalProps) {
  const tr = useTr();
  return (
    <View style={[styles.row, style]}>
      <View style={styles.half}>{renderContent(tr, keyName, keyStyle)}</View>
      <View style={[styles.half, styles.end]}>{renderContent(tr, value, valueStyle)}</View>
    </View>
  );
}

export const Totals = ({ totals, style }: { totals: TotalProps[]; style?: StyleProp<ViewStyle> }) => (
  <View style={style}>
    {totals.map((total, at) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: two rows may have the same name
      <Total key={at} {...total} />
    ))}
  </View>
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', paddingVertical: 3 },
  half: { width: '50%' },
  end: { alignItems: 'flex-end' },
});

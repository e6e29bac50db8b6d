import { palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, Text, View } from '@/platform/ui';
import { CTAButton, CTAButtonPreset, Touchable } from '@/ui/controls';
import type { Line } from '../model/records';
import { goToProduct } from '../navigation';
import { type ConditionalList, type LabelledAction, type TextWithId, withoutEmptyItems } from './conditionalList';
import { Links } from './Links';
import { RemoteImage } from './RemoteImage';
import { TextParts } from './TextParts';

type Pictures = { lines: Line[]; id?: string; rowId?: string };

export function Thumbnails({ lines, id, rowId }: Pictures) {
  const tr = useTr();
  return (
    <View style={styles.pictures} testID={rowId}>
      {lines.map((line, at) => (
        <Touchable
          // biome-ignore lint/suspicious/noArrayIndexKey: the same product may have been bought twice
          key={at}
          role="button"
          aria-label={line.styleName || line.product?.name}
          testID={id}
          onPress={() => goToProduct(line)}
        >
          <RemoteImage
            imageUrl={line.imageUrl}
            errorText={tr.string(trKeys.Order.ORDER_IMAGE_ERROR)}
            imageStyle={styles.picture}
            automationId={id}
          />
        </Touchable>
      ))}
    </View>
  );
}

type Props = {
  /** Shown first, for example "Order Cancelled". */
  statusTexts?: ConditionalList<TextWithId>;
  date: TextWithId;
  /** Shown beside the date, for example to mark a store purchase. */
  mark?: TextWithId | false;
  /** The order number, the number of products and the total. */
  summary?: TextWithId;
  notes?: ConditionalList<TextWithId>;
  pictures: Pictures;
  button?: LabelledAction | false;
  links?: ConditionalList<LabelledAction>;
  /** True if the parent already shows a frame with margins around this card. */
  isFramed?: boolean;
};

/** Shows one purchase of any kind in a list. */
export function PurchaseCard({ statusTexts, date, mark, notes, links, ...card }: Props) {
  const { summary, pictures, button, isFramed } = card;
  return (
    <View style={!isFramed && styles.card}>
      {withoutEmptyItems(statusTexts).map(({ text, id }) => (
        <Text key={text} style={styles.state} testID={id}>
          {text}
        </Text>
      ))}
      <View style={styles.top}>
        <Text role="heading" style={typography.header3} testID={date.id}>
          {date.text}
        </Text>
        {mark && (
          <Text style={styles.mark} testID={mark.id}>
            {mark.text}
          </Text>
        )}
      </View>
      {summary && (
        <Text style={styles.text} testID={summary.id}>
          <TextParts {...summary} />
        </Text>
      )}
      {withoutEmptyItems(notes).map(({ text, id }) => (
        <Text key={text} style={styles.text} testID={id}>
          {text}
        </Text>
      ))}
      {pictures.lines.length > 0 && <Thumbnails {...pictures} />}
      {button && (
        <CTAButton
          preset={CTAButtonPreset.secondary}
          title={button.label}
          automationId={button.id}
          style={styles.button}
          onDebouncedPress={button.onPress}
        />
      )}
      <Links of={links} />
    </View>
  );
}

const styles = StyleSheet.create({
  card: { gap: 4, marginHorizontal: 8, marginBottom: 8, padding: 16, backgroundColor: palette.white },
  state: { ...typography.header4, color: palette.darkBlue },
  top: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', gap: 8 },
  mark: { ...typography.metaBold, color: palette.grey },
  text: { ...typography.meta, color: palette.grey },
  pictures: { flexDirection: 'row', flexWrap: 'wrap', gap: 4, marginTop: 12 },
  picture: { width: 45, height: 60 },
  button: { marginTop: 16 },
});

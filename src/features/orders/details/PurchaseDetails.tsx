import type { ReactNode } from 'react';
import { palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { ScrollView, StyleSheet, Text, type TextStyle, View } from '@/platform/ui';
import { Barcode } from '@/ui/barcode';
import { CTAButton, CTAButtonPreset, Touchable } from '@/ui/controls';
import { AmountLines, PaymentDetailsUI } from '@/ui/purchase';
import { goToProduct } from '../open';
import { type Action, type ConditionalList, shown, type TextWithId } from '../parts/conditionalList';
import { Links } from '../parts/Links';
import { RemoteImage } from '../parts/RemoteImage';
import type { Block, PurchasePage, Section, ShownLine } from './page';
import { RefundQuestion } from './RefundQuestion';
import { ReturnOverview } from './ReturnOverview';

const Texts = ({ of, style }: { of?: ConditionalList<TextWithId>; style: TextStyle }) =>
  shown(of).map(({ text, id }) => (
    <Text key={text} style={style} testID={id}>
      {text}
    </Text>
  ));

const Headings = ({ of, style }: { of?: ConditionalList<TextWithId>; style: TextStyle }) =>
  shown(of).map(({ text, id }) => (
    <Text key={text} role="heading" style={style} testID={id}>
      {text}
    </Text>
  ));

const Buttons = ({ of }: { of?: ConditionalList<Action> }) =>
  shown(of).map(({ label, onPress, id }) => (
    <CTAButton
      key={label}
      preset={CTAButtonPreset.secondary}
      title={label}
      automationId={id}
      onDebouncedPress={onPress}
    />
  ));

function OrderLine({ hasPicture, ids, links, name, note, price, product, details, sizes }: ShownLine) {
  const tr = useTr();
  return (
    <View style={styles.line} testID={ids.panel}>
      <View style={styles.row}>
        {hasPicture && (
          <Touchable
            role="button"
            aria-label={name ? name.text : tr.string(trKeys.Order.DETAILS)}
            testID={ids.picture}
            onPress={() => goToProduct(product)}
          >
            <RemoteImage
              imageUrl={product.imageUrl}
              errorText={tr.string(trKeys.Order.ORDER_DETAIL_IMAGE_ERROR)}
              imageStyle={styles.picture}
            />
          </Touchable>
        )}
        <View style={styles.column}>
          {name && (
            <Text numberOfLines={1} style={typography.header4} testID={name.id}>
              {name.text}
            </Text>
          )}
          <Texts of={[price]} style={typography.metaBold} />
          <Texts of={details} style={styles.text} />
          <View style={styles.sizes}>
            <Texts of={sizes} style={styles.text} />
          </View>
          <Texts of={[note]} style={styles.text} />
        </View>
      </View>
      <Links of={links} />
    </View>
  );
}

const LineSection = ({ buttons, headings, lines, progress, question }: Section) => (
  <View style={styles.panel}>
    <Headings of={headings} style={typography.header4} />
    <Buttons of={buttons} />
    {progress && <ReturnOverview {...progress} />}
    {question && <RefundQuestion {...question} />}
    {lines.map(({ key, ...line }) => (
      <OrderLine key={key} {...line} />
    ))}
  </View>
);

const TextBlock = ({ barcode, payments = [], texts, title }: Block) => (
  <View style={styles.block}>
    <Headings of={[title]} style={typography.header4} />
    <Texts of={texts} style={typography.meta} />
    {payments.map(({ text, ...payment }, at) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: two cards may look alike
      <View key={at} style={styles.payment}>
        <PaymentDetailsUI {...payment} />
        {Boolean(text) && <Text style={typography.meta}>{text}</Text>}
      </View>
    ))}
    {barcode && <Barcode value={barcode} height={48} />}
  </View>
);

/** All that there is to know of a purchase. Whatever is missing leaves no gap. */
export function PurchaseDetails({ page, children }: { page: PurchasePage; children?: ReactNode }) {
  const { amounts, blocks, button, links, mark, sections, texts, title } = page;
  return (
    <ScrollView style={styles.page} contentContainerStyle={styles.content}>
      <View style={styles.panel}>
        <View style={styles.title}>
          <Headings of={[title]} style={typography.header3} />
          <Texts of={[mark]} style={typography.metaBold} />
        </View>
        <Texts of={texts} style={styles.text} />
        {children}
        <Links of={links} />
        {button && (
          <CTAButton
            preset={CTAButtonPreset.primary}
            title={button.label}
            automationId={button.id}
            onDebouncedPress={button.onPress}
          />
        )}
      </View>
      {shown(sections).map(({ key, ...section }) => (
        <LineSection key={key} {...section} />
      ))}
      <View style={styles.panel}>
        {shown(blocks).map((block) => (
          <TextBlock key={block.title.text} {...block} />
        ))}
        <View style={styles.amounts}>
          <AmountLines amounts={shown(amounts)} />
        </View>
      </View>
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  page: { backgroundColor: palette.lightGrey },
  content: { gap: 8, paddingVertical: 8 },
  panel: { gap: 12, padding: 16, backgroundColor: palette.white },
  title: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', gap: 8 },
  text: { ...typography.meta, color: palette.grey },
  line: { gap: 8 },
  row: { flexDirection: 'row', gap: 16 },
  picture: { width: 87, height: 87, backgroundColor: palette.lightGrey },
  column: { flex: 1, gap: 4 },
  sizes: { flexDirection: 'row', flexWrap: 'wrap', gap: 16 },
  block: { gap: 4, paddingBottom: 12, borderBottomWidth: 1, borderColor: palette.rulerGrey },
  payment: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  amounts: { paddingTop: 4 },
});

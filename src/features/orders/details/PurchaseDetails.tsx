import type { ReactNode } from 'react';
import { palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { ScrollView, StyleSheet, Text, type TextStyle, View } from '@/platform/ui';
import { Barcode } from '@/ui/barcode';
import { CTAButton, CTAButtonPreset, Ruler, Touchable } from '@/ui/controls';
import { AmountLines, getCardImage, PaymentDetailsUI } from '@/ui/purchase';
import { goToProduct } from '../navigation';
import {
  type ConditionalList,
  type LabelledAction,
  type TextWithId,
  withoutEmptyItems,
} from '../parts/conditionalList';
import { Links } from '../parts/Links';
import { RemoteImage } from '../parts/RemoteImage';
import { TextParts } from '../parts/TextParts';
import type { Block, PurchasePage, Section, ShownLine } from './purchasePage';
import { RefundQuestion } from './RefundQuestion';
import { ReturnOverview } from './ReturnOverview';
import { ReturnPopover } from './ReturnPopover';

const Texts = ({ of, style }: { of?: ConditionalList<TextWithId>; style: TextStyle }) =>
  withoutEmptyItems(of).map((text, index) => (
    // biome-ignore lint/suspicious/noArrayIndexKey: two lines of an address can be equal
    <Text key={index} style={style} testID={text.id}>
      <TextParts {...text} />
    </Text>
  ));

const Headings = ({ of, style }: { of?: ConditionalList<TextWithId>; style: TextStyle }) =>
  withoutEmptyItems(of).map(({ text, id }) => (
    <Text key={text} role="heading" style={style} testID={id}>
      {text}
    </Text>
  ));

const Buttons = ({ of }: { of?: ConditionalList<LabelledAction> }) =>
  withoutEmptyItems(of).map(({ label, onPress, id }) => (
    <CTAButton
      key={label}
      preset={CTAButtonPreset.secondary}
      title={label}
      automationId={id}
      onDebouncedPress={onPress}
    />
  ));

function OrderLine({ hasPicture, ids, links, name, note, price, product, details, sizes, ...line }: ShownLine) {
  const tr = useTr();
  const { question, returnStatus } = line;
  return (
    <View style={styles.line} testID={ids.panel}>
      <Texts of={returnStatus} style={styles.state} />
      {question && (question.isCard ? <ReturnPopover {...question} /> : <RefundQuestion {...question} />)}
      <View style={styles.row} testID={ids.row}>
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
        <View style={styles.column} testID={ids.column}>
          {name && (
            <Text numberOfLines={1} style={typography.header4} testID={name.id}>
              {name.text}
            </Text>
          )}
          <Texts of={[price]} style={typography.metaBold} />
          <Texts of={details} style={styles.text} />
          <View style={styles.sizes} testID={ids.sizes}>
            <Texts of={sizes} style={styles.text} />
          </View>
          <Texts of={[note]} style={styles.text} />
        </View>
      </View>
      <Links of={links} />
    </View>
  );
}

const LineSection = ({ buttons, hasRuler, headings, id, lines, progress }: Section) => (
  <View style={styles.panel} testID={id}>
    <Headings of={headings} style={typography.header4} />
    <Buttons of={buttons} />
    {progress && <ReturnOverview {...progress} />}
    {hasRuler && <Ruler />}
    {lines.map(({ key, ...line }) => (
      <OrderLine key={key} {...line} />
    ))}
  </View>
);

const TextBlock = ({ barcode, barcodeId, id, payments = [], texts, title }: Block) => (
  <View style={styles.block} testID={id}>
    <Headings of={[title]} style={typography.header4} />
    <Texts of={texts} style={typography.meta} />
    {payments.map(({ card, id, text, ...payment }, at) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: two payments may have the same data
      <View key={at} style={styles.payment} testID={id}>
        {card === undefined ? <PaymentDetailsUI {...payment} /> : getCardImage(card)}
        <Texts of={[text]} style={typography.meta} />
      </View>
    ))}
    {barcode && (
      <View testID={barcodeId}>
        <Barcode value={barcode} height={48} />
      </View>
    )}
  </View>
);

/** The layout for all kinds of purchases. Parts without data are left out. */
export function PurchaseDetails({ page, children }: { page: PurchasePage; children?: ReactNode }) {
  const { amounts, blocks, button, ids = {}, links, mark, sections, texts, title } = page;
  return (
    <ScrollView style={styles.page} contentContainerStyle={styles.content} testID={ids.page}>
      <View style={styles.panel} testID={ids.header}>
        <View style={styles.title}>
          <Headings of={[title]} style={typography.header3} />
          <Texts of={[mark]} style={styles.mark} />
        </View>
        <View style={styles.overview} testID={ids.overview}>
          <Texts of={texts} style={styles.text} />
          {children}
          <Links of={links} />
        </View>
        {button && (
          <CTAButton
            preset={CTAButtonPreset.primary}
            title={button.label}
            automationId={button.id}
            onDebouncedPress={button.onPress}
          />
        )}
      </View>
      {withoutEmptyItems(sections).map(({ key, ...section }) => (
        <LineSection key={key} {...section} />
      ))}
      <View style={styles.panel} testID={ids.summary}>
        {withoutEmptyItems(blocks).map((block) => (
          <TextBlock key={block.title.text} {...block} />
        ))}
        <View style={styles.amounts} testID={ids.amounts}>
          <AmountLines amounts={withoutEmptyItems(amounts)} />
        </View>
      </View>
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  page: { backgroundColor: palette.lightGrey },
  content: { gap: 8, paddingVertical: 8 },
  panel: { gap: 12, padding: 16, backgroundColor: palette.white },
  overview: { gap: 12 },
  title: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', gap: 8 },
  mark: { ...typography.metaBold, color: palette.grey },
  text: { ...typography.meta, color: palette.grey },
  line: { gap: 8 },
  state: { ...typography.header4, fontSize: 14, lineHeight: 16, color: palette.primaryBlack },
  row: { flexDirection: 'row', gap: 16 },
  picture: { width: 87, height: 87, backgroundColor: palette.lightGrey },
  column: { flex: 1, gap: 4 },
  sizes: { flexDirection: 'row', flexWrap: 'wrap', gap: 16 },
  block: { gap: 4, paddingBottom: 12, borderBottomWidth: 1, borderColor: palette.rulerGrey },
  payment: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  amounts: { paddingTop: 4 },
});

import { isCartContainsEGiftCard, isCartContainsGiftCard } from '@/commerce/entries';
import { checkAfterPayAvailabilty } from '@/commerce/payment';
import { afterPayEnabled } from '@/core/featureFlags';
import { SvgRes } from '@/design/resources';
import { palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { AfterpayPriceBreakdown } from '@/platform/payments';
import { StyleSheet, Text, View } from '@/platform/ui';
import { useAppSelector } from '@/store';
import { automation, format } from '@/ui/automation';
import { TextWithVellsUnderline } from '@/ui/controls';
import { type Amount, AmountLines } from '@/ui/purchase';
import { bagEdition } from '../editions';
import type { BagEdition } from '../editions/types';
import { type Bag, hasNoGiftOptions } from '../model/bag';
import { getBagAmounts } from '../model/totals';
import { AppliedPromotions } from './AppliedPromotions';

type Props = { bag: Bag; navWithoutReload: (open: () => unknown) => unknown };

const testIds = automation.id.Cart;
const texts = trKeys.Bag;

type SummaryLine = BagEdition['totals'][number];
const amountTestIds: Record<SummaryLine, Pick<Amount, 'automationId' | 'labelId' | 'valueId' | 'noteId'>> = {
  subtotal: { automationId: testIds.OrderPriceSubtotal },
  discount: {
    automationId: testIds.OrderPriceDiscountItemText,
    valueId: format(testIds.OrderPriceDiscountItem, { index: 0 }),
  },
  loyaltyVoucher: { automationId: testIds.OrderPriceVoucherDiscount },
  shipping: { automationId: testIds.OrderPriceShipping },
  tax: { automationId: testIds.OrderPriceEstimatedTax },
  total: {
    automationId: testIds.OrderPriceTotal,
    labelId: testIds.OrderPriceTotalText,
    noteId: testIds.InclusiveTaxText,
  },
};

/** The costs of the bag, with notes about instalments, returns and gifts. */
export function Summary({ bag, navWithoutReload }: Props) {
  const tr = useTr();
  const coupons = useAppSelector(({ loyalty }) => loyalty?.data.availableCoupons);
  const { returnsLink, row, hasInstalments } = bagEdition();
  return (
    <View style={styles.summary}>
      {getBagAmounts(bag, tr, coupons).map(({ line, ...amount }) => (
        <View key={line} style={amount.isTotal ? styles.total : styles.amount}>
          <AmountLines amounts={[{ ...amount, ...amountTestIds[line] }]} />
          {line === 'discount' && <AppliedPromotions {...bag.cart} />}
        </View>
      ))}
      {hasInstalments && <Instalments bag={bag} />}
      <TextWithVellsUnderline
        label={tr.string(returnsLink.label)}
        automationId={testIds.ReturnsAndExchangeButton}
        style={styles.returns}
        onDebouncedPress={() => navWithoutReload(returnsLink.open)}
      />
      {row.extras.includes('giftNotes') && <GiftNote bag={bag} />}
    </View>
  );
}

function Instalments({ bag: { cart, entries, shop } }: { bag: Bag }) {
  const tr = useTr();
  const isOffered = useAppSelector(afterPayEnabled);
  const { minimumAmount, maximumAmount } = shop.afterPayConfig ?? {};
  const total = cart.totalPriceWithTax?.value;
  if (isCartContainsGiftCard(entries) || isCartContainsEGiftCard(entries))
    return (
      <View style={styles.line} testID={testIds.AfterPay}>
        <Text style={styles.info}>{tr.string(trKeys.GIFT_CARD.GIFT_CARD_NOT_ELIGIBLE_AFTERPAY)}</Text>
        <SvgRes.AfterPayBlackBG />
      </View>
    );
  if (!isOffered || !checkAfterPayAvailabilty(Number(minimumAmount), Number(maximumAmount), total)) return null;
  return <AfterpayPriceBreakdown totalAmount={String(total)} colorScheme="WHITE_ON_BLACK" testID={testIds.AfterPay} />;
}

function GiftNote({ bag }: { bag: Bag }) {
  const tr = useTr();
  if (useAppSelector(() => hasNoGiftOptions(bag))) return null;
  return (
    <View style={styles.gift} testID={testIds.BuyAsAGiftContainer}>
      <SvgRes.BuyAsGift aria-hidden testID={testIds.BuyAsAGiftIcon} />
      <Text style={styles.text} testID={testIds.BuyAsAGift}>
        {tr.string(texts.BUY_AS_A_GIFT).replace('\n', ' ')}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  summary: { paddingTop: 32, paddingHorizontal: 24, paddingBottom: 36 },
  amount: { marginBottom: 8 },
  total: { paddingVertical: 26, borderTopWidth: 1, borderColor: palette.rulerGrey },
  line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 8, marginTop: 8 },
  info: { ...typography.meta, color: palette.darkMediumGrey },
  returns: { alignSelf: 'flex-start', marginTop: 27 },
  gift: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    marginTop: 36,
    paddingVertical: 20,
    borderTopWidth: 1,
    borderBottomWidth: 1,
    borderColor: palette.dullGrey,
  },
  text: { ...typography.meta, flex: 1 },
});

import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { getGiftCardGalleryImage, getPhysicalGiftSwatches, hasOnlyEGiftCard } from '@/commerce/giftCards';
import type { VellsException } from '@/core/errors';
import { ignore } from '@/core/ignore';
import { SvgRes } from '@/design/resources';
import { palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { Image, ScrollView, type ScrollViewInstance, StyleSheet, Text, View } from '@/platform/ui';
import type { Product, VariantOption } from '@/records/product';
import { chainActionCreators, getState, useAppDispatch, useAppSelector } from '@/store';
import { automation, format } from '@/ui/automation';
import { CTAButton, CTAButtonPreset, FailureNotice, Ruler, Touchable } from '@/ui/controls';
import { showErrorPopup, showQtySelectPopup } from '@/ui/popups';
import { ProductDisplaySkeleton, SizeSelector } from '@/ui/products';
import { ScreenTheme, useStillHere, withScreenStyle, withScreenWrapper } from '@/ui/screen';
import { ToastNotification } from '@/ui/toast';
import { useLatestAnswer } from '@/ui/useLatestAnswer';
import { trackGiftCardValue } from './analytics';
import { confirmAddedGiftCard } from './confirmAddedGiftCard';
import { AfterpayNote } from './parts/AfterpayNote';
import { CardPicture, designStyles } from './parts/CardPicture';

const testIds = automation.id.PhysicalGiftScreen;
const { Bag, GIFT_CARD, ProductDisplay } = trKeys;

/** Adds gift cards to the bag, after the shopper has selected their value and quantity. */
function GiftCardPurchase({ card, scrollToEnd }: { card: Product; scrollToEnd: () => void }) {
  const tr = useTr();
  const dispatch = useAppDispatch();
  const isBusy = useAppSelector(({ cart }) => cart.hasPendingRequest);
  const isStillHere = useStillHere();
  const [value, setValue] = useState<VariantOption>();
  const [quantity, setQuantity] = useState(1);
  const [isValueWanted, setIsValueWanted] = useState(false);
  const [isAdding, setIsAdding] = useState(false);
  const [refusal, setRefusal] = useState('');

  const chooseQuantity = () =>
    showQtySelectPopup(quantity, card.maxOrderQuantity ?? 1, 1, false).then(
      (newQuantity) => setQuantity(newQuantity || quantity),
      ignore,
    );

  function explain(error: VellsException) {
    if (!error.uiMessage) return void showErrorPopup(error);
    const isEGiftCardInBag = hasOnlyEGiftCard(getState().cart.data);
    const text = isEGiftCardInBag ? tr.string(GIFT_CARD.E_GIFT_CARDS_ERROR_NOTE_2) : error.uiMessage;
    if (!isStillHere()) return ToastNotification(text, 'negative');
    setRefusal(text);
    scrollToEnd();
  }

  async function add({ code: variantCode }: VariantOption) {
    setRefusal('');
    setIsAdding(true);
    await chainActionCreators()
      .cart.addCartItem(dispatch, { variantCode, quantity })
      .then(() => confirmAddedGiftCard(isStillHere()), explain);
    // The button stays inactive until the page has closed, because another press would buy a second card.
    setIsAdding(false);
  }

  return (
    <View style={styles.purchase}>
      <SizeSelector
        title={tr.string(GIFT_CARD.SELECT_CARD_VALUE)}
        options={card.variantOptions ?? []}
        itemWidth={60}
        currentOption={value}
        onSizeChange={(option) => {
          trackGiftCardValue(option.displaySizeDescription);
          setValue(option);
          setIsValueWanted(false);
        }}
      />
      {isValueWanted && (
        <Text role="alert" style={styles.error} testID={testIds.GiftCardValueError}>
          {tr.string(GIFT_CARD.GIFT_CARD_VALUE_ERROR)}
        </Text>
      )}
      <Ruler />
      <Touchable role="button" style={styles.quantity} onPress={chooseQuantity}>
        <Text style={typography.header4} testID={testIds.Quanity}>
          {`${tr.string(Bag.QTY)} ${quantity}`}
        </Text>
        <SvgRes.BottomArrow aria-hidden testID={testIds.Arrow} />
      </Touchable>
      <Text style={typography.info} testID={testIds.MaxQuantity}>
        {tr.string(GIFT_CARD.GIFT_CARD_MAX_QUANTITY)}
      </Text>
      <AfterpayNote ids={{ text: testIds.NotEligibleAfterPay, picture: testIds.AfterPayImage }} />
      <CTAButton
        preset={CTAButtonPreset.primary}
        title={tr.string(ProductDisplay.ADD_TO_BAG)}
        automationId={testIds.AddToBagBtn}
        disabled={!value}
        loading={isBusy || isAdding}
        onDebouncedPress={() => value && add(value)}
        onDebouncedPressWhenDisabled={() => setIsValueWanted(true)}
      />
      {Boolean(refusal) && (
        <Text role="alert" aria-live="polite" style={styles.error} testID={testIds.GiftCardErrorMessage}>
          {refusal}
        </Text>
      )}
    </View>
  );
}

function PhysicalGiftCards() {
  const dispatch = useAppDispatch();
  const scroller = useRef<ScrollViewInstance>(null);
  const { answer: card, error, isPending, ask } = useLatestAnswer<Product>();
  const load = () => ask(chainActionCreators().cart.giftCardDetails(dispatch, { giftCardType: 'PHYSICAL_GIFTCARD' }));
  const loadInEffect = useEffectEvent(load);
  useEffect(() => void loadInEffect(), []);

  if (error && !isPending) return <FailureNotice error={error} onRetry={load} />;
  if (!card) return <ProductDisplaySkeleton />;
  return (
    <ScrollView ref={scroller} style={styles.page}>
      <CardPicture
        picture={getGiftCardGalleryImage(card)}
        name={card.name}
        ids={{ picture: testIds.GiftCardImage, name: testIds.Name }}
        designs={getPhysicalGiftSwatches(card)?.map(({ url, altText }, index) => (
          <View key={url} style={[designStyles.box, designStyles.outlined]}>
            <Image
              source={{ uri: url }}
              resizeMode="contain"
              aria-label={altText}
              style={designStyles.picture}
              testID={format(testIds.GiftCardSwitch, { index })}
            />
          </View>
        ))}
      />
      <GiftCardPurchase card={card} scrollToEnd={() => scroller.current?.scrollToEnd({ animated: true })} />
    </ScrollView>
  );
}

/** Sells gift cards that are sent by post. */
export const PhysicalGiftCardsScreen = withScreenStyle(withScreenWrapper(PhysicalGiftCards), {
  theme: ScreenTheme.light,
  headerTitleScreen: trKeys.Settings.GIFT_CARDS,
});

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: palette.white },
  purchase: { gap: 16, paddingHorizontal: 24, paddingBottom: 70 },
  quantity: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    alignSelf: 'flex-start',
    minWidth: 104,
    minHeight: 44,
    paddingLeft: 14,
    borderWidth: 1,
    borderColor: palette.outlinedGrey,
  },
  error: { ...typography.meta, color: palette.darkRed },
});

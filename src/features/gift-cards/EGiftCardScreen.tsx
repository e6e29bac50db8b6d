import { type RefObject, useRef, useState } from 'react';
import { generateCustomGalleryImageSizeUrl, getGiftCardGalleryImage, hasOnlyEGiftCard } from '@/commerce/giftCards';
import { ignore } from '@/core/ignore';
import { navShowModal } from '@/core/navigation';
import { rememberPerson } from '@/core/person';
import { fontFamily, palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { device } from '@/platform/device';
import { Image, ScrollView, type ScrollViewInstance, StyleSheet, Text, View } from '@/platform/ui';
import type { Product, VariantOption } from '@/records/product';
import { chainActionCreators, getState, useAppDispatch } from '@/store';
import { automation, format } from '@/ui/automation';
import { FailureNotice, Touchable } from '@/ui/controls';
import { VellsHTML } from '@/ui/html';
import { showErrorPopup } from '@/ui/popups';
import { ProductDisplaySkeleton, SizeSelector } from '@/ui/products';
import { ScreenTheme, useStillHere, withScreenStyle, withScreenWrapper } from '@/ui/screen';
import { trackGiftCardValue } from './analytics';
import { confirmAddedGiftCard } from './confirmAddedGiftCard';
import { EGiftCardForm } from './EGiftCardForm';
import { type EGiftCardValues, toEGiftCardDetails } from './model/greeting';
import { AfterpayNote } from './parts/AfterpayNote';
import { CardPicture, designStyles } from './parts/CardPicture';
import { useEGiftCardDesigns } from './useEGiftCardDesigns';

const testIds = automation.id.EGiftCardScreen;
const { GIFT_CARD } = trKeys;

/**
 * Why an e-gift card cannot be added to the bag. It must be ordered alone, so the bag may contain neither other
 * products nor another e-gift card.
 */
type RefusalReason = 'otherItems' | 'onePerOrder';

function Notes({ refusal }: { refusal?: RefusalReason }) {
  const tr = useTr();
  const hasOtherItems = refusal === 'otherItems';
  return (
    <View style={styles.notes}>
      {device.os === 'ios' && (
        <Text style={typography.info} testID={testIds.ApplePayText}>
          {tr.string(GIFT_CARD.APPLE_PAY_NOT_FOR_EGC)}
        </Text>
      )}
      <AfterpayNote ids={{ text: testIds.GiftCardInfo, picture: testIds.AfterPayImage }} />
      <Text
        role={hasOtherItems ? 'alert' : undefined}
        style={hasOtherItems ? styles.error : typography.info}
        testID={testIds.Note}
      >
        <Text style={styles.noteTitle}>{tr.string(GIFT_CARD.NOTE)}</Text>
        {tr.string(hasOtherItems ? GIFT_CARD.E_GIFT_CARDS_ERROR_NOTE : GIFT_CARD.E_GIFT_CARDS_NOTE)}
      </Text>
      {refusal === 'onePerOrder' && (
        <Text role="alert" style={styles.error} testID={testIds.EGiftCardMaximumQuantity}>
          {tr.string(GIFT_CARD.E_GIFT_CARD_MAX_QUANTITY)}
        </Text>
      )}
    </View>
  );
}

/**
 * Returns the reason why an e-gift card cannot be added to the bag, if there is one. Loads the bag first, because it
 * may have changed on another device.
 */
async function findRefusalReason(fetchCart: () => Promise<unknown>): Promise<RefusalReason | undefined> {
  await fetchCart().catch(ignore);
  const { data } = getState().cart;
  if (!data.totalItems) return undefined;
  return hasOnlyEGiftCard(data) ? 'onePerOrder' : 'otherItems';
}

type SelectedCardValue = { card: string; value: VariantOption };

/**
 * The input for an e-gift card that could not be added to the bag. It is kept because the shopper must leave this
 * screen to empty the bag.
 */
let savedDraft: { greeting: EGiftCardValues; selection?: SelectedCardValue; isSamePerson: () => boolean } | undefined;

type PurchaseProps = { card: Product; scroller: RefObject<ScrollViewInstance | null> };

function EGiftCardPurchase({ card, scroller }: PurchaseProps) {
  const tr = useTr();
  const dispatch = useAppDispatch();
  const isStillHere = useStillHere();
  const offsetY = useRef(0);
  const [draft] = useState(() => (savedDraft?.isSamePerson() ? savedDraft : undefined));
  // Each design has its own list of values, so a value that was selected for another design is ignored.
  const [selection, setSelection] = useState(draft?.selection);
  const value = selection?.card === card.code ? selection.value : undefined;
  const [isValueWanted, setIsValueWanted] = useState(false);
  const [refusal, setRefusal] = useState<RefusalReason>();

  function finish() {
    savedDraft = undefined;
    return confirmAddedGiftCard(isStillHere());
  }

  async function buy(greeting: EGiftCardValues) {
    if (!value) return;
    const { cart } = chainActionCreators();
    const reason = await findRefusalReason(() => cart.fetchCart(dispatch));
    setRefusal(reason);
    if (reason) {
      savedDraft = { greeting, selection, isSamePerson: rememberPerson() };
      scroller.current?.scrollToEnd({ animated: true });
    }
    if (reason || !isStillHere()) return;
    const entry = { variantCode: value.code, quantity: 1, eGiftCardExtraInfo: toEGiftCardDetails(greeting) };
    await cart.addCartItem(dispatch, entry).then(finish, showErrorPopup);
  }

  function askForValue() {
    setIsValueWanted(true);
    scroller.current?.scrollTo({ y: offsetY.current, animated: true });
  }

  return (
    <View
      style={styles.purchase}
      onLayout={({ nativeEvent }) => {
        offsetY.current = nativeEvent.layout.y;
      }}
    >
      <SizeSelector
        title={tr.string(GIFT_CARD.SELECT_CARD_VALUE)}
        options={card.variantOptions ?? []}
        itemWidth={60}
        currentOption={value}
        onSizeChange={(option) => {
          trackGiftCardValue(option.displaySizeDescription);
          setSelection({ card: card.code, value: option });
          setIsValueWanted(false);
        }}
      />
      <Text style={typography.info} testID={testIds.MaximumQuantity}>
        {tr.string(GIFT_CARD.E_GIFT_CARD_MAX_QUANTITY)}
      </Text>
      {isValueWanted && (
        <Text role="alert" style={styles.error} testID={testIds.EGiftCardError}>
          {tr.string(GIFT_CARD.GIFT_CARD_VALUE_ERROR)}
        </Text>
      )}
      <EGiftCardForm
        initialValues={draft?.greeting}
        parentRef={scroller}
        withSubmitButton
        ctaDisabled={!value}
        ctaOnDebouncedPress={buy}
        ctaOnDebouncedPressWhenDisabled={askForValue}
      >
        <Notes refusal={refusal} />
      </EGiftCardForm>
    </View>
  );
}

const openPhysicalGiftCards = () => navShowModal({ name: 'PhysicalGiftCardsScreen' }).catch(ignore);

function EGiftCards() {
  const tr = useTr();
  const scroller = useRef<ScrollViewInstance>(null);
  const { card, choose, design, designs, failure, isChanging, load } = useEGiftCardDesigns();
  if (failure) return <FailureNotice error={failure} onRetry={load} />;
  if (!card) return <ProductDisplaySkeleton />;
  const picture = getGiftCardGalleryImage(card);
  return (
    <ScrollView ref={scroller} keyboardShouldPersistTaps="handled" style={styles.page}>
      <View style={isChanging && styles.changing}>
        <CardPicture
          picture={picture && { ...picture, url: generateCustomGalleryImageSizeUrl(picture.url) }}
          name={card.name}
          ids={{ picture: testIds.GiftCardImage, name: testIds.GiftCardName }}
          designs={designs.map((option, index) => (
            <Touchable
              key={option.code}
              role="radio"
              aria-checked={option.code === design?.code}
              aria-label={option.colorName}
              style={[designStyles.box, option.code === design?.code && designStyles.chosen]}
              testID={format(testIds.GiftCardSwitch, { index })}
              onPress={() => choose(option)}
            >
              <Image
                source={{ uri: option.imageUrl }}
                resizeMode="contain"
                accessible={false}
                style={designStyles.picture}
              />
            </Touchable>
          ))}
        />
      </View>
      <View style={styles.texts}>
        <View testID={testIds.GiftCardDescription}>
          {Boolean(card.description) && <VellsHTML rawHtml={card.description} />}
        </View>
        <Text style={typography.meta} testID={testIds.EGiftCardSuggestion}>
          {tr.string(GIFT_CARD.E_GIFT_CARD_SUGGESTION)}
        </Text>
        <Touchable role="link" testID={testIds.GiftCardLink} onPress={openPhysicalGiftCards}>
          <Text style={styles.link}>{tr.string(GIFT_CARD.GIFT_CARD)}</Text>
        </Touchable>
      </View>
      <EGiftCardPurchase card={card} scroller={scroller} />
    </ScrollView>
  );
}

/** Sells gift cards that are sent by e-mail. */
export const EGiftCardScreen = withScreenStyle(withScreenWrapper(EGiftCards), {
  theme: ScreenTheme.light,
  headerTitleScreen: trKeys.Settings.E_GIFT_CARDS,
});

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: palette.white },
  changing: { opacity: 0.4 },
  texts: { gap: 8, paddingHorizontal: 24, paddingTop: 12 },
  link: { ...typography.metaBold, textDecorationLine: 'underline' },
  purchase: { gap: 16, paddingHorizontal: 24 },
  notes: { gap: 16, paddingVertical: 16 },
  noteTitle: { fontFamily: fontFamily.arialBoldItalic },
  error: { ...typography.meta, color: palette.darkRed },
});

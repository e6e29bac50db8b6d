import { useRef } from 'react';
import { giftCardPurchaseEnabled } from '@/core/featureFlags';
import { ignore } from '@/core/ignore';
import { navShowModal } from '@/core/navigation';
import { palette, typography } from '@/design/theme';
import { type TextKey, trKeys, useTr } from '@/i18n';
import { ScrollView, type ScrollViewInstance, StyleSheet, Text, View } from '@/platform/ui';
import { useAppSelector } from '@/store';
import { automation } from '@/ui/automation';
import { CTAButton, CTAButtonPreset, Ruler, Touchable } from '@/ui/controls';
import { ScreenTheme, ScreenWrapper, withScreenStyle } from '@/ui/screen';
import { trackGiftCardHelpLinkClick } from './analytics';
import { CheckBalance } from './parts/CheckBalance';

const testIds = automation.id.GiftCardsAccountScreen;
const { GIFT_CARD } = trKeys;

type Offer = {
  title: TextKey;
  text: TextKey;
  button: TextKey;
  screen: string;
  ids: Record<'title' | 'text' | 'button', string>;
};

const offers: Offer[] = [
  {
    title: GIFT_CARD.E_GIFT_CARDS,
    text: GIFT_CARD.E_GIFT_CARDS_DESCRIPTION,
    button: GIFT_CARD.E_GIFT_CARDS_CTA,
    screen: 'EGiftCardScreen',
    ids: { title: testIds.EGiftCardsHeader, text: testIds.EGiftCardsDescription, button: testIds.ShopEGiftCardsBtn },
  },
  {
    title: GIFT_CARD.GIFT_CARDS,
    text: GIFT_CARD.GIFT_CARDS_DESCRIPTION,
    button: GIFT_CARD.GIFT_CARDS_CTA,
    screen: 'PhysicalGiftCardsScreen',
    ids: { title: testIds.GiftCardHeader, text: testIds.GiftCardsDescription, button: testIds.ShopGiftCardsBtn },
  },
];

function OfferSection({ offer }: { offer: Offer }) {
  const tr = useTr();
  return (
    <View style={styles.offer}>
      <Text role="heading" aria-level={2} style={typography.header3} testID={offer.ids.title}>
        {tr.string(offer.title)}
      </Text>
      <Text style={typography.paragraph} testID={offer.ids.text}>
        {tr.string(offer.text)}
      </Text>
      <CTAButton
        preset={CTAButtonPreset.primary}
        title={tr.string(offer.button)}
        automationId={offer.ids.button}
        onDebouncedPress={() => navShowModal({ name: offer.screen }).catch(ignore)}
      />
      <Ruler style={styles.ruler} />
    </View>
  );
}

function HelpLink() {
  const tr = useTr();
  function openHelp() {
    trackGiftCardHelpLinkClick();
    const passProps = { url: tr.string(GIFT_CARD.HELP_LINK_URL) };
    return navShowModal({ name: 'WebViewScreen', passProps }).catch(ignore);
  }
  return (
    <Touchable role="link" style={styles.help} testID={testIds.HelpAndAnswers} onPress={openHelp}>
      <Text style={styles.link}>{tr.string(GIFT_CARD.HELP_LINK_TEXT)}</Text>
    </Touchable>
  );
}

function Screen() {
  const scroller = useRef<ScrollViewInstance>(null);
  const sellsCards = useAppSelector(giftCardPurchaseEnabled);
  return (
    <ScreenWrapper>
      <ScrollView
        ref={scroller}
        keyboardShouldPersistTaps="handled"
        style={styles.page}
        contentContainerStyle={styles.content}
      >
        {sellsCards && offers.map((offer) => <OfferSection key={offer.screen} offer={offer} />)}
        <CheckBalance parentRef={scroller} />
        <HelpLink />
      </ScrollView>
    </ScreenWrapper>
  );
}

/** Sells both kinds of gift cards, and shows the balance of a card. */
export const GiftCardsScreen = withScreenStyle(Screen, {
  theme: ScreenTheme.light,
  headerTitleScreen: trKeys.Settings.GIFT_CARDS,
});

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: palette.white },
  content: { gap: 24, paddingHorizontal: 24, paddingTop: 24, paddingBottom: 140 },
  offer: { gap: 12 },
  ruler: { marginTop: 12 },
  help: { alignSelf: 'center', minHeight: 44, justifyContent: 'center' },
  link: { ...typography.meta, textDecorationLine: 'underline' },
});

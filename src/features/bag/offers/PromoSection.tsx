import { useEffect, useRef, useState } from 'react';
import { navShowModal } from '@/core/navigation';
import { SvgRes } from '@/design/resources';
import { helpers, palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { AnimatedView, type ScrollViewInstance, StyleSheet, Text, View, type ViewInstance } from '@/platform/ui';
import { automation, format } from '@/ui/automation';
import { EdgeToEdgeRow, Touchable } from '@/ui/controls';
import type { PromotionCard } from '../model/promotions';
import { trackCodeFieldOpened, trackDetailsClick } from './analytics';
import type { PromotionProps } from './CartPromo';
import { CodeForm } from './CodeForm';
import { getPromoDetailsHtml, joinPromotionDetails } from './promoPage';
import { offerStyles } from './styles';
import { type PromotionMessage, usePromotions } from './usePromotions';

const testIds = automation.id.Cart;
const texts = trKeys.Bag;
const { useNativeDriver, ...pulse } = helpers.skeletonAnimation;

/** Promotion cards, and a field for codes that have no card. */
export function CartPromoV2({ cart, parentRef, navWithoutReload }: PromotionProps) {
  const tr = useTr();
  const [isOpen, setIsOpen] = useState(false);
  const [taps, setTaps] = useState(0);
  const section = useRef<ViewInstance>(null);
  const row = useRef<ScrollViewInstance>(null);
  const { offered, cards, messages, isLoading, isChanging, press, enter } = usePromotions(cart);
  const isAwaited = isLoading && cards.length === 0;

  const refusal = messages.find(({ kind }) => kind === 'negative');
  // The reason stands above the cards, so the shopper may have scrolled past its place.
  useEffect(() => {
    const content = parentRef.current?.getInnerViewRef();
    if (!refusal || !content) return;
    section.current?.measureLayout(content, (_x, y) => parentRef.current?.scrollTo({ y, animated: true }));
  }, [refusal, parentRef]);

  /**
   * Applies or removes the promotion, and then scrolls to the first card. Selected cards come first, so the shopper
   * sees the applied promotions and can remove them.
   */
  const toggle = (card: PromotionCard) => {
    // Gives the code form a new key, which clears the typed code and its error.
    setTaps(taps + 1);
    return press(card).then(() => row.current?.scrollTo({ x: 0, animated: true }));
  };

  const showDetails = () =>
    navWithoutReload(() => {
      trackDetailsClick();
      const passProps = { html: getPromoDetailsHtml(joinPromotionDetails(offered)) };
      return navShowModal({ name: 'PromoDetailsScreen', passProps }).catch(() => {});
    });

  return (
    <View ref={section} style={offerStyles.section}>
      <View style={offerStyles.header}>
        <Text role="heading" style={offerStyles.title} testID={testIds.PromoSectionTitle}>
          {tr.string(texts.PROMO)}
        </Text>
        {offered.length > 0 && (
          <Touchable role="link" hitSlop={12} testID={testIds.PromoDetailsButton} onPress={showDetails}>
            <Text style={offerStyles.link}>{tr.string(trKeys.Common.DETAILS)}</Text>
          </Touchable>
        )}
      </View>
      {messages.map((message, index) => (
        <PromoMessageBanner key={message.text} {...message} index={index} />
      ))}
      {(isAwaited || cards.length > 0) && (
        <>
          <Text style={styles.instructions} testID={testIds.PromoCarouselInstructions}>
            {tr.string(texts.PROMO_CAROUSEL_INSTRUCTIONS)}
          </Text>
          {isAwaited ? (
            <CardPlaceholders />
          ) : (
            <EdgeToEdgeRow ref={row} style={isChanging && styles.busy} contentContainerStyle={styles.cards}>
              {cards.map((card, index) => (
                <PromoCarouselItem
                  key={card.code}
                  card={card}
                  index={index}
                  disabled={isChanging}
                  onPress={() => toggle(card)}
                />
              ))}
            </EdgeToEdgeRow>
          )}
        </>
      )}
      {isOpen ? (
        <CodeForm
          key={taps}
          hasCards
          parentRef={parentRef}
          isBusy={isChanging}
          apply={(code) => enter(code).then(() => setIsOpen(false))}
        />
      ) : (
        <Touchable
          role="button"
          testID={testIds.PromoCodeAddButton}
          style={offerStyles.opener}
          onPress={() => {
            trackCodeFieldOpened();
            setIsOpen(true);
          }}
        >
          <Text style={styles.add}>{tr.string(texts.ADD_PROMO_CODE_INPUT_LABEL)}</Text>
          <SvgRes.Add aria-hidden />
        </Touchable>
      )}
    </View>
  );
}

/** Placeholders, so that the total below does not move when the cards appear. */
const CardPlaceholders = () => (
  <AnimatedView {...pulse} aria-hidden style={[styles.cards, styles.awaited]}>
    {[0, 1, 2].map((at) => (
      <View key={at} style={styles.awaitedCard} />
    ))}
  </AnimatedView>
);

type CardProps = { card: PromotionCard; index: number; disabled: boolean; onPress: () => unknown };

function PromoCarouselItem({ card, index, disabled, onPress }: CardProps) {
  const [code, text] = [card.promoCouponCode || card.voucherCode, card.shortDescription || card.title];
  const color = card.isSelected && styles.selectedText;
  return (
    <Touchable
      role="checkbox"
      aria-checked={card.isSelected}
      aria-label={`${code}, ${text}`}
      disabled={disabled}
      testID={format(testIds.PromoCarouselCard, { index })}
      style={[styles.card, card.isSelected && styles.selected]}
      onPress={onPress}
    >
      <Text numberOfLines={1} style={[styles.code, color]}>
        {code}
      </Text>
      <Text numberOfLines={1} style={[styles.description, color]}>
        {text}
      </Text>
    </Touchable>
  );
}

const bannerColors = {
  positive: { backgroundColor: palette.lightGreen, color: palette.darkGreen },
  negative: { backgroundColor: palette.lightRed, color: palette.darkRed },
  neutral: { backgroundColor: palette.lightGrey, color: palette.lightBlue },
};

function PromoMessageBanner({ kind, text, index }: PromotionMessage & { index: number }) {
  const { backgroundColor, color } = bannerColors[kind];
  return (
    <View testID={format(testIds.PromoBannerMessage, { index })} style={[styles.banner, { backgroundColor }]}>
      {kind === 'positive' && <SvgRes.CheckmarkIcon aria-hidden height={18} color={color} />}
      <Text role="alert" aria-live="polite" style={[styles.message, { color }]}>
        {text}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  instructions: { ...typography.meta, color: palette.grey, marginBottom: 8 },
  busy: { opacity: 0.4 },
  cards: { gap: 16, paddingBottom: 8 },
  awaited: { flexDirection: 'row', marginRight: -24, overflow: 'hidden' },
  awaitedCard: { width: 162, height: 50, backgroundColor: palette.skeletonGrey },
  card: {
    minWidth: 120,
    maxWidth: 162,
    minHeight: 50,
    justifyContent: 'center',
    paddingHorizontal: 12,
    paddingVertical: 8,
    borderWidth: 1,
    borderColor: palette.blue,
  },
  selected: { backgroundColor: palette.blue },
  selectedText: { color: palette.white },
  code: { ...typography.header4, color: palette.blue },
  description: { ...typography.meta, color: palette.blue },
  banner: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 64, padding: 16, marginBottom: 16 },
  message: { ...typography.meta, flex: 1 },
  add: { ...typography.meta, flex: 1 },
});

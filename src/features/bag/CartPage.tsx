import isEqual from 'lodash/isEqual';
import { memo, type ReactNode, useRef, useState } from 'react';
import { getEntryKey } from '@/commerce/entries';
import { hasBagTab } from '@/core/featureFlags';
import { palette } from '@/design/theme';
import { CartListSkeleton, FavoritesView } from '@/features/favourites';
import { ScrollView, type ScrollViewInstance, StyleSheet, View } from '@/platform/ui';
import { isSpecificRequestPending, useAppSelector } from '@/store';
import { FailureNotice, useIsShortScreen } from '@/ui/controls';
import { type StyledScreenProps, useOnForeground } from '@/ui/screen';
import { bagEdition } from './editions';
import type { Bag } from './model/bag';
import { findProblems } from './model/findProblems';
import { CartAvailableCoinsContainer } from './offers/CartAvailableCoins';
import { CartPromotions } from './offers/CartPromo';
import { GiftWithPurchaseOffer } from './offers/GiftWithPurchase';
import { useBag } from './page/useBag';
import { useCloseWhenEmpty } from './page/useCloseWhenEmpty';
import { usePayment } from './page/usePayment';
import { AlsoBought } from './parts/AlsoBought';
import { EmptyCart } from './parts/EmptyCart';
import { Groups } from './parts/Groups';
import { PaymentButtons } from './parts/PaymentButtons';
import { FloatingLoginSignInContainer } from './parts/SignInPrompt';
import { Summary } from './parts/Summary';

/** `fromGiftCard`: the bag was opened after a gift card was added to it. */
export type CartPageProps = StyledScreenProps & { fromGiftCard?: boolean };

/**
 * While the stock is being checked again, the old problem messages stay. If they disappeared and came back, the page
 * would jump.
 */
function useEntryProblems(bag: Bag, isStockKnown: boolean) {
  const [problems, setProblems] = useState(() => findProblems(bag));
  const latestProblems = isStockKnown ? findProblems(bag) : problems;
  if (!isEqual(latestProblems, problems)) setProblems(latestProblems);
  return problems;
}

/** Does not render the bag again while `isPaused` is true, so the page keeps showing the old entries. */
const RenderUnlessPaused = memo(
  ({ children }: { isPaused: boolean; children: ReactNode }) => children,
  (before, now) => before.isPaused && now.isPaused,
);

export function CartPage(props: CartPageProps) {
  const { componentId } = props;
  const scroller = useRef<ScrollViewInstance>(null);
  const page = useBag(props);
  const { bag, isLoading } = page;
  const { close, isMovingAway, moveToFavourites } = useCloseWhenEmpty(props, page);
  const isShort = useIsShortScreen();
  const isWithTab = useAppSelector(hasBagTab);
  const isComing = useAppSelector((state) => isSpecificRequestPending(state, 'cart', 'addCartItem'));
  const problems = useEntryProblems(bag, page.isStockKnown);
  /**
   * The ID of the bag whose free gift is out of stock, and not just a flag, because the next bag may have another gift.
   */
  const [giftlessBag, setGiftlessBag] = useState('');
  const payment = usePayment(props, {
    ...page,
    close,
    onGiftGone: () => setGiftlessBag(bag.cart.guid ?? ''),
    scrollToTop: () => scroller.current?.scrollTo({ y: 0, animated: true }),
  });

  useOnForeground(() => {
    // A shopper who returns from a payment app during a payment continues with the order, so the bag is not read again.
    if (page.isInView() && payment.running === undefined) void page.load();
  });

  const isCovered = payment.running === 'checkout' && !payment.isAway;
  // An order empties the bag while the checkout still covers it. The old entries stay visible until the checkout has
  // closed.
  if (page.isNew && !isCovered) {
    if (page.failure) return <FailureNotice error={page.failure} onRetry={page.load} />;
    // After an order, nothing is loading and the page stays blank: the bag is only read again when the shopper returns
    // to it.
    return isLoading && <CartListSkeleton />;
  }
  const isEmpty = bag.entries.length === 0;
  const buttons = (
    <PaymentButtons
      bag={bag}
      payment={payment}
      isLoading={isLoading || isMovingAway}
      isBlocked={bag.entries.some((entry) => problems.get(getEntryKey(entry))?.blocks)}
    />
  );
  return (
    // The checkout often changes the data of the bag. After the last entry has moved to the favourites, the page closes,
    // and must not say for a moment that the bag is empty.
    <RenderUnlessPaused isPaused={isCovered || isMovingAway}>
      <View style={styles.page}>
        <ScrollView ref={scroller} keyboardShouldPersistTaps="handled" style={styles.page}>
          {payment.mustSignIn && (
            <FloatingLoginSignInContainer onLoginPress={payment.signIn} onJoinNowPress={payment.join} />
          )}
          {isEmpty ? (
            // While a product is being added, the page must not say that the bag is empty, or the shopper would add it
            // again.
            isComing ? (
              <CartListSkeleton />
            ) : (
              <EmptyCart />
            )
          ) : (
            <>
              <Groups
                bag={bag}
                componentId={componentId}
                problems={problems}
                isGiftGone={bag.cart.guid === giftlessBag}
                moveToFavourites={moveToFavourites}
              />
              {bagEdition().hasCoins && <CartAvailableCoinsContainer cart={bag.cart} />}
              <CartPromotions cart={bag.cart} parentRef={scroller} navWithoutReload={page.navWithoutReload} />
              {bagEdition().hasGifts && <GiftWithPurchaseOffer {...bag.cart} />}
              <Summary bag={bag} navWithoutReload={page.navWithoutReload} />
              {isShort && buttons}
            </>
          )}
          {isWithTab && (
            // The key changes when an entry is added or removed. This clears the error about a favourite that could not
            // be added to the bag, because adding it may work now.
            <FavoritesView key={bag.entries.length} componentId={componentId} maxEntries={2} />
          )}
          {!isEmpty && <AlsoBought componentId={componentId} entries={bag.entries} />}
        </ScrollView>
        {!isEmpty && !isShort && buttons}
      </View>
    </RenderUnlessPaused>
  );
}

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: palette.white } });

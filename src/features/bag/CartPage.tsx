import isEqual from 'lodash/isEqual';
import { memo, type ReactNode, useRef, useState } from 'react';
import { entryKey } from '@/commerce/entries';
import { hasBagTab } from '@/core/featureFlags';
import { palette } from '@/design/theme';
import { CartListSkeleton, FavoritesView } from '@/features/favourites';
import { ScrollView, type ScrollViewInstance, StyleSheet, View } from '@/platform/ui';
import { isSpecificRequestPending, useAppSelector } from '@/store';
import { FailureNotice, useIsShort } from '@/ui/controls';
import { type StyledScreenProps, useOnForeground } from '@/ui/screen';
import { bagEdition } from './editions';
import type { Bag } from './model/bag';
import { findProblems } from './model/findProblems';
import { CartAvailableCoinsContainer } from './offers/CartAvailableCoins';
import { CartPromotions } from './offers/CartPromo';
import { GiftWithPurchaseOffer } from './offers/GiftWithPurchase';
import { useBag } from './page/useBag';
import { usePayment } from './page/usePayment';
import { useWayOut } from './page/useWayOut';
import { AlsoBought } from './parts/AlsoBought';
import { EmptyCart } from './parts/EmptyCart';
import { Groups } from './parts/Groups';
import { PaymentButtons } from './parts/PaymentButtons';
import { FloatingLoginSignInContainer } from './parts/SignInPrompt';
import { Summary } from './parts/Summary';

/** `fromGiftCard`: opened by the purchase of a gift card. */
export type CartPageProps = StyledScreenProps & { fromGiftCard?: boolean };

/** While the stock is asked for anew, what was known of it stays: a text that comes and goes moves the page. */
function useProblems(bag: Bag, isStockKnown: boolean) {
  const [problems, setProblems] = useState(() => findProblems(bag));
  const found = isStockKnown ? findProblems(bag) : problems;
  if (!isEqual(found, problems)) setProblems(found);
  return problems;
}

/** Under the checkout, which changes much of the bag, nothing is drawn anew until that has closed. */
const Covered = memo(
  ({ children }: { isCovered: boolean; children: ReactNode }) => children,
  (before, now) => before.isCovered && now.isCovered,
);

/** What the shopper is about to order: he can still change all of it. */
export function CartPage(props: CartPageProps) {
  const { componentId } = props;
  const scroller = useRef<ScrollViewInstance>(null);
  const page = useBag(props);
  const { bag, isLoading } = page;
  const { close, moveToFavourites } = useWayOut(props, page);
  const isShort = useIsShort();
  const isWithTab = useAppSelector(hasBagTab);
  const isComing = useAppSelector((state) => isSpecificRequestPending(state, 'cart', 'addCartItem'));
  const problems = useProblems(bag, page.isStockKnown);
  /** The bag whose free gift has run out. The next one may have another. */
  const [giftlessBag, setGiftlessBag] = useState('');
  const payment = usePayment(props, {
    ...page,
    close,
    onGiftGone: () => setGiftlessBag(bag.cart.guid ?? ''),
    scrollToTop: () => scroller.current?.scrollTo({ y: 0, animated: true }),
  });

  useOnForeground(() => {
    // Who pays in another app comes back to his order, not to the bag.
    if (page.isInView() && payment.running === undefined) void page.load();
  });

  const isCovered = payment.running === 'checkout';
  // An order empties the bag before the checkout above it has closed.
  if (page.isNew && !isCovered) {
    if (page.failure) return <FailureNotice error={page.failure} onRetry={page.load} />;
    // A bag that has become an order is read when the shopper comes back to it.
    return isLoading && <CartListSkeleton />;
  }
  const isEmpty = bag.entries.length === 0;
  const buttons = (
    <PaymentButtons
      bag={bag}
      payment={payment}
      isLoading={isLoading}
      isBlocked={bag.entries.some((entry) => problems.get(entryKey(entry))?.blocks)}
    />
  );
  return (
    <Covered isCovered={isCovered}>
      <View style={styles.page}>
        <ScrollView ref={scroller} keyboardShouldPersistTaps="handled" style={styles.page}>
          {payment.mustSignIn && (
            <FloatingLoginSignInContainer onLoginPress={payment.signIn} onJoinNowPress={payment.join} />
          )}
          {isEmpty ? (
            // Whoever is told that his bag is empty puts in again what is still on its way.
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
            // What was refused beside the things in the bag may fit the next ones.
            <FavoritesView key={bag.entries.length} componentId={componentId} maxEntries={2} />
          )}
          {!isEmpty && <AlsoBought componentId={componentId} entries={bag.entries} />}
        </ScrollView>
        {!isEmpty && !isShort && buttons}
      </View>
    </Covered>
  );
}

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: palette.white } });

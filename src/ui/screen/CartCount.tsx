import { useEffect } from 'react';
import { isCommerceEnabled } from '@/core/appType';
import { navShowModal } from '@/core/navigation';
import { SvgRes } from '@/design/resources';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, View } from '@/platform/ui';
import { useAppDispatch, useAppSelector } from '@/store';
import { debouncePress, Touchable } from '@/ui/controls';
import { throttledFetchCart } from './fetchCartCount';

export const CartCountPreset = { dark: 0, light: 1, active: 2 } as const;
export type CartCountPreset = (typeof CartCountPreset)[keyof typeof CartCountPreset];

const icons = [SvgRes.CartDark, SvgRes.CartLight, SvgRes.CartActive] as const;

// All headers share this debounced function, so a quick second tap on the next screen's bag icon is ignored, too.
const openCart = debouncePress(() => {
  navShowModal({ name: 'CartScreen' }).catch(() => {});
});

/** The bag icon in a header. Hidden while the bag is empty. */
export function CartCountContainer({ preset, automationId }: { preset: CartCountPreset; automationId?: string }) {
  const tr = useTr();
  const dispatch = useAppDispatch();
  const miniCart = useAppSelector(({ cart }) => cart.miniCart ?? 0);
  const isAppReady = useAppSelector(({ appGlobal }) => appGlobal.isAppReady);
  const isActive = preset === CartCountPreset.active;
  const Icon = icons[preset];

  // biome-ignore lint/correctness/useExhaustiveDependencies: each header fetches once, when it mounts
  useEffect(() => {
    if (isAppReady && !isActive) throttledFetchCart(dispatch).catch(() => {});
  }, []);

  if (miniCart <= 0 || !isCommerceEnabled()) return null;
  return (
    <Touchable
      role="button"
      aria-label={tr.string(trKeys.ImageAltText.GO_TO_CART)}
      disabled={isActive}
      testID={automationId}
      onPress={openCart}
    >
      <Icon aria-hidden />
      <View style={CartCountStyles.dot}>
        <SvgRes.NotificationDotActive aria-hidden />
      </View>
    </Touchable>
  );
}

export const CartCountStyles = StyleSheet.create({ dot: { position: 'absolute', top: 5, right: 5 } });

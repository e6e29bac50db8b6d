import { actionDetailTypes, trackFavoritesItemMoved } from '@/core/analytics/favorites';
import { SvgRes } from '@/design/resources';
import { palette } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, View } from '@/platform/ui';
import { chainActionCreators, useAppDispatch, useAppSelector } from '@/store';
import { automation } from '@/ui/automation';
import { CTAButton, CTAButtonPreset } from '@/ui/controls';
import { isUnavailable } from '../model/product';
import { FavoritesCTA } from './FavoritesCTA';
import { Remark } from './Remark';
import type { SectionProps } from './section';

/** The bar at the bottom of the screen, with the main button and the favourite button. */
export function Footer({ page, edition }: SectionProps) {
  const tr = useTr();
  const dispatch = useAppDispatch();
  const hasFavorites = useAppSelector(edition.hasFavorites);
  const favorites = useAppSelector(({ favorites }) => favorites.data.productCodes);
  const { product, cta, offer, notice, remark } = page;
  const code = offer.variant?.code;

  const move = async (event: string, change: Promise<unknown>) => {
    const result = await change;
    if (edition.extraEvents.includes('favourites'))
      void trackFavoritesItemMoved(product, event, actionDetailTypes.TOGGLED_FROM_PDP);
    return result;
  };
  const flows = chainActionCreators().favorites;
  const presses = {
    notify: cta.isDone ? undefined : notice.remind,
    selectStore: page.searchStore,
    add: page.add,
  };
  const heart = (
    <FavoritesCTA
      favorites={favorites}
      productCode={code}
      handleAddFavorite={async () => {
        if (code) return move('Product Added to Wishlist', flows.addFavorite(dispatch, code));
        page.askForSize(tr.string(trKeys.Favorites.NO_SIZE_ERROR_MESSAGE));
      }}
      handleRemoveFavorite={async () =>
        code && move('Product Removed From Wishlist', flows.removeFavorite(dispatch, code))
      }
    />
  );

  // An unavailable product has no size buttons. But if the page was opened with a size, that size can still be added to
  // the favourites or removed.
  if (page.isReady && isUnavailable(product))
    return hasFavorites && code ? <View style={[styles.footer, styles.bar]}>{heart}</View> : null;

  const title = tr.string(cta.title);
  const preset = cta.isDone ? CTAButtonPreset.borderButtonLight : CTAButtonPreset.primary;
  return (
    <View style={styles.footer}>
      <View style={styles.bar}>
        {hasFavorites && heart}
        <CTAButton
          title={title}
          accessibilityLabel={title}
          automationId={automation.id.ProductDisplay.AddToBagButton}
          preset={cta.disabled ? CTAButtonPreset.inactive : preset}
          svgIcon={cta.isDone && edition.showsNotificationTick ? SvgRes.GreenCheck : undefined}
          iconStyle={styles.icon}
          loading={page.isBusy}
          ignoresStrayTaps
          disabled={cta.disabled}
          style={cta.disabled || cta.isDone ? styles.flat : styles.main}
          onDebouncedPress={presses[cta.action]}
          onDebouncedPressWhenDisabled={page.showDisabledReason}
        />
      </View>
      {remark.place === 'footer' && <Remark text={remark.text} />}
    </View>
  );
}

const styles = StyleSheet.create({
  footer: {
    paddingHorizontal: 24,
    paddingVertical: 12,
    borderTopWidth: 1,
    borderTopColor: palette.rulerGrey,
    backgroundColor: palette.white,
  },
  bar: { flexDirection: 'row' },
  icon: { marginRight: 8 },
  flat: { flex: 1 },
  // Makes the button visible while its background picture is loading.
  main: { flex: 1, backgroundColor: palette.denim },
});

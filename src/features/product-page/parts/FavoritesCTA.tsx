import { useState } from 'react';
import { getShopperMessage } from '@/core/errors';
import { SvgRes } from '@/design/resources';
import { palette } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet } from '@/platform/ui';
import { automation } from '@/ui/automation';
import { CTAButton, CTAButtonPreset } from '@/ui/controls';
import { ToastNotification } from '@/ui/toast';

type Props = {
  favorites?: Readonly<Record<string, unknown>>;
  /** The code of the selected size. */
  productCode?: string;
  /** Adds the selected size to the favourites. Without a selected size, asks for one and resolves to nothing. */
  handleAddFavorite: () => Promise<unknown>;
  handleRemoveFavorite: () => Promise<unknown>;
};

const texts = trKeys.Favorites;

/** The favourite button, a heart beside the main button. */
export function FavoritesCTA({ favorites = {}, productCode, ...handlers }: Props) {
  const tr = useTr();
  const [isLoading, setIsLoading] = useState(false);
  const isFavorite = Boolean(productCode && favorites[productCode]);

  async function toggle() {
    setIsLoading(true);
    try {
      if (isFavorite) {
        await handlers.handleRemoveFavorite();
        ToastNotification(tr.string(texts.REMOVED_FROM_FAVORITES));
      } else if (await handlers.handleAddFavorite()) ToastNotification(tr.string(texts.ADDED_TO_FAVORITES));
    } catch (error) {
      ToastNotification(getShopperMessage(error), 'negative');
    }
    setIsLoading(false);
  }

  return (
    <CTAButton
      preset={CTAButtonPreset.primary}
      accessibilityLabel={tr.string(isFavorite ? texts.REMOVE_FROM_FAVORITES : texts.ADD_TO_FAVORITES)}
      aria-pressed={isFavorite}
      automationId={automation.id.ProductDisplay.ProductSelectionFavoritesCTA}
      svgIcon={isFavorite ? SvgRes.FavoritesLightFilled : SvgRes.FavoritesLightEmpty}
      svgIconStyle={{ width: 28, height: 28, color: palette.white }}
      loading={isLoading}
      style={styles.button}
      onDebouncedPress={toggle}
    />
  );
}

const styles = StyleSheet.create({
  button: {
    width: 48,
    // Only a minimum, because the button grows with the main button, whose text may need two lines.
    minHeight: 48,
    marginRight: 12,
    backgroundColor: palette.denim,
  },
});

import { useState } from 'react';
import { messageOf } from '@/core/errors';
import { SvgRes } from '@/design/resources';
import { palette } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { ActivityIndicator, StyleSheet } from '@/platform/ui';
import { automation } from '@/ui/automation';
import { Touchable } from '@/ui/controls';
import { ToastNotification } from '@/ui/toast';

type Props = {
  favorites?: Readonly<Record<string, unknown>>;
  /** Of the chosen size. */
  productCode?: string;
  /** Without a result when there was nothing that could be added. */
  handleAddFavorite: () => Promise<unknown>;
  handleRemoveFavorite: () => Promise<unknown>;
};

const texts = trKeys.Favorites;

/** The heart beside the main button. */
export function FavoritesCTA({ favorites = {}, productCode, ...handlers }: Props) {
  const tr = useTr();
  const [isLoading, setIsLoading] = useState(false);
  const isFavorite = Boolean(productCode && favorites[productCode]);

  async function toggle() {
    if (isLoading) return;
    setIsLoading(true);
    try {
      if (isFavorite) {
        await handlers.handleRemoveFavorite();
        ToastNotification(tr.string(texts.REMOVED_FROM_FAVORITES));
      } else if (await handlers.handleAddFavorite()) ToastNotification(tr.string(texts.ADDED_TO_FAVORITES));
    } catch (error) {
      ToastNotification(messageOf(error), 'negative');
    }
    setIsLoading(false);
  }

  const Heart = isFavorite ? SvgRes.FavoritesLightFilled : SvgRes.FavoritesLightEmpty;
  return (
    <Touchable
      role="button"
      aria-label={tr.string(isFavorite ? texts.REMOVE_FROM_FAVORITES : texts.ADD_TO_FAVORITES).toLowerCase()}
      aria-pressed={isFavorite}
      aria-busy={isLoading}
      testID={automation.id.ProductDisplay.ProductSelectionFavoritesCTA}
      style={styles.button}
      onPress={toggle}
    >
      {isLoading ? <ActivityIndicator color={palette.black} /> : <Heart aria-hidden width={28} height={28} />}
    </Touchable>
  );
}

const styles = StyleSheet.create({
  button: {
    width: 48,
    // As high as the button beside it, whose text may need two lines.
    minHeight: 48,
    marginRight: 12,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderColor: palette.black,
  },
});

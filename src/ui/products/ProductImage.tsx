import { useState } from 'react';
import { filterImages, type ImageFormatGroup } from '@/commerce/images';
import { SvgRes } from '@/design/resources';
import { palette } from '@/design/theme';
import { isMerak } from '@/env';
import { trKeys, useTr } from '@/i18n';
import {
  ActivityIndicator,
  Image,
  type ImageStyle,
  Pressable,
  type StyleProp,
  useWindowDimensions,
  View,
} from '@/platform/ui';
import { automation, format } from '@/ui/automation';
import { Touchable, useDebouncedPress } from '@/ui/controls';
import { MultiCarouselNoAnimation } from './MultiCarouselNoAnimation';
import { ProductListItemStyles as styles } from './styles';
import { getTileWidth } from './TwoColumnsGrid';

type Picture = { url: string; format: string };
type ProductIdentity = { code?: string; name?: string };

type Props<Product extends ProductIdentity> = {
  images?: Picture[];
  formatGroup?: ImageFormatGroup;
  product: Product;
  showFavorited?: boolean;
  isFavorited?: boolean;
  /** The heart shows a spinner until the returned promise settles. */
  onFavoritesPress?: (product: Product) => unknown;
  onPress?: () => unknown;
  imageStyle?: StyleProp<ImageStyle>;
};

const maxPictures = 5;
const { ADD_TO_FAVORITES, REMOVE_FROM_FAVORITES } = trKeys.Favorites;

/**
 * The pictures of a product tile, with a heart button on top. Screen readers skip the pictures and use the tile's link.
 */
export function ProductImage<Product extends ProductIdentity>({
  images,
  formatGroup,
  product,
  showFavorited = false,
  isFavorited = false,
  onFavoritesPress,
  onPress,
  imageStyle,
}: Props<Product>) {
  const width = getTileWidth(useWindowDimensions().width);
  const press = useDebouncedPress(onPress);
  const shownImages = filterImages(images, { group: formatGroup }).slice(0, maxPictures);
  const draw = (url = '') => (
    <Pressable
      role="img"
      tabIndex={-1}
      testID={format(automation.id.Search.ProductImage, { index: product.code ?? '' })}
      onPress={press}
    >
      <Image
        source={{ uri: url }}
        resizeMode="cover"
        // At least as high as wide. On a tablet, the usual height would show only a strip of the picture.
        style={[styles.productImage, { minHeight: width }, imageStyle]}
        accessibilityIgnoresInvertColors
      />
    </Pressable>
  );
  return (
    <View style={styles.productImageContainer}>
      {showFavorited && <Heart product={product} isFavorited={isFavorited} onPress={onFavoritesPress} />}
      <View aria-hidden>
        {shownImages.length > 1 && !isMerak ? (
          <MultiCarouselNoAnimation
            items={shownImages}
            renderItem={({ url }) => draw(url)}
            imageWidth={width}
            isPageIndicatorOerlay
          />
        ) : (
          draw(shownImages[0]?.url)
        )}
      </View>
    </View>
  );
}

type HeartProps<Product> = { product: Product; isFavorited: boolean; onPress?: (product: Product) => unknown };

function Heart<Product extends ProductIdentity>({ product, isFavorited, onPress }: HeartProps<Product>) {
  const tr = useTr();
  const [isBusy, setIsBusy] = useState(false);
  const id = isFavorited ? 'fav_filled' : 'fav_empty';
  const toggle = () => {
    if (isBusy) return;
    setIsBusy(true);
    const stopSpinner = () => setIsBusy(false);
    // Errors end the spinner, too. The caller reports them, because it knows what the shopper wanted to do.
    Promise.resolve(onPress?.(product)).then(stopSpinner, stopSpinner);
  };
  return (
    <Touchable
      role="button"
      aria-label={`${tr.string(isFavorited ? REMOVE_FROM_FAVORITES : ADD_TO_FAVORITES)}, ${product.name ?? ''}`}
      aria-busy={isBusy}
      hitSlop={6}
      testID={id}
      style={styles.favoriteFab}
      onPress={toggle}
    >
      {isBusy ? (
        <View testID="fav_loading">
          <ActivityIndicator size="small" color={palette.accessibleGrey} />
        </View>
      ) : (
        <SvgRes.Favorites
          aria-hidden
          testID={id}
          height={18}
          strokeWidth={2}
          color={isFavorited ? palette.red : palette.transparent}
          stroke={isFavorited ? palette.red : palette.black}
        />
      )}
    </Touchable>
  );
}

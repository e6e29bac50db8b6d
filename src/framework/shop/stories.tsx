import { type ComponentProps, type ReactNode, useState } from 'react';
import { ScrollView, StyleSheet, Text, View } from '@/platform/ui';
import { Button } from '../Button';
import { grays, palette, types } from '../palette';
import { pictures } from '../pictures';
import { Page, Part } from '../storyParts';
import { CartCount } from './bag/CartCount';
import { CartItem } from './bag/CartItem';
import { CartItemGhost } from './bag/CartItemGhost';
import { VariantCartItem } from './bag/VariantCartItem';
import { withDigitalWallet } from './bag/withDigitalWallet';
import { AddToCart } from './options/AddToCart';
import { Stepper } from './options/Stepper';
import { Swatches } from './options/Swatches';
import { CategoryBox, CategoryLine } from './products/Category';
import { Price } from './products/Price';
import { ProductItem, type ProductItemProps } from './products/ProductItem';
import { ProductItemFavoriteButton, ProductItemImage } from './products/ProductItemParts';
import { ProductMetadata } from './products/ProductMetadata';
import { ReviewIndicator } from './reviews/ReviewIndicator';
import { ReviewsList } from './reviews/ReviewsList';
import { ReviewsSummary } from './reviews/ReviewsSummary';
import { colors, dollars, photo, reviews, sizes, tee, washes } from './samples';
import { LocationItem } from './stores/LocationItem';
import { DistanceUnit } from './stores/storeTexts';

const soldOut = { disabledTextContainerStyle: { opacity: 0.35 }, disabledColorContainerStyle: { opacity: 0.35 } };
const limits = { count: 1, countUpperLimit: 5 };

function Purchase() {
  const [outcome, setOutcome] = useState('Choose a color and a size. Red comes in small and medium only.');
  const commerceDataSource = {
    addToCart: async (variantId: string, quantity: number) => `${quantity} × ${variantId} in your bag`,
  };
  return (
    <Page>
      <ProductItem
        orientation="horizontal"
        image={photo('tee')}
        imageStyle={styles.smallPicture}
        brand="Vell’s"
        title="Classic Crewneck T-Shirt"
        price={dollars('24.50')}
      />
      <AddToCart
        product={tee}
        defaultVariantId="red-M"
        commerceDataSource={commerceDataSource}
        onAddToCart={(result) => result.then(String, ({ message }: Error) => message).then(setOutcome)}
        swatchesProps={{ label: true, labelContainerStyle: { marginTop: 16, marginBottom: 6 } }}
        stepperProps={limits}
        actionBarStyle={{ marginTop: 24 }}
        buttonProps={{ size: 'large' }}
      />
      <Text aria-live="polite" style={styles.caption}>
        {outcome}
      </Text>
    </Page>
  );
}

const line = {
  images: [photo('jacket')],
  imageHeight: 139,
  itemText: 'Foundry Trucker Jacket',
  productId: '100500001',
  price: dollars('98'),
};

function Bag() {
  const [quantity, setQuantity] = useState(2);
  const [isThere, setIsThere] = useState(true);
  return (
    <Page>
      <Part title="One, a dozen, none">
        <View style={styles.side}>
          <CartCount count={1} />
          <CartCount count={12} textPosition="topRight" />
          <CartCount count={0} />
        </View>
      </Part>
      <Part title="The decrease button works, and so does Remove">
        {isThere ? (
          <CartItem
            {...line}
            quantity={quantity}
            totalPrice={dollars(String(98 * quantity))}
            updateQty={async (_, next) => setQuantity(next)}
            removeItem={async () => setIsThere(false)}
            removeButtonStyle={styles.remove}
            removeButtonTextStyle={styles.link}
          />
        ) : (
          <Button title="Put it back" light onPress={() => setIsThere(true)} />
        )}
      </Part>
      <Part title="This shop refuses every change">
        <CartItem
          {...line}
          images={[photo('sneakers')]}
          itemText="Corso Canvas Sneakers"
          quantity={3}
          updateQty={async () => Promise.reject(new Error('The shop is closed.'))}
          removeItem={async () => {}}
          removeButtonStyle={styles.remove}
          removeButtonTextStyle={styles.link}
          renderPromo={() => <Text style={[styles.caption, { marginTop: 8 }]}>Buy two, get the laces free</Text>}
        />
      </Part>
    </Page>
  );
}

const bagLine = {
  ...tee,
  itemId: '1',
  productId: 'red-M',
  title: 'Classic Crewneck T-Shirt',
  images: [photo('tee')],
  price: dollars('17.15'),
  originalPrice: dollars('24.50'),
  inventory: { stock: 4 },
};
const variantLooks = {
  priceStyle: { ...types.regular, fontWeight: '500' },
  salePriceStyle: { color: palette.error },
  originalPriceStyle: { ...types.small, color: grays.six },
} as const;

function VariantLine(props: Partial<ComponentProps<typeof VariantCartItem>>) {
  const [quantity, setQuantity] = useState(1);
  return (
    <VariantCartItem
      {...bagLine}
      {...variantLooks}
      quantity={quantity}
      onQtyChange={async (_, next) => setQuantity(next)}
      {...props}
    />
  );
}

const PayButtons = withDigitalWallet(({ showApplePayButton, showApplePaySetupButton, applePaySetupPress }) => (
  <Part title="The stage panel decides what the wallet holds">
    {showApplePayButton && <Button title="Pay with Apple Pay" color="secondary" size="large" />}
    {showApplePaySetupButton && (
      <Button title="Set up Apple Pay" color="secondary" light size="large" onPress={applePaySetupPress} />
    )}
    {showApplePayButton === undefined && <Text>This phone has no wallet to pay with.</Text>}
  </Part>
));

const store = {
  locationName: 'Vell’s Union Square',
  address: { address1: '815 Market Street', city: 'San Francisco' },
  hours: [0, 1, 2, 3, 4, 5, 6].map((dayOfWeek) => ({ dayOfWeek, open: '10 AM', close: '9 PM' })),
  distance: { value: 1.2, unit: DistanceUnit.Mile },
  navIcon: require('../../../assets/framework/samples/navigate.png'),
  phoneIcon: require('../../../assets/framework/samples/call.png'),
  storeImage: require('../../../assets/pictures/defaultStoreImage.jpg'),
  phone: '(415) 555-0134',
  buttonTitle: 'Make this my store',
  onNavButtonPress: () => {},
  onPhoneButtonPress: () => {},
  onButtonPress: () => {},
};

const filledHeart = require('../../../assets/pictures/favoritesLightFilled.png');
const rated = { statistics: { averageRating: 4.4, reviewCount: 128 } };

function Tile(props: ProductItemProps) {
  const [isInBag, setIsInBag] = useState(false);
  return (
    <ProductItem
      brand="Vell’s"
      review={rated}
      originalPriceStyle={{ color: grays.six }}
      salePriceStyle={{ color: palette.error }}
      buttonText={isInBag ? 'In your bag' : 'Add to bag'}
      buttonProps={{ light: isInBag }}
      onButtonPress={() => setIsInBag(!isInBag)}
      onPress={() => {}}
      {...props}
    />
  );
}

function Favorite() {
  const [isFavorite, setIsFavorite] = useState(false);
  return (
    <View>
      <ProductItemImage images={[photo('jacket')]} />
      <ProductItemFavoriteButton
        favButtonImage={isFavorite ? filledHeart : undefined}
        onFavButtonPress={() => setIsFavorite(!isFavorite)}
      />
    </View>
  );
}

const Reviewed = () => {
  const [thanks, setThanks] = useState('');
  const thank = () => setThanks('Thank you for your vote.');
  return (
    <>
      <ReviewsSummary value={4.4} count={128} recommend={92} averageStyle={types.regular} />
      <Text aria-live="polite" style={styles.thanks}>
        {thanks}
      </Text>
      <ReviewsList
        reviews={reviews}
        onHelpful={thank}
        onNotHelpful={thank}
        reviewItemProps={{ indicateSyndicated: true }}
        moreTextProps={{ textStyle: styles.text }}
        reviewStyle={{ style: styles.review }}
      />
    </>
  );
};

export const shopStories: Record<string, () => ReactNode> = {
  Swatches: () => (
    <Page>
      <Part title="Colors">
        <Swatches items={colors} defaultValue="red" label />
      </Part>
      <Part title="Patterns">
        <Swatches items={washes} defaultValue="indigo" label title="Wash" />
      </Part>
      <Part title="Sizes, one of them sold out">
        <Swatches items={sizes} defaultValue="M" {...soldOut} />
      </Part>
      <Part title="The first three, the rest on request">
        <Swatches items={colors} maxSwatches={3} textStyle={styles.sign} />
      </Part>
      <Part title="With the request below">
        <Swatches
          items={colors}
          maxSwatches={3}
          separateMoreButton
          renderMoreLess={(isOpen) => <Text style={styles.link}>{isOpen ? 'Fewer colors' : 'All colors'}</Text>}
        />
      </Part>
      <Part title="Disabled">
        <Swatches items={colors} disabled {...soldOut} />
      </Part>
    </Page>
  ),
  'Quantity stepper': () => (
    <Page>
      <Part title="From 0 to 5">
        <Stepper {...limits} />
      </Part>
      <Part title="Count at the left">
        <Stepper {...limits} format="horizontalLeft" prefix="Qty " />
      </Part>
      <Part title="To be typed">
        <Stepper {...limits} editable />
      </Part>
      <Part title="The last one is removed">
        <Stepper {...limits} removeButtonImage={pictures.clear} />
      </Part>
      <Part title="Upright">
        <Stepper {...limits} format="vertical" />
      </Part>
    </Page>
  ),
  'Add to cart': () => <Purchase />,
  Prices: () => (
    <Page>
      <Part title="Regular">
        <Price price={dollars('59.50')} />
      </Part>
      <Part title="Reduced">
        <Price price={dollars('41.98')} originalPrice={dollars('59.50')} {...variantLooks} />
      </Part>
      <Part title="Reduced, the earlier price first">
        <Price price={dollars('41.98')} originalPrice={dollars('59.50')} originalPriceFirst {...variantLooks} />
      </Part>
      <Part title="In euros">
        <Price price={{ ...dollars('59.50'), currencyCode: 'EUR' }} priceStyle={types.title3} />
      </Part>
    </Page>
  ),
  Categories: () => (
    <ScrollView>
      <View style={styles.tiles}>
        <CategoryBox title="Jackets" image={photo('jacket')} imageStyle={styles.categoryPicture} />
        <CategoryBox title="Jeans" image={photo('jeans')} imageStyle={styles.categoryPicture} />
      </View>
      {(['shirt', 'tee', 'sneakers'] as const).map((name) => (
        <CategoryLine
          key={name}
          title={{ shirt: 'Shirts', tee: 'T-Shirts', sneakers: 'Shoes' }[name]}
          image={photo(name)}
          imageStyle={styles.linePicture}
          accessorySrc={pictures.arrow}
          accessoryStyle={styles.arrow}
        />
      ))}
    </ScrollView>
  ),
  'Bag lines': () => <Bag />,
  'Bag lines with variants': () => (
    <ScrollView contentContainerStyle={{ paddingVertical: 16 }}>
      <VariantLine onMoveToWishlist={() => {}} onImagePress={() => {}} />
      <VariantLine
        productId="red-S"
        originalPrice={undefined}
        price={dollars('24.50')}
        variants={tee.variants.map((variant) => ({ ...variant, available: false }))}
      />
      <CartItemGhost />
    </ScrollView>
  ),
  'Digital wallet': () => (
    <Page>
      <PayButtons applePayMerchantIdentifier="merchant.localhost" />
    </Page>
  ),
  Stores: () => (
    <ScrollView>
      {Array.from({ length: 11 }, (_, at) => String(at + 1)).map((format) => (
        <View key={format} style={styles.store}>
          <LocationItem
            {...store}
            textStyle={styles.text}
            format={format}
            hourFormat={String((Number(format) % 3) + 1)}
          />
        </View>
      ))}
    </ScrollView>
  ),
  'Product tiles': () => (
    <ScrollView>
      <View style={styles.tiles}>
        <View style={styles.tile}>
          <Tile
            title="Foundry Trucker Jacket"
            price={dollars('98')}
            swatchItems={washes.slice(0, 3)}
            renderImage={() => <Favorite />}
          />
        </View>
        <View style={styles.tile}>
          <Tile
            title="Carver Flannel Shirt"
            images={[photo('shirt')]}
            price={dollars('48.65')}
            originalPrice={dollars('69.50')}
            promotions={['30% off, this week only']}
            swatchItems={washes.slice(3)}
          />
        </View>
      </View>
      <View style={styles.page}>
        <Tile
          orientation="horizontal"
          title="Foundry Straight Jeans"
          variantText="32W × 34L"
          images={[photo('jeans')]}
          price={dollars('69.50')}
          promotions={['Free shipping']}
        />
      </View>
    </ScrollView>
  ),
  'Product facts and stars': () => (
    <Page>
      <ProductMetadata
        brand="Vell’s"
        title="Foundry Straight Jeans"
        titleStyle={types.title3}
        price={dollars('48.65')}
        originalPrice={dollars('69.50')}
        originalPriceStyle={{ color: grays.six }}
        salePriceStyle={{ color: palette.error }}
        review={rated}
      />
      {[0, 2.5, 3.8, 5].map((value) => (
        <Part key={value} title={String(value)}>
          <ReviewIndicator value={value} />
        </Part>
      ))}
      <Part title="Seven and a half of ten, larger, with outlines">
        <ReviewIndicator value={7.5} base={10} itemSize={28} itemColor="#8f6a1e" emptyColor="#8f6a1e" emptyStar />
      </Part>
    </Page>
  ),
  Reviews: () => <Reviewed />,
};

const styles = StyleSheet.create({
  page: { padding: 16, gap: 24 },
  caption: { ...types.small, color: grays.six },
  text: { ...types.small, lineHeight: 20 },
  side: { flexDirection: 'row', gap: 24 },
  sign: { paddingHorizontal: 8, fontSize: 20 },
  link: { ...types.small, textDecorationLine: 'underline' },
  remove: { marginLeft: 16 },
  smallPicture: { width: 100, height: 139 },
  tiles: { flexDirection: 'row', padding: 8 },
  tile: { flex: 1, padding: 8 },
  categoryPicture: { width: 160, height: 222, marginBottom: 8 },
  linePicture: { width: 48, height: 67 },
  arrow: { width: 8, height: 14, marginRight: 8 },
  store: { borderBottomWidth: 1, borderBottomColor: grays.three },
  review: { borderTopWidth: 1, borderTopColor: grays.three, paddingVertical: 16 },
  thanks: { ...types.small, paddingHorizontal: 10, color: palette.primary },
});

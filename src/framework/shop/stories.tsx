import { type ComponentProps, type ReactNode, useState } from 'react';
import { ScrollView, StyleSheet, Text, View } from '@/platform/ui';
import { Button } from '../Button';
import { grays, palette, types } from '../palette';
import { pictures } from '../pictures';
import { Page, StorySection } from '../storyParts';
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
import { colors, createDollarPrice, denimWashes, getPhoto, reviews, sampleTShirt, sizes } from './samples';
import { LocationItem } from './stores/LocationItem';
import { DistanceUnit } from './stores/storeTexts';

const soldOutStyles = { disabledTextContainerStyle: { opacity: 0.35 }, disabledColorContainerStyle: { opacity: 0.35 } };
const stepperLimits = { count: 1, countUpperLimit: 5 };

function Purchase() {
  const [outcome, setOutcome] = useState('Choose a color and a size. Red comes in small and medium only.');
  const commerceDataSource = {
    addToCart: async (variantId: string, quantity: number) => `${quantity} × ${variantId} in your bag`,
  };
  return (
    <Page>
      <ProductItem
        orientation="horizontal"
        image={getPhoto('tee')}
        imageStyle={styles.smallPicture}
        brand="Vell’s"
        title="Classic Crewneck T-Shirt"
        price={createDollarPrice('24.50')}
      />
      <AddToCart
        product={sampleTShirt}
        defaultVariantId="red-M"
        commerceDataSource={commerceDataSource}
        onAddToCart={(result) => result.then(String, ({ message }: Error) => message).then(setOutcome)}
        swatchesProps={{ label: true, labelContainerStyle: { marginTop: 16, marginBottom: 6 } }}
        stepperProps={stepperLimits}
        actionBarStyle={{ marginTop: 24 }}
        buttonProps={{ size: 'large' }}
      />
      <Text aria-live="polite" style={styles.caption}>
        {outcome}
      </Text>
    </Page>
  );
}

const sampleBagEntry = {
  images: [getPhoto('jacket')],
  imageHeight: 139,
  itemText: 'Foundry Trucker Jacket',
  productId: '100500001',
  price: createDollarPrice('98'),
};

function Bag() {
  const [quantity, setQuantity] = useState(2);
  const [isInBag, setInBag] = useState(true);
  return (
    <Page>
      <StorySection title="One, a dozen, none">
        <View style={styles.side}>
          <CartCount count={1} />
          <CartCount count={12} textPosition="topRight" />
          <CartCount count={0} />
        </View>
      </StorySection>
      <StorySection title="The decrease button works, and so does Remove">
        {isInBag ? (
          <CartItem
            {...sampleBagEntry}
            quantity={quantity}
            totalPrice={createDollarPrice(String(98 * quantity))}
            updateQty={async (_, next) => setQuantity(next)}
            removeItem={async () => setInBag(false)}
            removeButtonStyle={styles.remove}
            removeButtonTextStyle={styles.link}
          />
        ) : (
          <Button title="Put it back" light onPress={() => setInBag(true)} />
        )}
      </StorySection>
      <StorySection title="This shop refuses every change">
        <CartItem
          {...sampleBagEntry}
          images={[getPhoto('sneakers')]}
          itemText="Corso Canvas Sneakers"
          quantity={3}
          updateQty={async () => Promise.reject(new Error('The shop is closed.'))}
          removeItem={async () => {}}
          removeButtonStyle={styles.remove}
          removeButtonTextStyle={styles.link}
          renderPromo={() => <Text style={[styles.caption, { marginTop: 8 }]}>Buy two, get the laces free</Text>}
        />
      </StorySection>
    </Page>
  );
}

const sampleEntryWithVariants = {
  ...sampleTShirt,
  itemId: '1',
  productId: 'red-M',
  title: 'Classic Crewneck T-Shirt',
  images: [getPhoto('tee')],
  price: createDollarPrice('17.15'),
  originalPrice: createDollarPrice('24.50'),
  inventory: { stock: 4 },
};
const samplePriceStyles = {
  priceStyle: { ...types.regular, fontWeight: '500' },
  salePriceStyle: { color: palette.error },
  originalPriceStyle: { ...types.small, color: grays.six },
} as const;

function EntryWithVariantsExample(props: Partial<ComponentProps<typeof VariantCartItem>>) {
  const [quantity, setQuantity] = useState(1);
  return (
    <VariantCartItem
      {...sampleEntryWithVariants}
      {...samplePriceStyles}
      quantity={quantity}
      onQtyChange={async (_, next) => setQuantity(next)}
      {...props}
    />
  );
}

const ApplePayButtons = withDigitalWallet(({ showApplePayButton, showApplePaySetupButton, applePaySetupPress }) => (
  <StorySection title="The stage panel decides what the wallet holds">
    {showApplePayButton && <Button title="Pay with Apple Pay" color="secondary" size="large" />}
    {showApplePaySetupButton && (
      <Button title="Set up Apple Pay" color="secondary" light size="large" onPress={applePaySetupPress} />
    )}
    {showApplePayButton === undefined && <Text>This phone has no wallet to pay with.</Text>}
  </StorySection>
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
const sampleReview = { statistics: { averageRating: 4.4, reviewCount: 128 } };

function ProductTile(props: ProductItemProps) {
  const [isInBag, setIsInBag] = useState(false);
  return (
    <ProductItem
      brand="Vell’s"
      review={sampleReview}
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
      <ProductItemImage images={[getPhoto('jacket')]} />
      <ProductItemFavoriteButton
        favButtonImage={isFavorite ? filledHeart : undefined}
        onFavButtonPress={() => setIsFavorite(!isFavorite)}
      />
    </View>
  );
}

const ReviewsExample = () => {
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
      <StorySection title="Colors">
        <Swatches items={colors} defaultValue="red" label />
      </StorySection>
      <StorySection title="Patterns">
        <Swatches items={denimWashes} defaultValue="indigo" label title="Wash" />
      </StorySection>
      <StorySection title="Sizes, one of them sold out">
        <Swatches items={sizes} defaultValue="M" {...soldOutStyles} />
      </StorySection>
      <StorySection title="The first three, the rest on request">
        <Swatches items={colors} maxSwatches={3} textStyle={styles.sign} />
      </StorySection>
      <StorySection title="With the request below">
        <Swatches
          items={colors}
          maxSwatches={3}
          separateMoreButton
          renderMoreLess={(isOpen) => <Text style={styles.link}>{isOpen ? 'Fewer colors' : 'All colors'}</Text>}
        />
      </StorySection>
      <StorySection title="Disabled">
        <Swatches items={colors} disabled {...soldOutStyles} />
      </StorySection>
    </Page>
  ),
  'Quantity stepper': () => (
    <Page>
      <StorySection title="From 0 to 5">
        <Stepper {...stepperLimits} />
      </StorySection>
      <StorySection title="Count at the left">
        <Stepper {...stepperLimits} format="horizontalLeft" prefix="Qty " />
      </StorySection>
      <StorySection title="To be typed">
        <Stepper {...stepperLimits} editable />
      </StorySection>
      <StorySection title="The last one is removed">
        <Stepper {...stepperLimits} removeButtonImage={pictures.clear} />
      </StorySection>
      <StorySection title="Upright">
        <Stepper {...stepperLimits} format="vertical" />
      </StorySection>
    </Page>
  ),
  'Add to cart': () => <Purchase />,
  Prices: () => (
    <Page>
      <StorySection title="Regular">
        <Price price={createDollarPrice('59.50')} />
      </StorySection>
      <StorySection title="Reduced">
        <Price price={createDollarPrice('41.98')} originalPrice={createDollarPrice('59.50')} {...samplePriceStyles} />
      </StorySection>
      <StorySection title="Reduced, the earlier price first">
        <Price
          price={createDollarPrice('41.98')}
          originalPrice={createDollarPrice('59.50')}
          originalPriceFirst
          {...samplePriceStyles}
        />
      </StorySection>
      <StorySection title="In euros">
        <Price price={{ ...createDollarPrice('59.50'), currencyCode: 'EUR' }} priceStyle={types.title3} />
      </StorySection>
    </Page>
  ),
  Categories: () => (
    <ScrollView>
      <View style={styles.tiles}>
        <CategoryBox title="Jackets" image={getPhoto('jacket')} imageStyle={styles.categoryPicture} />
        <CategoryBox title="Jeans" image={getPhoto('jeans')} imageStyle={styles.categoryPicture} />
      </View>
      {(['shirt', 'tee', 'sneakers'] as const).map((name) => (
        <CategoryLine
          key={name}
          title={{ shirt: 'Shirts', tee: 'T-Shirts', sneakers: 'Shoes' }[name]}
          image={getPhoto(name)}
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
      <EntryWithVariantsExample onMoveToWishlist={() => {}} onImagePress={() => {}} />
      <EntryWithVariantsExample
        productId="red-S"
        originalPrice={undefined}
        price={createDollarPrice('24.50')}
        variants={sampleTShirt.variants.map((variant) => ({ ...variant, available: false }))}
      />
      <CartItemGhost />
    </ScrollView>
  ),
  'Digital wallet': () => (
    <Page>
      <ApplePayButtons applePayMerchantIdentifier="merchant.localhost" />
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
          <ProductTile
            title="Foundry Trucker Jacket"
            price={createDollarPrice('98')}
            swatchItems={denimWashes.slice(0, 3)}
            renderImage={() => <Favorite />}
          />
        </View>
        <View style={styles.tile}>
          <ProductTile
            title="Carver Flannel Shirt"
            images={[getPhoto('shirt')]}
            price={createDollarPrice('48.65')}
            originalPrice={createDollarPrice('69.50')}
            promotions={['30% off, this week only']}
            swatchItems={denimWashes.slice(3)}
          />
        </View>
      </View>
      <View style={styles.page}>
        <ProductTile
          orientation="horizontal"
          title="Foundry Straight Jeans"
          variantText="32W × 34L"
          images={[getPhoto('jeans')]}
          price={createDollarPrice('69.50')}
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
        price={createDollarPrice('48.65')}
        originalPrice={createDollarPrice('69.50')}
        originalPriceStyle={{ color: grays.six }}
        salePriceStyle={{ color: palette.error }}
        review={sampleReview}
      />
      {[0, 2.5, 3.8, 5].map((value) => (
        <StorySection key={value} title={String(value)}>
          <ReviewIndicator value={value} />
        </StorySection>
      ))}
      <StorySection title="Seven and a half of ten, larger, with outlines">
        <ReviewIndicator value={7.5} base={10} itemSize={28} itemColor="#8f6a1e" emptyColor="#8f6a1e" emptyStar />
      </StorySection>
    </Page>
  ),
  Reviews: () => <ReviewsExample />,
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

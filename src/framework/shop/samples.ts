import { images } from '@/platform/ui';
import { decimal } from './products/money';

/** The pictures of the sample products in the component catalogue. */
const pictures = {
  jeans: require('../../../assets/framework/samples/jeans.jpg'),
  jacket: require('../../../assets/framework/samples/jacket.jpg'),
  shirt: require('../../../assets/framework/samples/shirt.jpg'),
  tee: require('../../../assets/framework/samples/tee.jpg'),
  sneakers: require('../../../assets/framework/samples/sneakers.jpg'),
};

export const getPhoto = (name: keyof typeof pictures) => images.address(pictures[name]);

export const createDollarPrice = (digits: string) => ({ value: decimal(digits), currencyCode: 'USD' });

export const denimWashes = [
  { value: 'indigo', name: 'Medium Indigo', swatch: require('../../../assets/framework/samples/indigoSwatch.jpg') },
  { value: 'stone', name: 'Light Stonewash', swatch: require('../../../assets/framework/samples/stonewashSwatch.jpg') },
  { value: 'ecru', name: 'Ecru', swatch: require('../../../assets/framework/samples/ecruSwatch.jpg') },
  { value: 'plaid', name: 'Red Plaid', swatch: require('../../../assets/framework/samples/plaidSwatch.jpg') },
];

export const colors = [
  { value: 'navy', name: 'Deep Navy', swatch: '#2b3854' },
  { value: 'red', name: 'Barn Red', swatch: '#a92b31' },
  { value: 'fern', name: 'Fern', swatch: '#51684f' },
  { value: 'marigold', name: 'Marigold', swatch: '#d9a04e' },
  { value: 'grey', name: 'Heather Grey', swatch: '#b3b5b8' },
  { value: 'black', name: 'Ink Black', swatch: '#26262a' },
];

export const sizes = ['XS', 'S', 'M', 'L', 'XL'].map((value) => ({ value, available: value !== 'XS' }));

const createVariant = (color: string, size: string, available = true) => ({
  id: `${color}-${size}`,
  available,
  optionValues: [
    { name: 'color', value: color },
    { name: 'size', value: size },
  ],
});

/** A product with a missing and a sold-out variant: in size L, red does not exist, and fern is sold out. */
export const sampleTShirt = {
  id: 'tee',
  options: [
    { id: 'color', name: 'Color', values: colors.slice(0, 3) },
    { id: 'size', name: 'Size', values: ['S', 'M', 'L'].map((value) => ({ value, name: value })) },
  ],
  variants: [
    ...['S', 'M', 'L'].map((size) => createVariant('navy', size)),
    ...['S', 'M'].map((size) => createVariant('red', size)),
    ...['S', 'M', 'L'].map((size) => createVariant('fern', size, size !== 'L')),
  ],
};

export const reviews = [
  {
    rating: 5,
    title: 'My third pair',
    text: 'They sit at the waist and run straight through hip and thigh, just as I like it. The denim is stiff on the first day and soft after a week. I wash them inside out, hang them up to dry, and the colour has hardly changed since spring. I am between two sizes and took the smaller one: it gives way. The pockets hold a phone, the seams are clean, and they came two days early.',
    user: { name: 'Ann', isVerifiedBuyer: true },
    created: new Date(2027, 2, 5),
    isRecommended: true,
    feedback: { positive: 12 },
  },
  {
    rating: 2.5,
    title: 'Nice cloth, odd length',
    text: 'Too long for me by far.',
    user: { name: 'Sam' },
    created: new Date(2027, 1, 14),
    isRecommended: false,
    feedback: { positive: 1 },
    isSyndicated: true,
    syndicationSource: {
      Name: 'Denim Weekly',
      LogoImageUrl: images.address(require('../../../assets/framework/samples/magazine.png')).uri,
    },
  },
];

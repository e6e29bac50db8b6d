import type { GiftCardType } from '../../src/records/product.ts';
import type { palettes } from './colours.ts';
import type { sizeRuns } from './sizes.ts';

/** The kind of clothing. It decides the shape in the product pictures, and which offers apply. */
export type Garment =
  | 'trousers'
  | 'shorts'
  | 'skirt'
  | 'jacket'
  | 'shirt'
  | 'tee'
  | 'hoodie'
  | 'dress'
  | 'sneaker'
  | 'belt'
  | 'cap'
  | 'tote'
  | 'card';

/** The width of each cut, from 0 (narrowest) to 1 (widest). */
type Cuts = Record<string, number>;

export type ProductLine = {
  category: string;
  department: 'Men' | 'Women' | 'Kids' | 'Gift Cards';
  /** The value in the "Item Type" filter. */
  itemType: string;
  garment: Garment;
  palette: keyof typeof palettes;
  sizes: keyof typeof sizeRuns;
  productType: string;
  sizeGuide?: string;
  /**
   * The shop has one style for each combination of a cut and a version. For example, the cut "Prospect Slim" and the
   * version "Stretch" are sold as "Prospect Slim Stretch Jeans".
   */
  cuts: Cuts;
  versions: string[];
  noun: string;
  /**
   * In US cents. The first version in the list has the first price, the last version has the second one, and all others
   * lie between them. The shop rounds them to prices such as $69.50.
   */
  price: [number, number];
  material: string;
  giftCard?: GiftCardType;
};

type SizeGuideFields = Pick<ProductLine, 'productType' | 'sizeGuide'>;
const withSizeGuide = (productType: string, sizeGuide: string): SizeGuideFields => ({ productType, sizeGuide });
const menBottomSizeGuide = withSizeGuide('men_bottom_vka', 'men-sizecharts-bottoms');
const menTopSizeGuide = withSizeGuide('men_top_vka', 'men-sizecharts-tops');
const womenBottomSizeGuide = withSizeGuide('women_bottom_vka', 'women-sizecharts-bottoms');
const womenTopSizeGuide = withSizeGuide('women_top_vka', 'women-sizecharts-tops');
const womenDressSizeGuide = withSizeGuide('women_dress_vka', 'women-sizecharts-dresses');
const kids = withSizeGuide('kids_vka', 'kids-sizecharts');
const withoutSizeGuide: SizeGuideFields = { productType: 'accessories_vka' };

const denim = '99% cotton, 1% elastane';
const cotton = '100% cotton';
const fleece = '80% cotton, 20% recycled polyester';
const leather = '100% leather';

const menJeansCuts: Cuts = {
  'Harbor Skinny': 0,
  'Prospect Slim': 0.2,
  'Mission Slim Taper': 0.3,
  'Foundry Straight': 0.45,
  'Granite Athletic Taper': 0.5,
  'Juniper Bootcut': 0.55,
  'Quarry Relaxed': 0.7,
  'Depot Loose': 0.9,
};
const womenJeansCuts: Cuts = {
  'Willow Super Skinny': 0,
  'Marina High Rise Skinny': 0.1,
  'Camellia Slim': 0.25,
  'Valencia Straight': 0.4,
  'Rosa Ankle Straight': 0.45,
  'Magnolia Bootcut': 0.55,
  'Clementine Mom': 0.65,
  'Sierra Wide Leg': 1,
};

// The position in this list is part of the product code, so add new lines at the end.
// biome-ignore format: a table
export const productLines: ProductLine[] = [
  { category: 'men_jeans', department: 'Men', itemType: 'Jeans', garment: 'trousers', palette: 'denim', sizes: 'menBottoms', ...menBottomSizeGuide, cuts: menJeansCuts, versions: ['', 'Stretch', 'Lightweight', 'Heritage', 'Selvedge'], noun: 'Jeans', price: [6950, 14800], material: denim },
  { category: 'men_jackets', department: 'Men', itemType: 'Jackets', garment: 'jacket', palette: 'denim', sizes: 'tops', ...menTopSizeGuide, cuts: { Foundry: 0.3, Depot: 0.9, Mission: 0.1, Quarry: 0.6 }, versions: ['', 'Vintage', 'Sherpa', 'Workwear'], noun: 'Trucker Jacket', price: [8950, 12800], material: cotton },
  { category: 'men_shirts', department: 'Men', itemType: 'Shirts', garment: 'shirt', palette: 'shirting', sizes: 'tops', ...menTopSizeGuide, cuts: { Ridgeway: 0.3, Carver: 0.6, Fielder: 0.2, Dunmore: 0.9 }, versions: ['Western', 'Oxford', 'Flannel', 'Worker', 'Poplin'], noun: 'Shirt', price: [5450, 7950], material: cotton },
  { category: 'men_tshirts', department: 'Men', itemType: 'T-Shirts', garment: 'tee', palette: 'cotton', sizes: 'tops', ...menTopSizeGuide, cuts: { Classic: 0.3, Relaxed: 0.7, Slim: 0, Boxy: 0.9, 'Long Line': 0.5 }, versions: ['Crewneck', 'Pocket', 'Graphic', 'Ringer', 'Heavyweight'], noun: 'T-Shirt', price: [1950, 3950], material: cotton },
  { category: 'men_sweatshirts', department: 'Men', itemType: 'Sweatshirts', garment: 'hoodie', palette: 'cotton', sizes: 'tops', ...menTopSizeGuide, cuts: { Standard: 0.3, Relaxed: 0.7, Cropped: 0.5 }, versions: ['Fleece', 'Graphic', 'Garment Dyed', 'Workwear'], noun: 'Hoodie', price: [5950, 8950], material: fleece },
  { category: 'men_pants', department: 'Men', itemType: 'Pants', garment: 'trousers', palette: 'twill', sizes: 'menBottoms', ...menBottomSizeGuide, cuts: { 'Prospect Slim': 0.2, 'Foundry Straight': 0.45, 'Quarry Relaxed': 0.7 }, versions: ['Chino', 'Carpenter', 'Cargo', 'Corduroy'], noun: 'Pants', price: [5950, 8950], material: '98% cotton, 2% elastane' },
  { category: 'men_shorts', department: 'Men', itemType: 'Shorts', garment: 'shorts', palette: 'denim', sizes: 'shorts', ...menBottomSizeGuide, cuts: { Prospect: 0.2, Foundry: 0.5, Depot: 0.9 }, versions: ['Hemmed', 'Cutoff', 'Carpenter'], noun: 'Shorts', price: [4950, 5950], material: denim },
  { category: 'men_shoes', department: 'Men', itemType: 'Shoes', garment: 'sneaker', palette: 'leather', sizes: 'menShoes', ...withoutSizeGuide, cuts: { Corso: 0.2, Alder: 0.6 }, versions: ['Low', 'Court', 'Canvas'], noun: 'Sneakers', price: [6500, 9500], material: leather },
  { category: 'men_accessories', department: 'Men', itemType: 'Belts', garment: 'belt', palette: 'leather', sizes: 'belts', ...withoutSizeGuide, cuts: { Bridge: 0.2, Ranch: 0.8 }, versions: ['Casual', 'Reversible', 'Western'], noun: 'Belt', price: [3000, 4800], material: leather },
  { category: 'men_accessories', department: 'Men', itemType: 'Hats', garment: 'cap', palette: 'cotton', sizes: 'one', ...withoutSizeGuide, cuts: { Classic: 0.3, 'Low Profile': 0.6 }, versions: ['Twill', 'Denim', 'Corduroy'], noun: 'Baseball Cap', price: [2500, 3200], material: cotton },
  { category: 'women_jeans', department: 'Women', itemType: 'Jeans', garment: 'trousers', palette: 'denim', sizes: 'womenBottoms', ...womenBottomSizeGuide, cuts: womenJeansCuts, versions: ['', 'Sculpt', 'Lightweight', 'Premium'], noun: 'Jeans', price: [6950, 12800], material: '92% cotton, 6% elastomultiester, 2% elastane' },
  { category: 'women_tops', department: 'Women', itemType: 'Shirts', garment: 'shirt', palette: 'shirting', sizes: 'tops', ...womenTopSizeGuide, cuts: { Linden: 0.6, Avery: 0.2, Marlow: 0.3, Juno: 0.8 }, versions: ['Western', 'Utility', 'Menswear'], noun: 'Shirt', price: [5450, 7450], material: cotton },
  { category: 'women_tshirts', department: 'Women', itemType: 'T-Shirts', garment: 'tee', palette: 'cotton', sizes: 'tops', ...womenTopSizeGuide, cuts: { Everyday: 0.2, Fitted: 0, Relaxed: 0.7, Cropped: 0.4 }, versions: ['Crewneck', 'V-Neck', 'Graphic', 'Ringer'], noun: 'T-Shirt', price: [1950, 3450], material: cotton },
  { category: 'women_dresses', department: 'Women', itemType: 'Dresses', garment: 'dress', palette: 'dress', sizes: 'dresses', ...womenDressSizeGuide, cuts: { Wren: 0.2, Briar: 0.5, Isla: 0.8, Odette: 0.4 }, versions: ['Western', 'Mini', 'Midi', 'Tiered'], noun: 'Dress', price: [6950, 12800], material: '100% lyocell' },
  { category: 'women_skirts', department: 'Women', itemType: 'Skirts', garment: 'skirt', palette: 'denim', sizes: 'dresses', ...womenBottomSizeGuide, cuts: { Pencil: 0.1, 'A-Line': 0.4, Maxi: 0.9 }, versions: ['', 'Utility', 'Deconstructed'], noun: 'Skirt', price: [5950, 8950], material: denim },
  { category: 'women_jackets', department: 'Women', itemType: 'Jackets', garment: 'jacket', palette: 'denim', sizes: 'tops', ...womenTopSizeGuide, cuts: { Marina: 0.1, Clementine: 0.5, Sierra: 0.9 }, versions: ['', 'Vintage', 'Sherpa', 'Cropped'], noun: 'Trucker Jacket', price: [8950, 12800], material: cotton },
  { category: 'women_sweatshirts', department: 'Women', itemType: 'Sweatshirts', garment: 'hoodie', palette: 'cotton', sizes: 'tops', ...womenTopSizeGuide, cuts: { Everyday: 0.4, Weekend: 0.9 }, versions: ['Fleece', 'Graphic', 'Zip'], noun: 'Hoodie', price: [5450, 7450], material: fleece },
  { category: 'women_shorts', department: 'Women', itemType: 'Shorts', garment: 'shorts', palette: 'denim', sizes: 'shorts', ...womenBottomSizeGuide, cuts: { Valencia: 0.3, Clementine: 0.6, Sierra: 0.9 }, versions: ['High Rise', 'Vintage', 'Bermuda'], noun: 'Shorts', price: [4950, 6450], material: denim },
  { category: 'women_shoes', department: 'Women', itemType: 'Shoes', garment: 'sneaker', palette: 'leather', sizes: 'womenShoes', ...withoutSizeGuide, cuts: { Mira: 0.2 }, versions: ['Low', 'Canvas', 'Platform'], noun: 'Sneakers', price: [6500, 8500], material: leather },
  { category: 'women_accessories', department: 'Women', itemType: 'Bags', garment: 'tote', palette: 'twill', sizes: 'one', ...withoutSizeGuide, cuts: { Market: 0.4, Weekender: 0.8 }, versions: ['Canvas', 'Denim'], noun: 'Tote Bag', price: [3500, 5500], material: cotton },
  { category: 'boys_clothing', department: 'Kids', itemType: 'Jeans', garment: 'trousers', palette: 'denim', sizes: 'boys', ...kids, cuts: { Skinny: 0.1, Slim: 0.25, Straight: 0.5 }, versions: ['Everyday', 'Performance'], noun: 'Boys Jeans', price: [4200, 4800], material: denim },
  { category: 'boys_clothing', department: 'Kids', itemType: 'T-Shirts', garment: 'tee', palette: 'cotton', sizes: 'boys', ...kids, cuts: { Classic: 0.4, Relaxed: 0.7 }, versions: ['Logo', 'Graphic', 'Pocket'], noun: 'Boys T-Shirt', price: [1800, 2400], material: cotton },
  { category: 'girls_clothing', department: 'Kids', itemType: 'Jeans', garment: 'trousers', palette: 'denim', sizes: 'girls', ...kids, cuts: { Skinny: 0, Flare: 0.7, Straight: 0.45 }, versions: ['Everyday', 'High Rise'], noun: 'Girls Jeans', price: [4200, 4800], material: denim },
  { category: 'girls_clothing', department: 'Kids', itemType: 'Dresses', garment: 'dress', palette: 'dress', sizes: 'girls', ...kids, cuts: { Daisy: 0.4, Poppy: 0.8 }, versions: ['Tiered', 'Denim'], noun: 'Girls Dress', price: [3800, 4600], material: cotton },
  { category: 'girls_clothing', department: 'Kids', itemType: 'T-Shirts', garment: 'tee', palette: 'cotton', sizes: 'girls', ...kids, cuts: { Classic: 0.3, Boxy: 0.8 }, versions: ['Logo', 'Graphic'], noun: 'Girls T-Shirt', price: [1800, 2400], material: cotton },
  { category: 'toddler_clothing', department: 'Kids', itemType: 'Jackets', garment: 'jacket', palette: 'denim', sizes: 'toddler', ...kids, cuts: { Little: 0.5 }, versions: ['', 'Sherpa'], noun: 'Trucker Jacket', price: [4800, 5800], material: cotton },
  { category: 'toddler_clothing', department: 'Kids', itemType: 'Sweatshirts', garment: 'hoodie', palette: 'cotton', sizes: 'toddler', ...kids, cuts: { Little: 0.5 }, versions: ['Fleece', 'Logo'], noun: 'Hoodie', price: [3200, 3800], material: fleece },
  { category: 'gift_cards', department: 'Gift Cards', itemType: 'Gift Cards', garment: 'card', palette: 'card', sizes: 'amounts', ...withoutSizeGuide, cuts: { '': 0 }, versions: [''], noun: 'Gift Card', price: [5000, 5000], material: 'Card', giftCard: 'PHYSICAL_GIFTCARD' },
  { category: 'gift_cards', department: 'Gift Cards', itemType: 'Gift Cards', garment: 'card', palette: 'card', sizes: 'amounts', ...withoutSizeGuide, cuts: { '': 0 }, versions: [''], noun: 'E-Gift Card', price: [5000, 5000], material: 'Sent by e-mail', giftCard: 'ELECTRONIC_GIFTCARD' },
];

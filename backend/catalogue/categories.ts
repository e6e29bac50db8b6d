import type { Item } from './styles.ts';

export type Category = { id: string; name: string; parent?: string; includesItem(item: Item): boolean };

const inLine =
  (...categories: string[]) =>
  ({ style }: Item) =>
    categories.includes(style.line.category);

const ofType =
  (department: string, ...itemTypes: string[]) =>
  ({ style }: Item) =>
    style.line.department === department && itemTypes.includes(style.line.itemType);

const inDepartment =
  (department: string) =>
  ({ style }: Item) =>
    style.line.department === department;

const isReduced = ({ price }: Item) => price.soft !== undefined;
const isNew = ({ style }: Item) => style.newness > 0.8;

const both =
  (first: Category['includesItem'], second: Category['includesItem']): Category['includesItem'] =>
  (item) =>
    first(item) && second(item);

const men = 'vell_clothing_men';
const women = 'vell_clothing_women';
const kids = 'vell_clothing_kids';

// Two departments occur twice, because the app also requests them as "Men" and "Women".
// biome-ignore format: a table
export const categories: Category[] = [
  { id: men, name: 'Men', includesItem: inDepartment('Men') },
  { id: 'Men', name: 'Men', includesItem: inDepartment('Men') },
  { id: 'men_new', name: 'New Arrivals', parent: men, includesItem: both(inDepartment('Men'), isNew) },
  { id: 'men_jeans', name: 'Jeans', parent: men, includesItem: inLine('men_jeans') },
  { id: 'men_jackets', name: 'Trucker Jackets & Outerwear', parent: men, includesItem: inLine('men_jackets') },
  { id: 'men_shirts', name: 'Shirts', parent: men, includesItem: inLine('men_shirts') },
  { id: 'men_tshirts', name: 'T-Shirts', parent: men, includesItem: inLine('men_tshirts') },
  { id: 'men_sweatshirts', name: 'Hoodies & Sweatshirts', parent: men, includesItem: inLine('men_sweatshirts') },
  { id: 'men_pants', name: 'Pants', parent: men, includesItem: inLine('men_pants') },
  { id: 'men_shorts', name: 'Shorts', parent: men, includesItem: inLine('men_shorts') },
  { id: 'men_shoes', name: 'Shoes', parent: men, includesItem: inLine('men_shoes') },
  { id: 'men_accessories', name: 'Accessories', parent: men, includesItem: inLine('men_accessories') },
  { id: 'men_sale', name: 'Sale', parent: men, includesItem: both(inDepartment('Men'), isReduced) },
  { id: women, name: 'Women', includesItem: inDepartment('Women') },
  { id: 'Women', name: 'Women', includesItem: inDepartment('Women') },
  { id: 'women_new', name: 'New Arrivals', parent: women, includesItem: both(inDepartment('Women'), isNew) },
  { id: 'women_jeans', name: 'Jeans', parent: women, includesItem: inLine('women_jeans') },
  { id: 'women_tops', name: 'Tops & Shirts', parent: women, includesItem: inLine('women_tops', 'women_tshirts') },
  { id: 'women_tshirts', name: 'T-Shirts', parent: women, includesItem: inLine('women_tshirts') },
  { id: 'women_dresses', name: 'Dresses', parent: women, includesItem: inLine('women_dresses') },
  { id: 'women_skirts', name: 'Skirts', parent: women, includesItem: inLine('women_skirts') },
  { id: 'women_jackets', name: 'Trucker Jackets & Outerwear', parent: women, includesItem: inLine('women_jackets') },
  { id: 'women_sweatshirts', name: 'Hoodies & Sweaters', parent: women, includesItem: inLine('women_sweatshirts') },
  { id: 'women_shorts', name: 'Shorts', parent: women, includesItem: inLine('women_shorts') },
  { id: 'women_shoes', name: 'Shoes', parent: women, includesItem: inLine('women_shoes') },
  { id: 'women_accessories', name: 'Bags & Accessories', parent: women, includesItem: inLine('women_accessories') },
  { id: 'women_sale', name: 'Sale', parent: women, includesItem: both(inDepartment('Women'), isReduced) },
  { id: kids, name: 'Kids', includesItem: inDepartment('Kids') },
  { id: 'boys_clothing', name: 'Boys', parent: kids, includesItem: inLine('boys_clothing') },
  { id: 'girls_clothing', name: 'Girls', parent: kids, includesItem: inLine('girls_clothing') },
  { id: 'toddler_clothing', name: 'Toddler', parent: kids, includesItem: inLine('toddler_clothing') },
  { id: 'kids_jeans', name: 'Kids Jeans', parent: kids, includesItem: ofType('Kids', 'Jeans') },
  { id: 'kids_tops', name: 'Kids Tops', parent: kids, includesItem: ofType('Kids', 'T-Shirts', 'Sweatshirts') },
  { id: 'gift_cards', name: 'Gift Cards', includesItem: inLine('gift_cards') },
  { id: 'new_arrivals', name: 'New Arrivals', includesItem: isNew },
  { id: 'sale', name: 'Sale', includesItem: isReduced },
];

const byId = new Map(categories.map((category) => [category.id, category]));

/** Puts the department first: "Men Jeans". */
function fullName({ name, parent = '' }: Category): string {
  const above = byId.get(parent)?.name;
  return above && !name.startsWith(above) ? `${above} ${name}` : name;
}
const byName = new Map(categories.map((category) => [fullName(category), category]));

/** India's app requests a suggested category by its full name, and not by its id. */
export const findCategory = (id: string): Category | undefined => byId.get(id) ?? byName.get(id);

export const categoryNames = (term: string): string[] =>
  [...byName.keys()].filter((name) => name.toLowerCase().includes(term.trim().toLowerCase())).slice(0, 8);

/** The item's categories, beginning with the department. */
export function categoriesOf({ style }: Item): Category[] {
  const own = byId.get(style.line.category);
  const above = own?.parent && byId.get(own.parent);
  return [above, own].filter((category) => !!category);
}

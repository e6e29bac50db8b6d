import type { Item } from './styles.ts';

export type Category = { id: string; name: string; parent?: string; includesItem(item: Item): boolean };

const isInCategory =
  (...categories: string[]) =>
  ({ style }: Item) =>
    categories.includes(style.line.category);

const hasItemType =
  (department: string, ...itemTypes: string[]) =>
  ({ style }: Item) =>
    style.line.department === department && itemTypes.includes(style.line.itemType);

const isInDepartment =
  (department: string) =>
  ({ style }: Item) =>
    style.line.department === department;

const isReduced = ({ price }: Item) => price.soft !== undefined;
const isNew = ({ style }: Item) => style.newness > 0.8;

const matchesBoth =
  (first: Category['includesItem'], second: Category['includesItem']): Category['includesItem'] =>
  (item) =>
    first(item) && second(item);

const menId = 'vell_clothing_men';
const womenId = 'vell_clothing_women';
const kidsId = 'vell_clothing_kids';

// Two departments occur twice, because the app also requests them as "Men" and "Women".
// biome-ignore format: a table
export const categories: Category[] = [
  { id: menId, name: 'Men', includesItem: isInDepartment('Men') },
  { id: 'Men', name: 'Men', includesItem: isInDepartment('Men') },
  { id: 'men_new', name: 'New Arrivals', parent: menId, includesItem: matchesBoth(isInDepartment('Men'), isNew) },
  { id: 'men_jeans', name: 'Jeans', parent: menId, includesItem: isInCategory('men_jeans') },
  { id: 'men_jackets', name: 'Trucker Jackets & Outerwear', parent: menId, includesItem: isInCategory('men_jackets') },
  { id: 'men_shirts', name: 'Shirts', parent: menId, includesItem: isInCategory('men_shirts') },
  { id: 'men_tshirts', name: 'T-Shirts', parent: menId, includesItem: isInCategory('men_tshirts') },
  { id: 'men_sweatshirts', name: 'Hoodies & Sweatshirts', parent: menId, includesItem: isInCategory('men_sweatshirts') },
  { id: 'men_pants', name: 'Pants', parent: menId, includesItem: isInCategory('men_pants') },
  { id: 'men_shorts', name: 'Shorts', parent: menId, includesItem: isInCategory('men_shorts') },
  { id: 'men_shoes', name: 'Shoes', parent: menId, includesItem: isInCategory('men_shoes') },
  { id: 'men_accessories', name: 'Accessories', parent: menId, includesItem: isInCategory('men_accessories') },
  { id: 'men_sale', name: 'Sale', parent: menId, includesItem: matchesBoth(isInDepartment('Men'), isReduced) },
  { id: womenId, name: 'Women', includesItem: isInDepartment('Women') },
  { id: 'Women', name: 'Women', includesItem: isInDepartment('Women') },
  { id: 'women_new', name: 'New Arrivals', parent: womenId, includesItem: matchesBoth(isInDepartment('Women'), isNew) },
  { id: 'women_jeans', name: 'Jeans', parent: womenId, includesItem: isInCategory('women_jeans') },
  { id: 'women_tops', name: 'Tops & Shirts', parent: womenId, includesItem: isInCategory('women_tops', 'women_tshirts') },
  { id: 'women_tshirts', name: 'T-Shirts', parent: womenId, includesItem: isInCategory('women_tshirts') },
  { id: 'women_dresses', name: 'Dresses', parent: womenId, includesItem: isInCategory('women_dresses') },
  { id: 'women_skirts', name: 'Skirts', parent: womenId, includesItem: isInCategory('women_skirts') },
  { id: 'women_jackets', name: 'Trucker Jackets & Outerwear', parent: womenId, includesItem: isInCategory('women_jackets') },
  { id: 'women_sweatshirts', name: 'Hoodies & Sweaters', parent: womenId, includesItem: isInCategory('women_sweatshirts') },
  { id: 'women_shorts', name: 'Shorts', parent: womenId, includesItem: isInCategory('women_shorts') },
  { id: 'women_shoes', name: 'Shoes', parent: womenId, includesItem: isInCategory('women_shoes') },
  { id: 'women_accessories', name: 'Bags & Accessories', parent: womenId, includesItem: isInCategory('women_accessories') },
  { id: 'women_sale', name: 'Sale', parent: womenId, includesItem: matchesBoth(isInDepartment('Women'), isReduced) },
  { id: kidsId, name: 'Kids', includesItem: isInDepartment('Kids') },
  { id: 'boys_clothing', name: 'Boys', parent: kidsId, includesItem: isInCategory('boys_clothing') },
  { id: 'girls_clothing', name: 'Girls', parent: kidsId, includesItem: isInCategory('girls_clothing') },
  { id: 'toddler_clothing', name: 'Toddler', parent: kidsId, includesItem: isInCategory('toddler_clothing') },
  { id: 'kids_jeans', name: 'Kids Jeans', parent: kidsId, includesItem: hasItemType('Kids', 'Jeans') },
  { id: 'kids_tops', name: 'Kids Tops', parent: kidsId, includesItem: hasItemType('Kids', 'T-Shirts', 'Sweatshirts') },
  { id: 'gift_cards', name: 'Gift Cards', includesItem: isInCategory('gift_cards') },
  { id: 'new_arrivals', name: 'New Arrivals', includesItem: isNew },
  { id: 'sale', name: 'Sale', includesItem: isReduced },
];

const categoriesById = new Map(categories.map((category) => [category.id, category]));

/** Returns the category's name with its department first, such as "Men Jeans". */
function fullName({ name, parent = '' }: Category): string {
  const above = categoriesById.get(parent)?.name;
  return above && !name.startsWith(above) ? `${above} ${name}` : name;
}
const categoriesByFullName = new Map(categories.map((category) => [fullName(category), category]));

/** Finds a category by its id or by its full name. India's app only knows the full names of suggested categories. */
export const findCategory = (id: string): Category | undefined =>
  categoriesById.get(id) ?? categoriesByFullName.get(id);

export const suggestCategoryNames = (term: string): string[] =>
  [...categoriesByFullName.keys()].filter((name) => name.toLowerCase().includes(term.trim().toLowerCase())).slice(0, 8);

/** The item's categories, beginning with the department. */
export function categoriesOf({ style }: Item): Category[] {
  const itemCategory = categoriesById.get(style.line.category);
  const department = itemCategory?.parent && categoriesById.get(itemCategory.parent);
  return [department, itemCategory].filter((category) => !!category);
}

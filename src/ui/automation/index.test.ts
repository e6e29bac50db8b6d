import { automation, format } from '.';

test.each([
  [automation.id.Cart.ProductName, { index: 0 }, 'Cart.ProductName.0.ID'],
  [automation.id.Cart.ProductName, {}, 'Cart.ProductName.{{index}}.ID'],
  [automation.id.FavoritesScreen.NotifyMe, { index: 3 }, 'FavoritesScreen.NotifyMe.ID'],
  [automation.id.Search.MenuCategoryVKA, { index: '$&' }, 'Search.$&.ID'],
])('the id %s is filled with %j', (template, values: Record<string, number | string>, id) =>
  expect(format(template, values)).toBe(id),
);

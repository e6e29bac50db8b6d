import type {
  AmericanHomeProducts,
  CanadianHomeProducts,
  CartRecommendation,
  CartRecommendations,
  EuropeanHomeProducts,
  IndianRecommendations,
  Recommended,
  SimilarProducts,
} from '../../src/records/recommendation.ts';
import { type Item, priceOf } from '../catalogue/catalogue.ts';
import { imagesOf } from '../catalogue/images.ts';
import { productPath } from '../catalogue/records.ts';
import { items, styles } from '../catalogue/styles.ts';
import { type CountryCode, countries, countryOf } from '../countries.ts';
import { type Call, refusal, type Shop } from '../http/call.ts';
import type { Routes } from '../http/router.ts';
import { requireSession, requireToken } from '../members/session.ts';

const canRecommend = ({ catalogue }: Shop, item: Item): boolean =>
  catalogue.availableVariants(item).length > 0 && !item.style.line.giftCard;

/** Returns one item of each style of the same department and type. Styles with the most similar width come first. */
function findSimilar(shop: Shop, code: string, size?: string): Item[] {
  const model = shop.catalogue.findItem(code);
  if (!model) return [];
  const { line, width } = model.style;
  const has = (item: Item) =>
    canRecommend(shop, item) &&
    (!size || shop.catalogue.availableVariants(item).some((variant) => variant.code.endsWith(size)));
  return styles
    .filter((style) => style !== model.style && style.line.department === line.department)
    .filter((style) => style.line.itemType === line.itemType)
    .sort((a, b) => Math.abs(a.width - width) - Math.abs(b.width - width))
    .flatMap((style) => style.items.find(has) ?? [])
    .slice(0, 12);
}

/** Returns products that go with the given ones: other types from the same departments. */
const findMatching = (shop: Shop, codes: string[], excluded: string[]): Item[] => {
  const ownedLines = codes.flatMap((code) => shop.catalogue.findItem(code)?.style.line ?? []);
  return items
    .filter((item) => canRecommend(shop, item) && item.style.rating > 4.3 && !excluded.includes(item.code))
    .filter(
      ({ style: { line } }) =>
        !ownedLines.length || ownedLines.some((ownedLine) => ownedLine.department === line.department),
    )
    .filter(({ style: { line } }) => !ownedLines.some((ownedLine) => ownedLine.itemType === line.itemType))
    .filter((item) => item.style.items[0] === item)
    .slice(0, 12);
};

const findPopularItems = (shop: Shop): Item[] =>
  items
    .filter((item) => canRecommend(shop, item) && item.style.items[0] === item && item.style.rating > 4.5)
    .slice(0, 12);

const getPictureUrl = (shop: Shop, item: Item): string => imagesOf(shop.origin, item, 'Grid_Mobile')[0]?.url ?? '';

function priceFields(item: Item, country: CountryCode) {
  const { regular, soft, hard } = priceOf(item, country);
  return { regular: regular / 100, soft: soft ? soft / 100 : null, hard: hard ? hard / 100 : null };
}

function recommendationRecord(shop: Shop, item: Item, index: number, country: CountryCode): Recommended {
  const { style, colour, code } = item;
  const { regular: regularPrice, soft, hard } = priceFields(item, country);
  return {
    pc9: code,
    rank: index + 1,
    predictionSource: 'similarity',
    productDetail: {
      productId: code,
      title: style.name,
      pc9Name: style.name,
      brand: 'Vell’s',
      color: colour.name,
      colorGroup: colour.group,
      colorName: colour.name,
      gender: style.line.department,
      fit: style.fit,
      fitName: style.fit,
      productItemType: style.line.itemType,
      isocode: countries[country].currency,
      link: productPath(item),
      imageLink: getPictureUrl(shop, item),
      regularPrice,
      softMarkPrice: soft,
      hardMarkPrice: hard,
    },
  };
}

function cartRecommendation(shop: Shop, item: Item, country: CountryCode): CartRecommendation {
  const { regular, soft, hard } = priceFields(item, country);
  const picture = getPictureUrl(shop, item);
  return {
    product_id: item.code,
    product_name: item.style.name,
    title: item.style.name,
    image_link: picture,
    image_url: picture,
    link: productPath(item),
    regular_price: regular,
    soft_mark_price: soft,
    hard_mark_price: hard,
  };
}

const toStrings = (value: unknown): string[] => (Array.isArray(value) ? value.map(String) : []);

/** The codes of records such as {"pc_9": "100000002"}. */
const readCodes = (value: unknown, field: string): string[] =>
  Array.isArray(value) ? value.map((record: Record<string, unknown>) => String(record?.[field])) : [];

const parseCountry = (value: unknown): CountryCode => countryOf(`vell${value}`);

/** Answers two kinds of GraphQL queries: `getRecommendations` and `getSimilarRecos`. */
function answerQuery(call: Call): SimilarProducts | CanadianHomeProducts {
  const { body, headers, shop } = call;
  const query = String(body.query);
  // Some requests have this client id in place of the token's type. `requireToken` would refuse them, so only their
  // token is checked.
  const isKnown = headers.client_id === 'localrecommendations';
  const { country = 'US' } = isKnown ? requireSession(call, headers.user_token) : requireToken(call);
  if (query.includes('getRecommendations')) {
    return {
      data: { getRecommendations: findPopularItems(shop).map((item, i) => recommendationRecord(shop, item, i, 'CA')) },
    };
  }
  if (!query.includes('getSimilarRecos')) throw refusal('ValidationError', 'Cannot query this field');
  const { pc9s, size } = (body.variables ?? {}) as Record<string, unknown>;
  const similarItems = toStrings(pc9s).flatMap((code) => findSimilar(shop, code, size ? String(size) : undefined));
  return { data: { getSimilarRecos: similarItems.map((item, i) => recommendationRecord(shop, item, i, country)) } };
}

function recommendForCart(call: Call): CartRecommendations {
  requireToken(call);
  const { body, shop } = call;
  const codes = [...toStrings(body.pc_9s), ...readCodes(body.cartProducts, 'pc_9')];
  const country = parseCountry(body.country);
  const matchingItems = findMatching(shop, codes, toStrings(body.exclude_pc9s));
  return { cartProducts: matchingItems.map((item) => cartRecommendation(shop, item, country)) };
}

const homeProduct = (item: Item, country: CountryCode) => ({
  id: item.code,
  name: item.style.name,
  regularprice: priceFields(item, country).regular,
});

/** These routes are on the host of the commerce API, and not on the recommendation service's own host. */
export const genericRecommendationRoutes: Routes = {
  'POST /genericRecos': answerQuery,
  'POST /genericRecos/cartpdp': recommendForCart,
};

export const recommendationSiteRoutes: Routes = {
  // The app sends this request without its usual headers, so they are not checked.
  'GET /api/recommendations/homerecommendations': ({ shop }): AmericanHomeProducts => {
    const recommendedProducts = findPopularItems(shop).map((item) => ({
      ...homeProduct(item, 'US'),
      image_URL: getPictureUrl(shop, item),
    }));
    return { final_recos: { cdhrecommendations: [{ recommendedProducts }] } };
  },
  'POST /mule/nextgen/recommendations/v1/genericRecos': answerQuery,
  'POST /api/personalized/v1/recommendations': (call): EuropeanHomeProducts => {
    requireToken(call);
    const { body, shop } = call;
    const country = parseCountry(body.country);
    return {
      recommendedProducts: findPopularItems(shop).map((item) => ({
        ...homeProduct(item, country),
        image_url: getPictureUrl(shop, item),
      })),
    };
  },
  'POST /api/vke-incart-recos/v1/productrecos': recommendForCart,
};

export const indianRecommendationRoutes: Routes = {
  'POST /recommendations/Product-to-Product-IN': (call): IndianRecommendations => {
    requireToken(call);
    const { body, shop } = call;
    const similarItems = readCodes(body.products, 'id').flatMap((code) => findSimilar(shop, code));
    return { recs: similarItems.map((item) => cartRecommendation(shop, item, 'IN')) };
  },
};

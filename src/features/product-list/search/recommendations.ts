import { formatCurrencyValue } from '@/core/money';
import { vellsDataSource, vkeDataSource } from '@/data';
import { getRegionSpecificData } from '@/env';

/** A recommended product in the format of the carousel. Each recommendation service has its own format. */
export type CardCarouselItem = {
  index: number;
  key: string;
  image: string;
  description: string;
  details: string;
  data: unknown;
};

type RecommendedProduct = {
  key: string;
  image: string;
  description: string;
  price: number;
  currency?: string;
  data: unknown;
};

async function fetchCanadianRecommendations(): Promise<RecommendedProduct[]> {
  const { data } = await vellsDataSource.recommendationCAHomepage.fetchCAHomepageRecommendations();
  return data.getRecommendations.map((item) => {
    const { imageLink, title, regularPrice, isocode } = item.productDetail;
    return { key: item.pc9, image: imageLink, description: title, price: regularPrice, currency: isocode, data: item };
  });
}

async function fetchAmericanRecommendations(): Promise<RecommendedProduct[]> {
  const { final_recos } = await vellsDataSource.recommendationHomepage.fetchHomepageRecommendations();
  const [first] = final_recos.cdhrecommendations;
  if (!first) throw new Error('No recommendations');
  return first.recommendedProducts.map((item) => ({
    key: item.id,
    image: item.image_URL,
    description: item.name,
    price: item.regularprice,
    data: item,
  }));
}

async function fetchEuropeanRecommendations(): Promise<RecommendedProduct[]> {
  const { recommendedProducts } = await vkeDataSource.recommendationHomepage.fetchHomepageRecommendations();
  return recommendedProducts.map((item) => ({
    key: item.id,
    image: item.image_url,
    description: item.name,
    price: item.regularprice,
    data: item,
  }));
}

/**
 * India's shop only recommends products that are similar to a given one. The search screen has no such product, so
 * there is nothing to recommend.
 */
const rejectForIndia = () => Promise.reject(new Error('Nothing to recommend'));

/** Canada, the rest of the Americas and Europe each have their own recommendation service. */
export async function getRecommendations(
  currency?: string,
  country?: { isocode?: string },
): Promise<CardCarouselItem[]> {
  const fetchProducts = getRegionSpecificData(
    fetchAmericanRecommendations,
    fetchEuropeanRecommendations,
    rejectForIndia,
  );
  const products = await (country?.isocode === 'CA' ? fetchCanadianRecommendations() : fetchProducts());
  return products.map(({ price, currency: productCurrency = currency, ...item }, index) => ({
    ...item,
    index,
    details: formatCurrencyValue(price, productCurrency),
  }));
}

import { formatCurrencyValue } from '@/core/money';
import { vellsDataSource } from '@/data';

/** A product as any carousel can draw it, whatever service has named it. */
export type CardCarouselItem = {
  index: number;
  key: string;
  image: string;
  description: string;
  details: string;
  data: unknown;
};

type Found = { key: string; image: string; description: string; price: number; currency?: string; data: unknown };

async function canadian(): Promise<Found[]> {
  const { data } = await vellsDataSource.recommendationCAHomepage.fetchCAHomepageRecommendations();
  return data.getRecommendations.map((item) => {
    const { imageLink, title, regularPrice, isocode } = item.productDetail;
    return { key: item.pc9, image: imageLink, description: title, price: regularPrice, currency: isocode, data: item };
  });
}

async function american(): Promise<Found[]> {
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

/** Each country of the Americas has a service of its own. */
export async function getRecommendations(
  currency?: string,
  country?: { isocode?: string },
): Promise<CardCarouselItem[]> {
  const found = await (country?.isocode === 'CA' ? canadian() : american());
  return found.map(({ price, currency: own = currency, ...item }, index) => ({
    ...item,
    index,
    details: formatCurrencyValue(price, own),
  }));
}

import type { Promotion } from '@/records/cart';
import { accountUrl, combineFactories, operation, userHeaders } from './operation';

export type CarouselPromotion = Promotion & { voucherCode?: string; shortDescription?: string };

export type PromoCarousel = { promotions: CarouselPromotion[] };

/**
 * The shop may send `null` instead of an empty list. It arrives here as `undefined`, so the default value replaces it.
 */
export const readPromoCarousel = ({ promotions = [] }: Partial<PromoCarousel>): PromoCarousel => ({ promotions });

const promoCarouselApiFactory = operation<[], Partial<PromoCarousel>, PromoCarousel>({
  method: 'get',
  url: (client) => `${accountUrl(client)}/promotions/promocarousel`,
  query: (client) => ({ fields: 'FULL', lang: client.getLanguageCode() }),
  headers: userHeaders,
  lists: ['promotions'],
  read: readPromoCarousel,
});

export const promoCarouselDataSourceFactory = combineFactories({ promoCarousel: promoCarouselApiFactory });

import type { Promotion } from '@/records/cart';
import { accountUrl, combineFactories, operation, userHeaders } from './operation';

export type CarouselPromotion = Promotion & { voucherCode?: string; shortDescription?: string };

export type PromoCarousel = { promotions: CarouselPromotion[] };

const promoCarouselApiFactory = operation<[], PromoCarousel>({
  method: 'get',
  url: (client) => `${accountUrl(client)}/promotions/promocarousel`,
  query: (client) => ({ fields: 'FULL', lang: client.getLanguageCode() }),
  headers: userHeaders,
  lists: ['promotions'],
});

export const promoCarouselDataSourceFactory = combineFactories({ promoCarousel: promoCarouselApiFactory });

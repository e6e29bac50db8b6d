import type { Promotion } from '@/records/cart';
import { accountUrl, group, operation, userHeaders } from './operation';

export type CarouselPromotion = Promotion & { voucherCode?: string; shortDescription?: string };

const promoCarouselApiFactory = operation<[], { promotions: CarouselPromotion[] }>({
  method: 'get',
  url: (client) => `${accountUrl(client)}/promotions/promocarousel`,
  query: (client) => ({ fields: 'FULL', lang: client.getLanguageCode() }),
  headers: userHeaders,
  hasKeys: ['promotions'],
});

export const promoCarouselDataSourceFactory = group({ promoCarousel: promoCarouselApiFactory });

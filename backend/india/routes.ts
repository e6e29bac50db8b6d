import type { Mount } from '../http/router.ts';
import { cartServiceRoutes, paymentInstrumentRoutes } from './checkout.ts';
import { bankPages, paymentRoutes } from './payments.ts';
import { purchaseRoutes } from './purchases.ts';
import { reservationRoutes } from './reservations.ts';
import { sizeGuidePages } from './sizeGuides.ts';
import { firstWishListRoutes, wishListRoutes } from './wishLists.ts';

/** Services that only India has, for example for payments and reservations. */
export const indianMounts: Mount[] = [
  { basePath: '/omni-ecom-cnsmr-exp-api/v1', routes: firstWishListRoutes },
  { basePath: '/omni-ecom-cnsmr-exp-api/v1/:site', routes: { ...wishListRoutes, ...purchaseRoutes } },
  { basePath: '/omni-ecom-cart-exp-api/v1/:site', routes: { ...cartServiceRoutes, ...reservationRoutes } },
  { basePath: '/omni-ecom-payments-ama-exp-api/v1/:site', routes: { ...paymentRoutes, ...paymentInstrumentRoutes } },
  { site: 'payments', routes: bankPages },
  { site: 'india', routes: sizeGuidePages },
];

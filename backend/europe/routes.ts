import type { Mount } from '../http/router.ts';
import { bankPages } from './bank.ts';
import { couponRoutes, loyaltyProgrammeRoutes, pointsRoutes } from './loyalty.ts';
import { memberCodeRoutes } from './memberCode.ts';
import { paymentRoutes } from './payments.ts';

/** Services that only Europe has: its payment provider, and the loyalty programme with coins. */
export const europeanMounts: Mount[] = [
  { basePath: '/vma/payment/commerce/v1/:site', routes: paymentRoutes },
  { basePath: '/vma/commerce/v1', routes: pointsRoutes },
  { basePath: '/mule/vma/vka-loyalty/v1', routes: loyaltyProgrammeRoutes },
  { basePath: '/mule/vma/vke-loyalty/:version/:site', routes: couponRoutes },
  { basePath: '/mule/nextgen/vka-loyalty/v1', routes: memberCodeRoutes },
  { site: 'payments', routes: bankPages },
];

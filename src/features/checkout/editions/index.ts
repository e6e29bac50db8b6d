import { appRegion, type EditionCode, getRegionData } from '@/env';
import { merak } from './merak';
import type { CheckoutEdition } from './types';
import { vka } from './vka';
import { vke } from './vke';

const editions: Record<EditionCode, CheckoutEdition | undefined> = { vka, vke, merak };

export const hasCheckout = () => getRegionData(editions, appRegion) !== undefined;

export function checkoutEdition(): CheckoutEdition {
  const edition = getRegionData(editions, appRegion);
  if (!edition) throw new Error('This shop has no checkout yet');
  return edition;
}

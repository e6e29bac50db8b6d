import { appRegion, type EditionCode, getRegionData } from '@/env';
import { merak } from './merak';
import type { CheckoutEdition } from './types';
import { vka } from './vka';
import { vke } from './vke';

const editions: Record<EditionCode, CheckoutEdition> = { vka, vke, merak };

export const checkoutEdition = () => getRegionData(editions, appRegion);

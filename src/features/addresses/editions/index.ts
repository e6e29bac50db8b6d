import { appRegion, type EditionCode, getRegionData } from '@/env';
import { merak } from './merak';
import type { AddressEdition } from './types';
import { vka } from './vka';
import { vke } from './vke';

const editions: Record<EditionCode, AddressEdition> = { vka, vke, merak };

export const addressEdition = () => getRegionData(editions, appRegion);

import { appRegion, type EditionCode, getRegionData } from '@/env';
import { merak } from './merak';
import type { BagEdition } from './types';
import { vka } from './vka';
import { vke } from './vke';

const editions: Record<EditionCode, BagEdition> = { vka, vke, merak };

export const bagEdition = () => getRegionData(editions, appRegion);

import { appRegion, type EditionCode, getRegionData } from '@/env';
import { merakAddressEdition } from './merak';
import type { AddressEdition } from './types';
import { vkaAddressEdition } from './vka';
import { vkeAddressEdition } from './vke';

const editions: Record<EditionCode, AddressEdition> = {
  vka: vkaAddressEdition,
  vke: vkeAddressEdition,
  merak: merakAddressEdition,
};

export const addressEdition = () => getRegionData(editions, appRegion);

import { constants } from '@/platform/device';

/** Only developer builds set this constant. */
export const shouldShowDevMenu = () => constants?.ShowDevMenu === 'true';

import { constants } from '@/platform/device';

/** Only builds for developers have one. */
export const shouldShowDevMenu = () => constants?.ShowDevMenu === 'true';

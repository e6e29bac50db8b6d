import { constants } from '@/platform/device';

/** Set only in builds for developers. */
export const shouldShowDevMenu = () => constants?.ShowDevMenu === 'true';

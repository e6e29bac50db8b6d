import { NotBuilt } from '@/ui/NotBuilt';
import type { PickupContactProps } from '../types';

/** Asks who comes to the pickup point. */
export const PickupContactInfoScreen = (_: PickupContactProps) => <NotBuilt name="PickupContactInfoScreen" />;

import type { PickupLocation } from '@/records/store';
import { NotBuilt } from '@/ui/NotBuilt';

type Props = { chosen?: PickupLocation; onChoose: (point: PickupLocation) => void };

/** Where parcels can wait, around a place or around the phone. */
export const PickupPoints = (_: Props) => <NotBuilt name="PickupPoints" />;

import { NotBuilt } from '@/ui/NotBuilt';
import type { StepProps } from '../page/types';

/** A card that the shop doesn't know yet. */
export const NewCCFormContainer = (_: StepProps<'newCard'>) => <NotBuilt name="NewCCFormContainer" />;

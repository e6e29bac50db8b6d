import { NotBuilt } from '@/ui/NotBuilt';
import type { StepProps } from '../page/types';

/** The pages of a payment provider, until they lead back. */
export const PayPage = (_: StepProps<'payPage'>) => <NotBuilt name="PayPage" />;

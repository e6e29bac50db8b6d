import { NotBuilt } from '@/ui/NotBuilt';
import type { SpecialFieldProps } from './FormFields';

/** One of the states of the shop's country. */
export const StateField = (_: SpecialFieldProps) => <NotBuilt name="StateField" />;

import { NotBuilt } from '@/ui/NotBuilt';
import type { SpecialFieldProps } from './FormFields';

/** The first line of an address, with suggestions that fill in the rest. */
export const AddressSuggestionField = (_: SpecialFieldProps) => <NotBuilt name="AddressSuggestionField" />;

import { NotBuilt } from '@/ui/NotBuilt';
import type { SpecialFieldProps } from './FormFields';

/** India's postal code, which tells whether the shop delivers there. */
export const PostalCodeField = (_: SpecialFieldProps) => <NotBuilt name="PostalCodeField" />;

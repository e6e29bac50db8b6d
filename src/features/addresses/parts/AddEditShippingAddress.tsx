import { NotBuilt } from '@/ui/NotBuilt';
import type { AddressFormProps } from '../types';

export const AddEditShippingAddressContainer = (_: AddressFormProps) => (
  <NotBuilt name="AddEditShippingAddressContainer" />
);

import { NotBuilt } from '@/ui/NotBuilt';
import type { AddressCheckProps } from '../types';

export const VerifyShippingAddressContainer = (_: AddressCheckProps) => (
  <NotBuilt name="VerifyShippingAddressContainer" />
);

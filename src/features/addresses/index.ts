export { type Field, schemaOf } from './model/fields';
export { americanTown } from './model/town';
export { AddEditShippingAddressContainer } from './parts/AddEditShippingAddress';
export { FormFields } from './parts/FormFields';
export { PickupContactInfoScreen } from './parts/PickupContactInfo';
export { ShippingDetailsContainer } from './parts/ShippingDetails';
export { ShippingOverviewContainer } from './parts/ShippingOverview';
export { VerifyShippingAddressContainer } from './parts/VerifyShippingAddress';
export type { Saved } from './types';

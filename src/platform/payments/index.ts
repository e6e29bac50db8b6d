export {
  AfterpayPriceBreakdown,
  afterpay,
} from './afterpay';
export {
  type ActionResult,
  type CardFields,
  type CardState,
  type ComponentState,
  cards,
  type EncryptedCard,
  type PaymentAction,
} from './cards';
export { PaymentRequest } from './PaymentRequest';
export type * from './types';
export { type DeviceData, type VenmoEvent, venmo } from './venmo';
export { ApplePay, wallet } from './wallet';

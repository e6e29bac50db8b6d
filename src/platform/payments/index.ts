export { AfterpayPaymentButton, AfterpayPriceBreakdown, afterpay } from './afterpay';
export {
  type ActionResult,
  type CardFields,
  cards,
  type EncryptedCard,
  type PaymentAction,
  type PaymentFormData,
  type PaymentFormResult,
} from './cards';
export { PaymentRequest } from './PaymentRequest';
export type * from './types';
export { type DeviceData, type VenmoEvent, venmo } from './venmo';
export { ApplePay, wallet } from './wallet';

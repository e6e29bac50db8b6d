export {
  type AfterpayColorScheme,
  type AfterpayConfiguration,
  AfterpayPaymentButton,
  AfterpayPriceBreakdown,
  afterpay,
} from './afterpay';
export {
  type ActionResult,
  type CardFields,
  type CardState,
  type ComponentAmount,
  type ComponentState,
  cards,
  type EncryptedCard,
  type PaymentAction,
} from './cards';
export { PaymentRequest, type SheetStep } from './PaymentRequest';
export type * from './types';
export { type DeviceData, type VenmoEvent, venmo } from './venmo';
export { ApplePay, wallet } from './wallet';

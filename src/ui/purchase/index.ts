export { AddressLines } from './AddressLines';
export { type Amount, AmountLines } from './AmountLines';
export { getCardImage, getPaymentName, PaymentLogo } from './logos';
export { PaymentDetailsUI } from './PaymentDetailsUI';

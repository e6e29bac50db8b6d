export { AddressLines } from './AddressLines';
export { type Amount, AmountLines } from './AmountLines';
export { getCardImage, getPaymentName, PaymentMark } from './marks';
export { PaymentDetailsUI } from './PaymentDetailsUI';

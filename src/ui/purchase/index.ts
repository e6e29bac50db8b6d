export { AddressLines } from './AddressLines';
export { type Amount, AmountLines } from './AmountLines';
export { getCardImage, PaymentMark, paymentNameOf } from './marks';
export { PaymentDetailsUI } from './PaymentDetailsUI';

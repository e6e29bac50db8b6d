export { CheckoutStyles } from './checkout';
export { LoginScreenStyles } from './login';

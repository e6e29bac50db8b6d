export { CheckoutStyles } from './checkout';
export { LoginScreenStyles, LoginScreenStylesVKE } from './login';

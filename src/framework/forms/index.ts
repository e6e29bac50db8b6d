export { AddressForm } from './AddressForm';
export type { CardPicture } from './CardNumberInput';
export { ChangePassword } from './ChangePassword';
export { CreditCardForm, type CreditCardFormHandle } from './CreditCardForm';
export { CreditCardNumber } from './CreditCardNumber';
export { EmailForm } from './EmailForm';
export { type FieldHandle, type FieldOptions, Form, type FormHandle, type FormProps } from './Form';
export type { FieldProps, FieldStyles } from './FormField';
export { FormLabelPosition } from './FormLabelPosition';
export {
  createEmailFieldKind,
  type FieldKind,
  type FieldValue,
  type FormValue,
  fieldKinds,
  refineFieldKind,
} from './fieldKinds';
export { LoginForm } from './LoginForm';
export { PromoForm } from './PromoForm';
export { RegistrationForm } from './RegistrationForm';
export { SingleLineForm } from './SingleLineForm';
export { UpdateNameOrEmail } from './UpdateNameOrEmail';

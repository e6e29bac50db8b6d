import { stripPhonePunctuation } from '@/commerce/text';
import { type Texts, trKeys, useTr } from '@/i18n';
import { textRules } from '@/platform/forms';
import { Text } from '@/platform/ui';
import { chainActionCreators, useAppDispatch } from '@/store';
import { defineSchema, regexSchemaPresets, TextInputField, textContentPresets, useForm } from '@/ui/forms';
import { showErrorPopup } from '@/ui/popups';
import { CheckoutStyles } from '@/ui/styles';
import type { RowProps, StepProps } from '../page/types';
import { SectionRow } from './SectionRow';
import { StepForm } from './StepForm';

const { Checkout: texts, Form, FormikPresets, GIFT_CARD, PickupInfo } = trKeys;

function createBuyerSchema(tr: Texts) {
  const { email } = regexSchemaPresets(tr);
  const notAPhone = tr.string(FormikPresets.INVALID_PHONE_NUMBER);
  return defineSchema({
    email: email.required(tr.string(FormikPresets.INVALID_EMAIL_ERROR)),
    phone: textRules()
      .matches(/^\+?\d[\d ]+$/, notAPhone)
      .required(notAPhone)
      .min(10, tr.string(FormikPresets.INVALID_PHONE_MINIMUM_LENGTH))
      .max(15, tr.string(FormikPresets.INVALID_PHONE_LENGTH)),
  });
}

/** The step for the contact details of the buyer of an e-gift card. */
export function PersonalInformationsDetailsContainer({ page }: StepProps<'buyer'>) {
  const tr = useTr();
  const dispatch = useAppDispatch();
  const { cart, user } = page.checkout;
  const back = () => page.goTo({ step: 'overview' });
  const formik = useForm({
    validateOnMount: true,
    initialValues: {
      email: cart.deliveryAddress?.email ?? '',
      phone: stripPhonePunctuation(cart.deliveryAddress?.phone ?? ''),
    },
    validationSchema: () => createBuyerSchema(tr),
    async onSubmit({ email, phone }) {
      const { addPersonalInformation, fetchCart } = chainActionCreators().cart;
      const country = { isocode: user.country?.isocode ?? '' };
      await addPersonalInformation(dispatch, { email, phone, country })
        .then(() => fetchCart(dispatch))
        .then(back, showErrorPopup);
    },
  });
  return (
    <StepForm
      title={tr.string(texts.PERSONAL_INFORMATION).replace('\n', ' ')}
      onBack={back}
      formik={formik}
      name="PersonalInformation"
      button={tr.string(GIFT_CARD.SAVE_INFORMATION)}
    >
      <Text style={CheckoutStyles.textNoticeSpaceTop}>{tr.string(Form.REQUIRED_FIELDS)}</Text>
      <TextInputField
        {...textContentPresets.email}
        formik={formik}
        fieldName="email"
        label={tr.string(PickupInfo.EMAIL)}
      />
      <TextInputField
        {...textContentPresets.phone}
        formik={formik}
        fieldName="phone"
        label={tr.string(GIFT_CARD.PHONE_NUMBER)}
        updateValue={stripPhonePunctuation}
      />
    </StepForm>
  );
}

/** The row of the overview that opens the step for the buyer's contact details. */
export function PersonalInformationOverviewContainer({ page: { checkout, goTo }, disabled }: RowProps) {
  const tr = useTr();
  const { email, phone } = checkout.cart.deliveryAddress ?? {};
  return (
    <SectionRow
      title={tr.string(texts.PERSONAL_INFORMATION)}
      lines={email ? [email, phone] : [tr.string(texts.ADD_INFORMATION)]}
      disabled={disabled}
      onPress={() => goTo({ step: 'buyer' })}
    />
  );
}

import { useState } from 'react';
import type { StoryGroup } from '@/design/stories/page';
import { type Texts, useTr } from '@/i18n';
import { textRules } from '@/platform/forms';
import { Text, View } from '@/platform/ui';
import { CTAButton, CTAButtonPreset, ErrorLabel } from '@/ui/controls';
import {
  CheckboxField,
  defineSchema,
  FormWrapper,
  PickerField,
  regexSchemaPresets,
  TextInputField,
  textContentPresets,
  useForm,
} from '.';

type UsState = { code: string; name: string };
const usStates: UsState[] = [
  { code: 'CA', name: 'California' },
  { code: 'NY', name: 'New York' },
  { code: 'TX', name: 'Texas' },
];

const initialValues = {
  firstName: '',
  lastName: '',
  email: '',
  newPassword: '',
  birthday: '',
  line1: '',
  city: '',
  state: '' as UsState | '',
  zip: '',
  phone: '',
  cardNumber: '',
  expiration: '',
  cvv: '',
  terms: false,
};

function createSchema(tr: Texts) {
  const preset = regexSchemaPresets(tr);
  return defineSchema({
    firstName: preset.firstName.label('First name').required(),
    lastName: preset.lastName.label('Last name').required(),
    email: preset.email.label('Email').required(),
    newPassword: preset.password,
    birthday: preset.birthdayWithDate.label('Birthday'),
    line1: textRules().label('Address').required(),
    city: preset.noNumbers.label('City').required(),
    state: textRules().label('State').required(),
    zip: preset.zip.label('ZIP').required(),
    phone: preset.phone.label('Phone'),
    cardNumber: preset.cc(),
    expiration: preset.ccExpiry.label('Expiration').required(),
    cvv: preset.cvv.label('Security code').required(),
    terms: textRules().test('accepted', 'Please accept the terms.', (value) => value === 'true'),
  });
}

const takenEmail = 'taken@example.com';

function LongForm() {
  const tr = useTr();
  const [sentValues, setSentValues] = useState<typeof initialValues>();
  const formik = useForm({
    initialValues,
    validationSchema: () => createSchema(tr),
    onSubmit: async (values, form) => {
      if (values.email === takenEmail) form.setFieldError('email', 'The email address you entered is already in use.');
      else setSentValues(values);
    },
  });
  const field = (fieldName: keyof typeof initialValues) => ({
    fieldName,
    formik,
    automationId: `LongForm.${fieldName}`,
  });
  return (
    <FormWrapper formik={formik}>
      <TextInputField {...field('firstName')} {...textContentPresets.firstName} label="First name*" />
      <TextInputField {...field('lastName')} {...textContentPresets.lastName} label="Last name*" />
      <TextInputField {...field('email')} {...textContentPresets.email} label="Email*" />
      <TextInputField {...field('newPassword')} label="Password*" passwordMode newPasswordMode />
      <TextInputField
        {...field('birthday')}
        {...textContentPresets.birthday}
        label="Birthday"
        format="dd/mm/yyyy"
        instruction="DD/MM/YYYY"
      />
      <TextInputField {...field('line1')} {...textContentPresets.address} label="Address*" />
      <TextInputField {...field('city')} {...textContentPresets.city} label="City*" />
      <PickerField
        {...field('state')}
        label="State*"
        fieldTitle="State"
        showPickerAsKeyboard
        withKeyboardOptions
        items={usStates}
        keyExtractor={getUsStateCode}
        valueExtractor={getUsStateCode}
        labelExtractor={getUsStateName}
      />
      <TextInputField {...field('zip')} {...textContentPresets.zip} label="ZIP*" />
      <TextInputField {...field('phone')} {...textContentPresets.phone} label="Phone" />
      <TextInputField {...field('cardNumber')} {...textContentPresets.cardNumber} label="Card number*" isCreditCard />
      <View style={{ flexDirection: 'row', gap: 24 }}>
        <TextInputField
          {...field('expiration')}
          {...textContentPresets.expiration}
          label="Expires*"
          format="mm/yy"
          fieldStyle={{ flex: 1 }}
        />
        <TextInputField
          {...field('cvv')}
          {...textContentPresets.cvv}
          label="Security code*"
          maxLength={4}
          fieldStyle={{ flex: 1 }}
        />
      </View>
      <CheckboxField {...field('terms')} label="I accept the terms" />
      <CTAButton
        preset={CTAButtonPreset.primary}
        title="SEND"
        automationId="LongForm.Send"
        loading={formik.isSubmitting}
        style={{ marginVertical: 24 }}
        onDebouncedPress={formik.submitForm}
      />
      {sentValues && <Text testID="LongForm.Sent">{JSON.stringify(sentValues)}</Text>}
    </FormWrapper>
  );
}
const getUsStateCode = ({ code }: UsState) => code;
const getUsStateName = ({ name }: UsState) => name;

function SignIn() {
  const tr = useTr();
  const formik = useForm({
    initialValues: { email: 'jo@example.com', password: '' },
    validationSchema: () => {
      const { email } = regexSchemaPresets(tr);
      return defineSchema({
        email: email.label('Email').required(),
        password: textRules().label('Password').required(),
      });
    },
    onSubmit: async (_values, { setStatus }) =>
      setStatus({ uiMessage: 'The username and/or password you entered is incorrect. Please try again.' }),
  });
  return (
    <FormWrapper formik={formik}>
      <TextInputField formik={formik} fieldName="email" {...textContentPresets.email} label="Email*" />
      <TextInputField formik={formik} fieldName="password" label="Password*" passwordMode />
      <ErrorLabel error={formik.status} />
      <CTAButton preset={CTAButtonPreset.primary} title="LOG IN" onDebouncedPress={formik.submitForm} />
    </FormWrapper>
  );
}

export const formStories: StoryGroup = {
  title: 'Forms',
  stories: { 'Long form': () => <LongForm />, 'Sign in': () => <SignIn /> },
};

import { type ReactNode, useEffect, useRef, useState } from 'react';
import { Text } from '@/platform/ui';
import { Button } from '../Button';
import { pictures } from '../pictures';
import { StatelessStepper, StepIndicator } from '../steppers';
import { Page, StorySection } from '../storyParts';
import {
  AddressForm,
  ChangePassword,
  CreditCardForm,
  type CreditCardFormHandle,
  CreditCardNumber,
  EmailForm,
  Form,
  type FormHandle,
  FormLabelPosition,
  type FormValue,
  fieldKinds,
  LoginForm,
  PromoForm,
  RegistrationForm,
  SingleLineForm,
  UpdateNameOrEmail,
} from '.';
import { cardPictures } from './cardPictures';

type RenderForm = (onSubmit: (value: FormValue) => void) => ReactNode;

/** Shows the names of the submitted fields, but not their values. */
function FormExample({ title, draw }: { title: string; draw: RenderForm }) {
  const [submittedNames, setSubmittedNames] = useState<string>();
  return (
    <StorySection title={title}>
      {draw((value) => setSubmittedNames(Object.keys(value).join(', ')))}
      {submittedNames && <Text role="status">{`Handed over: ${submittedNames}`}</Text>}
    </StorySection>
  );
}

const exampleFields = {
  empty: fieldKinds.text,
  filled: fieldKinds.text,
  refused: fieldKinds.number,
  chosen: fieldKinds.checkbox,
};
const exampleFieldOptions = {
  empty: { label: 'First name', placeholder: 'As on your passport' },
  filled: { label: 'Last name' },
  refused: { label: 'Zip code', error: 'Please enter a valid zip code' },
  chosen: { label: 'Send me news' },
};

function Fields({ labelPosition }: { labelPosition: FormLabelPosition }) {
  const form = useRef<FormHandle>(null);
  useEffect(() => form.current?.getComponent('refused')?.setError(true), []);
  return (
    <Form
      ref={form}
      fieldsTypes={exampleFields}
      fieldsOptions={exampleFieldOptions}
      labelPosition={labelPosition}
      value={{ filled: 'Miller', refused: '12b', chosen: true }}
    />
  );
}

const cards = [
  { type: 'VISA', image: cardPictures.visa },
  { type: 'MASTERCARD', image: cardPictures.mastercard },
  { type: 'AMERICANEXPRESS', image: cardPictures.amex },
  { type: 'DISCOVER', image: cardPictures.discover },
];

function CardExample({ labelPosition, hideName }: { labelPosition?: FormLabelPosition; hideName?: boolean }) {
  const form = useRef<CreditCardFormHandle>(null);
  const [isGood, setIsGood] = useState<boolean>();
  return (
    <>
      <CreditCardForm ref={form} supportedCards={cards} labelPosition={labelPosition} hideName={hideName} />
      <Button title="Check the card" size="large" onPress={() => setIsGood(form.current?.validate())} />
      {isGood && <Text role="status">This card can be used.</Text>}
    </>
  );
}

function StepperExample({ title, ...look }: { title: string; format?: string; prefix?: string; editable?: boolean }) {
  const [count, setCount] = useState(2);
  return (
    <StorySection title={title}>
      <StatelessStepper {...look} count={count} countUpperLimit={5} onChange={setCount} />
    </StorySection>
  );
}

const steps = ['Shipping', 'Payment', 'Review'].map((name, at) => ({ id: at + 1, name }));

function StepIndicatorExample() {
  const [at, setAt] = useState(1);
  const boxes = {
    currentStyle: { backgroundColor: '#343434' },
    currentTextStyle: { color: '#ffffff' },
    completedIcon: pictures.check,
    completedIconStyle: { width: 16, height: 16 },
  };
  return (
    <Page>
      <StorySection title="Boxes: those that are done lead back">
        <StepIndicator {...boxes} stepTitles={steps} currentStep={at} onStepPressed={setAt} />
      </StorySection>
      <StorySection title="Line">
        <StepIndicator line stepTitles={steps} currentStep={at} />
      </StorySection>
      <Button title="Next step" disabled={at === steps.length} onPress={() => setAt(at + 1)} />
    </Page>
  );
}

const { Above, Floating, Hidden } = FormLabelPosition;

export const formStories = {
  Fields: () => (
    <Page>
      {Object.entries(FormLabelPosition).map(([name, position]) => (
        <StorySection key={name} title={`Label: ${name.toLowerCase()}`}>
          <Fields labelPosition={position} />
        </StorySection>
      ))}
    </Page>
  ),
  'Address form': () => (
    <Page>
      <FormExample title="As it comes" draw={(submit) => <AddressForm onSubmit={submit} />} />
      <FormExample
        title="Floating labels, filled in, no box"
        draw={(submit) => (
          <AddressForm
            onSubmit={submit}
            labelPosition={Floating}
            fieldsTypes={{ isPoBox: false }}
            submitText="Save address"
            value={{ firstName: 'Jo', lastName: 'Miller', address1: '12 Harbour Street', city: 'Boston' }}
          />
        )}
      />
    </Page>
  ),
  'Card form': () => (
    <Page>
      <StorySection title="Labels beside the fields">
        <CardExample />
      </StorySection>
      <StorySection title="Labels above, without a name">
        <CardExample labelPosition={Above} hideName />
      </StorySection>
      <StorySection title="The number by itself">
        <CreditCardNumber
          cardImageWidth={28}
          aria-label="Card number"
          style={{ height: 44, borderWidth: 1, borderColor: '#6c6c6c', borderRadius: 3, fontSize: 16 }}
        />
      </StorySection>
    </Page>
  ),
  'Small forms': () => (
    <Page>
      <FormExample title="E-mail" draw={(submit) => <EmailForm onSubmit={submit} />} />
      <FormExample title="Promo code" draw={(submit) => <PromoForm onSubmit={submit} submitText="Apply" />} />
      <FormExample
        title="Several fields"
        draw={(submit) => (
          <SingleLineForm
            onSubmit={submit}
            labelPosition={Hidden}
            fieldsTypes={{ city: fieldKinds.text, zip: fieldKinds.number }}
            fieldsOptions={{ city: { label: 'City', error: 'Required' }, zip: { label: 'Zip', error: 'No zip code' } }}
          />
        )}
      />
      <FormExample title="Label above" draw={(submit) => <EmailForm onSubmit={submit} labelPosition={Above} />} />
    </Page>
  ),
  'Account forms': () => (
    <Page>
      <FormExample title="Log in" draw={(submit) => <LoginForm onSubmit={submit} labelPosition={Floating} />} />
      <FormExample title="Register" draw={(submit) => <RegistrationForm onSubmit={submit} />} />
      <FormExample
        title="Change name or e-mail"
        draw={(submit) => (
          <UpdateNameOrEmail
            onSubmit={submit}
            value={{ firstName: 'Jo', lastName: 'Miller', emailAddress: 'jo@example.com' }}
          />
        )}
      />
      <FormExample title="Change the password" draw={(submit) => <ChangePassword onSubmit={submit} />} />
    </Page>
  ),
};

export const stepperStories = {
  'Counting steppers': () => (
    <Page>
      <StepperExample title="Centre" />
      <StepperExample title="Left, with a prefix" format="horizontalLeft" prefix="Qty" />
      <StepperExample title="Vertical" format="vertical" />
      <StepperExample title="To be typed" editable />
    </Page>
  ),
  'Step indicators': () => <StepIndicatorExample />,
};

import { type ReactNode, useEffect, useRef, useState } from 'react';
import { Text } from '@/platform/ui';
import { Button } from '../Button';
import { pictures } from '../pictures';
import { StatelessStepper, StepIndicator } from '../steppers';
import { Page, Part } from '../storyParts';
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

type Draw = (onSubmit: (value: FormValue) => void) => ReactNode;

/** Shows the names of the submitted fields, but not their values. */
function Sending({ title, draw }: { title: string; draw: Draw }) {
  const [sent, setSent] = useState<string>();
  return (
    <Part title={title}>
      {draw((value) => setSent(Object.keys(value).join(', ')))}
      {sent && <Text role="status">{`Handed over: ${sent}`}</Text>}
    </Part>
  );
}

const states = {
  empty: fieldKinds.text,
  filled: fieldKinds.text,
  refused: fieldKinds.number,
  chosen: fieldKinds.checkbox,
};
const stateOptions = {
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
      fieldsTypes={states}
      fieldsOptions={stateOptions}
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

function Card({ labelPosition, hideName }: { labelPosition?: FormLabelPosition; hideName?: boolean }) {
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

function Counting({ title, ...look }: { title: string; format?: string; prefix?: string; editable?: boolean }) {
  const [count, setCount] = useState(2);
  return (
    <Part title={title}>
      <StatelessStepper {...look} count={count} countUpperLimit={5} onChange={setCount} />
    </Part>
  );
}

const steps = ['Shipping', 'Payment', 'Review'].map((name, at) => ({ id: at + 1, name }));

function Steps() {
  const [at, setAt] = useState(1);
  const boxes = {
    currentStyle: { backgroundColor: '#343434' },
    currentTextStyle: { color: '#ffffff' },
    completedIcon: pictures.check,
    completedIconStyle: { width: 16, height: 16 },
  };
  return (
    <Page>
      <Part title="Boxes: those that are done lead back">
        <StepIndicator {...boxes} stepTitles={steps} currentStep={at} onStepPressed={setAt} />
      </Part>
      <Part title="Line">
        <StepIndicator line stepTitles={steps} currentStep={at} />
      </Part>
      <Button title="Next step" disabled={at === steps.length} onPress={() => setAt(at + 1)} />
    </Page>
  );
}

const { Above, Floating, Hidden } = FormLabelPosition;

export const formStories = {
  Fields: () => (
    <Page>
      {Object.entries(FormLabelPosition).map(([name, position]) => (
        <Part key={name} title={`Label: ${name.toLowerCase()}`}>
          <Fields labelPosition={position} />
        </Part>
      ))}
    </Page>
  ),
  'Address form': () => (
    <Page>
      <Sending title="As it comes" draw={(submit) => <AddressForm onSubmit={submit} />} />
      <Sending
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
      <Part title="Labels beside the fields">
        <Card />
      </Part>
      <Part title="Labels above, without a name">
        <Card labelPosition={Above} hideName />
      </Part>
      <Part title="The number by itself">
        <CreditCardNumber
          cardImageWidth={28}
          aria-label="Card number"
          style={{ height: 44, borderWidth: 1, borderColor: '#6c6c6c', borderRadius: 3, fontSize: 16 }}
        />
      </Part>
    </Page>
  ),
  'Small forms': () => (
    <Page>
      <Sending title="E-mail" draw={(submit) => <EmailForm onSubmit={submit} />} />
      <Sending title="Promo code" draw={(submit) => <PromoForm onSubmit={submit} submitText="Apply" />} />
      <Sending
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
      <Sending title="Label above" draw={(submit) => <EmailForm onSubmit={submit} labelPosition={Above} />} />
    </Page>
  ),
  'Account forms': () => (
    <Page>
      <Sending title="Log in" draw={(submit) => <LoginForm onSubmit={submit} labelPosition={Floating} />} />
      <Sending title="Register" draw={(submit) => <RegistrationForm onSubmit={submit} />} />
      <Sending
        title="Change name or e-mail"
        draw={(submit) => (
          <UpdateNameOrEmail
            onSubmit={submit}
            value={{ firstName: 'Jo', lastName: 'Miller', emailAddress: 'jo@example.com' }}
          />
        )}
      />
      <Sending title="Change the password" draw={(submit) => <ChangePassword onSubmit={submit} />} />
    </Page>
  ),
};

export const stepperStories = {
  'Counting steppers': () => (
    <Page>
      <Counting title="Centre" />
      <Counting title="Left, with a prefix" format="horizontalLeft" prefix="Qty" />
      <Counting title="Vertical" format="vertical" />
      <Counting title="To be typed" editable />
    </Page>
  ),
  'Step indicators': () => <Steps />,
};

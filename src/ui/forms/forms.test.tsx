import { act, fireEvent, render, renderHook, screen, waitFor } from '@testing-library/react-native';
import type { FormikConfig } from 'formik';
import { type ReactNode, use, useLayoutEffect, useState } from 'react';
import { DeviceEventEmitter, Dimensions, Keyboard } from 'react-native';
import { segmentClient } from '@/core/analytics';
import { createAndLogVellsError } from '@/core/errors';
import { tr } from '@/i18n';
import { device } from '@/platform/device';
import { textRules } from '@/platform/forms';
import { navigation } from '@/platform/navigation';
import { KeyboardAvoidingArea, TextInput } from '@/platform/ui';
import { registerPopups } from '@/ui/popups';
import { sharedPopups } from '@/ui/popups/loaders';
import {
  CheckboxField,
  defineSchema,
  type FormHandle,
  FormNavContext,
  FormWrapper,
  ItemPicker,
  PickerField,
  regexSchemaPresets,
  TextInputField,
  TextInputWithLabel,
  textContentPresets,
  useForm,
  withFieldWrapper,
} from '.';
import type { ItemPickerProps } from './ItemPicker';
import { PasswordRequirements } from './PasswordRequirements';

let currentForm: FormHandle & { isValid: boolean; submitForm(): Promise<void> };
const createEmailSchema = () => defineSchema({ email: textRules().label('Email').required() });

type Props = Partial<Pick<FormikConfig<object>, 'onSubmit' | 'validateOnMount'>> & {
  children: (formik: FormHandle) => ReactNode;
  values?: object;
};

function Form({ children, values = {}, onSubmit = () => {}, validateOnMount }: Props) {
  const formik = useForm<object>({
    initialValues: values,
    validationSchema: createEmailSchema,
    onSubmit,
    validateOnMount,
  });
  useLayoutEffect(() => {
    currentForm = formik;
  });
  return <FormWrapper formik={formik}>{children(formik)}</FormWrapper>;
}

afterEach(() => tr.setLocale('en'));

test('an error that arrives after the shopper has left the form opens in a popup', async () => {
  registerPopups(sharedPopups);
  const showModal = jest.spyOn(navigation, 'showModal').mockResolvedValue('');
  let refuse = () => {};
  const onSubmit = (_values: object, { setStatus }: { setStatus(status: object): void }) =>
    new Promise<void>((resolve) => {
      refuse = () => {
        setStatus(createAndLogVellsError({ uiMessageOverwrite: 'Not saved' }));
        resolve();
      };
    });
  const { unmount } = await render(
    <Form values={{ email: 'sam@example.com' }} onSubmit={onSubmit}>
      {() => null}
    </Form>,
  );
  const sending = currentForm.submitForm();
  await waitFor(() => expect(currentForm.isSubmitting).toBe(true));
  await unmount();
  refuse();
  await sending;
  await waitFor(() => expect(JSON.stringify(showModal.mock.calls)).toContain('Not saved'));
  showModal.mockRestore();
});

test('a form that is emptied after a refusal counts as incomplete, without an error below its field', async () => {
  await render(
    <Form
      values={{ email: 'sam@example.com' }}
      validateOnMount
      onSubmit={(_values, { resetForm }) => resetForm({ values: { email: '' } })}
    >
      {(formik) => <TextInputField formik={formik} fieldName="email" label="Email" />}
    </Form>,
  );
  expect(currentForm.isValid).toBe(true);
  await act(() => currentForm.submitForm());
  expect(currentForm).toMatchObject({ values: { email: '' }, isValid: false });
  expect(screen.queryByText('Email is a required field')).toBeNull();
});

test('a form counts as complete if a password manager fills two fields at once', async () => {
  const schema = defineSchema({ email: textRules().required(), password: textRules().required() });
  const { result } = await renderHook(() =>
    useForm({
      initialValues: { email: '', password: '' },
      validationSchema: schema,
      validateOnMount: true,
      onSubmit() {},
    }),
  );
  expect(result.current.isValid).toBe(false);
  await act(async () => {
    result.current.setFieldValue('email', 'sam@example.com');
    result.current.setFieldValue('password', 'Cotton-2026');
  });
  expect(result.current.isValid).toBe(true);
});

test('after a change of the language, the message below a field is in the new one', async () => {
  await render(
    <Form values={{ email: '' }}>
      {(formik) => <TextInputField formik={formik} fieldName="email" label="Email" />}
    </Form>,
  );
  await act(() => currentForm.submitForm());
  expect(screen.getByText('Email is a required field')).toBeVisible();
  await act(async () => tr.setLocale('fr'));
  expect(screen.getByText('Email est un champ obligatoire')).toBeVisible();
});

const getInput = (label: string) => screen.getByLabelText(label);

const NameField = ({ formik }: { formik: FormHandle }) => (
  <TextInputField formik={formik} fieldName="name" label="Name" />
);

test('the return key leads through all fields from top to bottom, even if a field is added later', async () => {
  const fields = (hasName: boolean) => (formik: FormHandle) => (
    <>
      <TextInputField formik={formik} fieldName="email" label="Email" />
      {hasName && <NameField formik={formik} />}
      <TextInputField formik={formik} fieldName="city" label="City" />
    </>
  );
  const keys = () =>
    screen
      .getAllByLabelText(/./)
      .filter(({ props }) => props.returnKeyType)
      .map(({ props }) => [props['aria-label'], props.returnKeyType]);
  const { rerender } = await render(<Form>{fields(false)}</Form>);
  expect(keys()).toEqual([
    ['email', 'next'],
    ['city', 'done'],
  ]);
  await rerender(<Form>{fields(true)}</Form>);
  expect(keys()).toEqual([
    ['email', 'next'],
    ['name', 'next'],
    ['city', 'done'],
  ]);
});

describe('the toolbar above an iPhone’s keyboard', () => {
  const { height } = Dimensions.get('window');
  const openKeyboard = (top: number) =>
    act(async () => {
      DeviceEventEmitter.emit('keyboardWillShow', {
        endCoordinates: { screenX: 0, screenY: top, width: 750, height: 300 },
      });
      await nextFrame();
    });
  const nextFrame = () => new Promise(requestAnimationFrame);
  const card = (formik: FormHandle) => (
    <>
      <TextInputField formik={formik} fieldName="card" label="Card" keyboardType="number-pad" />
      <TextInputField formik={formik} fieldName="name" label="Name" />
    </>
  );
  const renderPage = async () => {
    await render(
      <KeyboardAvoidingArea testID="page">
        <Form>{card}</Form>
        <TextInput testID="search" />
      </KeyboardAvoidingArea>,
    );
    await fireEvent(screen.getByTestId('page'), 'layout', { nativeEvent: { layout: { y: 0, height } } });
  };
  const button = (name: string) => screen.queryByRole('button', { name });

  test('the toolbar moves between fields, closes the keyboard, and makes the page shorter by its own height', async () => {
    const dismiss = jest.spyOn(Keyboard, 'dismiss');
    await renderPage();
    await fireEvent(getInput('card'), 'focus');
    await openKeyboard(height - 300);
    expect(screen.getByTestId('page')).toHaveStyle({ paddingBottom: 340 });
    expect([button('Previous field'), button('Next field')]).toEqual([null, expect.anything()]);
    await fireEvent.press(screen.getByRole('button', { name: 'Done' }));
    expect(dismiss).toHaveBeenCalled();

    await fireEvent(getInput('card'), 'blur');
    await fireEvent(getInput('name'), 'focus');
    await act(nextFrame);
    expect([button('Previous field'), button('Next field')]).toEqual([expect.anything(), null]);

    await fireEvent(getInput('name'), 'blur');
    await act(nextFrame);
    expect(button('Done')).toBeNull();
    expect(screen.getByTestId('page')).toHaveStyle({ paddingBottom: 300 });
  });

  test('the toolbar stays hidden if the shopper uses a hardware keyboard', async () => {
    await renderPage();
    await fireEvent(getInput('card'), 'focus');
    await openKeyboard(height);
    expect(button('Done')).toBeNull();
    expect(screen.getByTestId('page')).toHaveStyle({ paddingBottom: 0 });
  });
});

test('a form is not submitted again while the first submission is running', async () => {
  let answer = () => {};
  const send = jest.fn(() => new Promise<void>((resolve) => (answer = resolve)));
  const email = (formik: FormHandle) => (
    <TextInputField
      formik={formik}
      fieldName="email"
      label="Email"
      onSubmitEditing={() => void currentForm.submitForm()}
    />
  );
  await render(
    <Form values={{ email: 'jo@example.com' }} onSubmit={send}>
      {email}
    </Form>,
  );
  const go = () => fireEvent(getInput('email'), 'submitEditing');
  await go();
  await go();
  expect(send).toHaveBeenCalledTimes(1);
  await act(async () => answer());
  await go();
  expect(send).toHaveBeenCalledTimes(2);
});

describe('keyboard suggestions', () => {
  const insert = async (label: string, word: string, whole: string) => {
    await fireEvent(getInput(label), 'keyPress', { nativeEvent: { key: word } });
    await fireEvent.changeText(getInput(label), whole);
  };
  const fields = (formik: FormHandle) => (
    <>
      <TextInputField formik={formik} fieldName="city" label="City" />
      <TextInputField formik={formik} fieldName="email" label="Email" {...textContentPresets.email} />
    </>
  );

  test('a suggested word keeps the space after it, and the shopper can go on typing', async () => {
    await render(<Form values={{ city: 'New ', email: '' }}>{fields}</Form>);
    await insert('city', 'York ', 'New York ');
    expect(currentForm.values).toMatchObject({ city: 'New York ' });
    await fireEvent.changeText(getInput('city'), 'New York C');
    expect(currentForm.values).toMatchObject({ city: 'New York C' });
  });

  test('the space after the last word is removed when the field loses the focus', async () => {
    await render(<Form values={{ city: 'New York ', email: '' }}>{fields}</Form>);
    await fireEvent(getInput('city'), 'blur');
    expect(currentForm).toMatchObject({ values: { city: 'New York' }, touched: { city: true } });
  });

  test.each([
    ['a first word, which may be swiped or dictated, does not lead to the next field', {}, 'New', 'New', 0],
    [
      'a whole e-mail address loses its space and leads to the next field',
      textContentPresets.email,
      'jo@me.com ',
      'jo@me.com',
      1,
    ],
    ['a whole phone number leads to the next field', textContentPresets.phone, '4155550142', '4155550142', 1],
  ])('%s', async (_what, preset, text, expected, times) => {
    const [change, leadOn] = [jest.fn(), jest.fn()];
    await render(<TextInputWithLabel {...preset} label="field" onChangeText={change} onAutoComplete={leadOn} />);
    await insert('field', text, text);
    expect(change).toHaveBeenLastCalledWith(expected);
    expect(leadOn).toHaveBeenCalledTimes(times);
  });
});

test('digits of a card number can be deleted across a space, and are grouped again when the field loses the focus', async () => {
  await render(
    <Form values={{ card: '4123 5678 9' }}>
      {(formik) => <TextInputField formik={formik} fieldName="card" label="Card" isCreditCard />}
    </Form>,
  );
  // Deletes two characters backwards: first the space after "4123", then the 3.
  for (const { left, kept } of [
    { left: '41235678 9', kept: '4123 5678 9' },
    { left: '4125678 9', kept: '4125 6789' },
  ]) {
    await fireEvent.changeText(getInput('card'), left);
    expect(getInput('card')).toHaveProp('value', left);
    expect(currentForm.values).toEqual({ card: kept });
  }
  await fireEvent(getInput('card'), 'blur');
  expect(getInput('card')).toHaveProp('value', '4125 6789');
  await fireEvent.changeText(getInput('card'), '4125 67891');
  expect(getInput('card')).toHaveProp('value', '4125 6789 1');
});

test('an error appears after its field has lost the focus, and is reported to analytics once', async () => {
  const track = jest.spyOn(segmentClient, 'track');
  await render(
    <Form values={{ email: '', city: '' }}>
      {(formik) => (
        <>
          <TextInputField formik={formik} fieldName="email" label="Email*" />
          <TextInputField formik={formik} fieldName="city" label="City" />
        </>
      )}
    </Form>,
  );
  await fireEvent.changeText(getInput('city'), 'Rome');
  expect(screen.queryByText('Email is a required field')).toBeNull();
  await fireEvent(getInput('email (required)'), 'blur');
  expect(await screen.findByText('Email is a required field')).toBeTruthy();
  await fireEvent.changeText(getInput('city'), 'Paris');
  const reports = track.mock.calls.filter(([name]) => name === 'Error Message');
  expect(reports).toMatchObject([['Error Message', { error_message: 'Email is a required field' }]]);
});

const recordRender = jest.fn();
const RenderRecorder = withFieldWrapper(({ fieldName }) => {
  'use no memo';
  // Every real field uses this context, too, so a change of the context would redraw all fields.
  use(FormNavContext);
  recordRender(fieldName);
  return null;
});

test('a new value redraws only the fields that show it', async () => {
  await render(
    <Form values={{ email: '', city: '', country: '' }}>
      {(formik) => (
        <>
          <RenderRecorder formik={formik} fieldName="email" />
          <RenderRecorder formik={formik} fieldName="city" />
          <RenderRecorder formik={formik} fieldName="summary" updateOnOtherFieldsChange />
        </>
      )}
    </Form>,
  );
  recordRender.mockClear();
  await act(() => currentForm.setFieldValue('city', 'Rome', false));
  expect(recordRender.mock.calls).toEqual([['city'], ['summary']]);
});

test('a new password clears the errors about the previous one', async () => {
  await render(
    <Form values={{ newPassword: '' }}>
      {(formik) => <TextInputField formik={formik} fieldName="newPassword" label="New" passwordMode newPasswordMode />}
    </Form>,
  );
  await act(async () => {
    currentForm.setStatus({ uiMessage: 'Used before' });
    await currentForm.setFieldTouched('confirmedNewPassword');
  });
  await fireEvent.changeText(getInput('new'), 'A');
  expect(currentForm).toMatchObject({ status: undefined, touched: { confirmedNewPassword: false } });
});

test.each([
  ['Denim_Blue2027!', ['No underscore (_)']],
  ['Denim_Blue2027', ['One special character', 'No underscore (_)']],
  ['Denim-Blue2027', []],
])('the list below the new password %s shows the rules that it breaks', async (password, missing) => {
  await render(<PasswordRequirements password={password} fieldFocused />);
  expect(screen.queryAllByText(/•/).map(({ props }) => props.children.slice(3))).toEqual(missing);
  const isAccepted = regexSchemaPresets(tr).password.check('password', { password }) === undefined;
  expect(isAccepted).toBe(missing.length === 0);
});

test('only the field for the current password is filled in with the saved password', async () => {
  await render(
    <Form>
      {(formik) => (
        <>
          <TextInputField formik={formik} passwordMode fieldName="old" label="Old" />
          <TextInputField formik={formik} passwordMode fieldName="new" label="New" newPasswordMode />
          <TextInputField formik={formik} passwordMode fieldName="repeated" label="Again" autoComplete="new-password" />
        </>
      )}
    </Form>,
  );
  const filledWith = ['old', 'new', 'again'].map((label) => getInput(label).props.autoComplete);
  expect(filledWith).toEqual(['current-password', 'new-password', 'new-password']);
});

test('a checkbox can show the opposite of the stored value', async () => {
  await render(
    <Form values={{ news: true }}>
      {(formik) => <CheckboxField formik={formik} fieldName="news" label="No news" revertFieldValue />}
    </Form>,
  );
  const box = screen.getByRole('checkbox', { name: 'No news' });
  expect(box).not.toBeChecked();
  await fireEvent.press(box);
  expect(currentForm.values).toEqual({ news: false });
  expect(box).toBeChecked();
});

type Distance = { miles: number };
const distances: Distance[] = [{ miles: 5 }, { miles: 10 }];
const distancePickerProps = {
  label: 'Distance*',
  keyExtractor: ({ miles }: Distance) => String(miles),
  labelExtractor: ({ miles }: Distance) => `${miles} miles`,
  valueExtractor: ({ miles }: Distance) => miles,
};
const getDistancePicker = () => screen.getByRole('spinbutton', { name: 'distance (required)' });

test('a picker without a value selects the first item, and Done closes it', async () => {
  await render(
    <Form values={{ distance: '' }}>
      {(formik) => (
        <PickerField
          formik={formik}
          fieldName="distance"
          {...distancePickerProps}
          items={distances}
          withKeyboardOptions
        />
      )}
    </Form>,
  );
  await fireEvent.press(getDistancePicker());
  const next = await screen.findByRole('button', { name: 'Next item' });
  await waitFor(() => expect(currentForm.values).toEqual({ distance: distances[0] }));
  expect(currentForm.touched).toEqual({ distance: true });
  await fireEvent.press(next);
  expect(currentForm.values).toEqual({ distance: distances[1] });
  await fireEvent.press(screen.getByTestId('PickerHeader.DoneButton.ID'));
  expect(await screen.findByText('10 miles')).toBeTruthy();
});

type PickerCallbacks = Pick<
  ItemPickerProps<Distance>,
  'resetPicker' | 'onShowPicker' | 'onResetPicker' | 'onItemChange'
>;

function DistancePicker({ onItemChange, ...calls }: PickerCallbacks) {
  const [selectedItem, setSelectedItem] = useState<Distance | ''>({ miles: 25 });
  const change: typeof onItemChange = (item, position) => {
    onItemChange(item, position);
    setSelectedItem(item);
  };
  return (
    <ItemPicker {...distancePickerProps} {...calls} items={[]} selectedItem={selectedItem} onItemChange={change} />
  );
}

test('a picker without items does not open, and a reset clears the choice', async () => {
  const calls = { onShowPicker: jest.fn(), onResetPicker: jest.fn(), onItemChange: jest.fn() };
  const { rerender } = await render(<DistancePicker {...calls} />);
  expect(screen.getByText('25 miles')).toBeTruthy();
  await fireEvent.press(getDistancePicker());
  await act(() => new Promise((resolve) => setTimeout(resolve, 150)));
  expect(calls.onShowPicker).not.toHaveBeenCalled();
  await rerender(<DistancePicker {...calls} resetPicker />);
  expect(calls.onItemChange.mock.calls).toEqual([['', 0]]);
  expect(calls.onResetPicker).toHaveBeenCalledTimes(1);
  expect(screen.queryByText('25 miles')).toBeNull();
});

const DistanceDropDown = ({ selectedIndex }: { selectedIndex: number }) => (
  <ItemPicker
    {...distancePickerProps}
    items={distances}
    selectedItem={distances[selectedIndex]}
    onItemChange={() => {}}
  />
);

test('the Android list shows the item that the form holds, not the last one tapped', async () => {
  jest.spyOn(device, 'os', 'get').mockReturnValue('android');
  await render(<DistanceDropDown selectedIndex={0} />);
  await fireEvent.press(screen.getByRole('combobox'));
  await fireEvent.press(screen.getByRole('option', { name: '10 miles' }));
  expect(screen.getByText('5 miles')).toBeOnTheScreen();
  jest.restoreAllMocks();
});

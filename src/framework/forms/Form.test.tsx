import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { createRef } from 'react';
import { Form, type FormHandle, type FormProps, fieldKinds, refineFieldKind } from '.';

const password = refineFieldKind(
  fieldKinds.text,
  (value) => String(value).length >= 6,
  (value) => (value ? 'too short' : 'missing'),
);
const fieldsTypes = {
  name: fieldKinds.text,
  second: fieldKinds.optionalText,
  zip: fieldKinds.number,
  poBox: fieldKinds.checkbox,
  password,
};
const fieldsOptions = {
  name: { label: 'Name', error: 'Enter the name' },
  second: { label: 'Second' },
  zip: { label: 'Zip', error: ({ zip }: { zip?: unknown }) => `${zip} is no number` },
  poBox: { label: 'PO box' },
  password: { label: 'Password' },
};

async function renderForm(props: Partial<FormProps> = {}) {
  const form = createRef<FormHandle>();
  const element = (more: Partial<FormProps>) => (
    <Form ref={form} fieldsTypes={fieldsTypes} fieldsOptions={fieldsOptions} {...props} {...more} />
  );
  const { rerender } = await render(element({}));
  const type = (label: string, text: string) => fireEvent.changeText(screen.getByLabelText(label), text);
  const getValue = async () => {
    let value: ReturnType<FormHandle['getValue']>;
    await act(async () => {
      value = form.current?.getValue();
    });
    return value;
  };
  return { form, type, getValue, redraw: (more: Partial<FormProps>) => rerender(element(more)) };
}

const getErrors = () => screen.queryAllByRole('alert').map(({ props }) => props.children);

test('a form returns its values only if all fields are valid', async () => {
  const { type, getValue } = await renderForm();
  expect(await getValue()).toBeUndefined();
  expect(getErrors()).toEqual(['Enter the name', 'undefined is no number', 'missing']);

  await type('Name', 'Zoë');
  await type('Zip', '0213a');
  await type('Password', 'short');
  expect(await getValue()).toBeUndefined();
  expect(getErrors()).toEqual(['0213a is no number', 'too short']);

  await type('Zip', '02134');
  await type('Password', 'long enough');
  expect(getErrors()).toEqual([]);
  await fireEvent.press(screen.getByRole('checkbox'));
  expect(await getValue()).toEqual({ name: 'Zoë', zip: '02134', poBox: true, password: 'long enough' });
});

test('a field is validated on blur only if `validateOnBlur` is set', async () => {
  const { redraw } = await renderForm();
  await fireEvent(screen.getByLabelText('Name'), 'blur');
  expect(getErrors()).toEqual([]);
  await redraw({ validateOnBlur: true });
  await fireEvent(screen.getByLabelText('Name'), 'blur');
  expect(getErrors()).toEqual(['Enter the name']);
});

test('typed text stays until the caller gives a new `value`', async () => {
  const onChange = jest.fn();
  const value = { name: 'Ann', second: 'B' };
  const { type, redraw } = await renderForm({ value, onChange });
  await type('Name', 'Anna');
  expect(onChange).toHaveBeenCalledWith({ name: 'Anna', second: 'B' });
  await redraw({ value });
  expect(screen.getByLabelText('Name').props.value).toBe('Anna');
  await redraw({ value: { name: 'Eve' } });
  expect(screen.getByLabelText('Name').props.value).toBe('Eve');
});

test('keeps the values of all fields that autofill changes at the same time', async () => {
  const { getValue } = await renderForm();
  const change = (label: string, text: string) => screen.getByLabelText(label).props.onChangeText(text);
  await act(async () => {
    change('Name', 'Ann');
    change('Zip', '02134');
    change('Password', 'harbour12');
  });
  expect(await getValue()).toEqual({ name: 'Ann', zip: '02134', poBox: false, password: 'harbour12' });
});

test('a single field can be validated, and marked as invalid, through `getComponent`', async () => {
  const { form } = await renderForm({ value: { name: 'Ann' } });
  expect(typeof form.current?.getComponent('name')?.input?.focus).toBe('function');
  expect(form.current?.getComponent('poBox')?.input).toBeNull();
  expect(form.current?.getComponent('other')).toBeUndefined();
  await act(async () => form.current?.getComponent('name')?.setError(true));
  expect(getErrors()).toEqual(['Enter the name']);
  await act(async () => {
    expect(form.current?.getComponent('name')?.validate()).toEqual({ isValid: true });
  });
  expect(getErrors()).toEqual([]);
});

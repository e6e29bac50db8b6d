import { render, screen } from '@testing-library/react-native';
import { Platform } from 'react-native';
import { TextInput } from './TextInput';

test.each([
  ['off', 'none'],
  ['email', 'emailAddress'],
] as const)('autoComplete "%s" gives an iPhone the content type "%s"', async (autoComplete, type) => {
  await render(<TextInput testID="field" textContentType="emailAddress" autoComplete={autoComplete} />);
  expect(screen.getByTestId('field')).toHaveProp('textContentType', type);
});

test.each([
  ['android', 'address-line1', 'street-address'],
  ['android', 'address-line2', 'postal-address-extended'],
  ['android', 'postal-code', 'postal-code'],
  ['ios', 'address-line1', 'address-line1'],
] as const)('on %s, autoComplete "%s" becomes "%s"', async (system, autoComplete, hint) => {
  const phone = jest.replaceProperty(Platform, 'OS', system);
  await render(<TextInput testID="field" autoComplete={autoComplete} />);
  expect(screen.getByTestId('field')).toHaveProp('autoComplete', hint);
  phone.restore();
});

test.each([
  ['ios', 'number-pad', undefined],
  ['ios', 'email-address', 'next'],
  ['android', 'number-pad', 'next'],
] as const)(
  'on %s, React Native adds no bar of its own above the keyboard "%s"',
  async (system, keyboardType, returnKeyType) => {
    const phone = jest.replaceProperty(Platform, 'OS', system);
    await render(
      <TextInput testID="field" inputAccessoryViewID="form" returnKeyType="next" keyboardType={keyboardType} />,
    );
    const { props } = screen.getByTestId('field');
    expect([props.returnKeyType, props.inputAccessoryViewID]).toEqual([returnKeyType, undefined]);
    phone.restore();
  },
);

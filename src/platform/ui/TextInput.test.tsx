import { render, screen } from '@testing-library/react-native';
import { Platform } from 'react-native';
import { TextInput } from './TextInput';

test.each([
  ['off', 'none'],
  ['email', 'emailAddress'],
] as const)('an iPhone that is told "%s" fills in "%s"', async (autoComplete, type) => {
  await render(<TextInput testID="field" textContentType="emailAddress" autoComplete={autoComplete} />);
  expect(screen.getByTestId('field')).toHaveProp('textContentType', type);
});

test.each([
  ['android', 'address-line1', 'street-address'],
  ['android', 'address-line2', 'postal-address-extended'],
  ['android', 'postal-code', 'postal-code'],
  ['ios', 'address-line1', 'address-line1'],
] as const)('on %s "%s" asks for "%s"', async (system, autoComplete, hint) => {
  const phone = jest.replaceProperty(Platform, 'OS', system);
  await render(<TextInput testID="field" autoComplete={autoComplete} />);
  expect(screen.getByTestId('field')).toHaveProp('autoComplete', hint);
  phone.restore();
});

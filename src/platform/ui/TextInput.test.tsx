import { render, screen } from '@testing-library/react-native';
import { TextInput } from './TextInput';

test.each([
  ['off', 'none'],
  ['email', 'emailAddress'],
] as const)('an iPhone that is told "%s" fills in "%s"', async (autoComplete, type) => {
  await render(<TextInput testID="field" textContentType="emailAddress" autoComplete={autoComplete} />);
  expect(screen.getByTestId('field')).toHaveProp('textContentType', type);
});

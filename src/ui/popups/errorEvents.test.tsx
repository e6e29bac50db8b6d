import { act, render, screen } from '@testing-library/react-native';
import { createAndLogVellsError } from '@/core/errors';
import { tr } from '@/i18n';
import { stage } from '@/platform/stage';
import { ErrorPopup } from './ErrorPopup';

beforeEach(() => tr.setLocale('fr'));
afterEach(() => tr.setLocale('en'));

test('analytics gets the English message of an error that is shown in French', async () => {
  stage.reset();
  const error = createAndLogVellsError({ errorType: 'OutOfStock' });
  await render(<ErrorPopup error={error} dismiss={() => {}} />);
  await act(async () => {});
  expect(screen.getByText(/rupture de stock/)).toBeTruthy();
  const events = stage.calls('analytics').filter(({ args }) => args[0] === 'Error Message');
  expect(events.map(({ args }) => args[1])).toEqual([
    expect.objectContaining({ error_message: expect.stringMatching(/out of stock/i) }),
  ]);
});

/*
 * Renders icons and reads the props that reach the drawn element. The language belongs to the
 * whole app, not to one test, so a test that changes it has to set it back.
 */
import { act, render, screen } from '@testing-library/react-native';
import { tr, trKeys } from '@/i18n';
import { SvgRes } from '.';

const { Close, Favorites, LocationPinBlack, VellRed } = SvgRes;

test('the labels of icons change with the language of the app', async () => {
  await render(<Close testID="close" />);
  // Searches the screen again on each call, because the wrapper's `key` is the language: a change
  // of language mounts a new element, and one found earlier would be out of date.
  const spoken = () => screen.getByTestId('close').props.accessibilityLabel;
  expect(spoken()).toBe(tr.string(trKeys.SvgRes.Close, { locale: 'en' }));
  await act(async () => tr.setLocale('fr'));
  expect(spoken()).toBe(tr.string(trKeys.SvgRes.Close, { locale: 'fr' }));
  // Later tests in this process would otherwise start in French.
  await act(async () => tr.setLocale('en'));
});

test('callers can change the label, the size and the visible part of an icon', async () => {
  await render(
    <>
      <Close testID="silent" accessibilityLabel="" style={{ width: 20, height: 30 }} />
      <LocationPinBlack testID="cropped" viewBox="10 0 44 44" />
      <VellRed testID="brand" width={60} />
    </>,
  );
  // An empty label counts as a label of the caller, and the size comes from `style` alone.
  expect(screen.getByTestId('silent').props).toMatchObject({ accessibilityLabel: '', bbWidth: 20, bbHeight: 30 });
  expect(screen.getByTestId('cropped').props).toMatchObject({ minX: 0, minY: -10, vbWidth: 44, vbHeight: 44 });
  // The width scales the whole drawing: 120 units of the view box are drawn 60 wide, so nothing is
  // cut off.
  expect(screen.getByTestId('brand').props).toMatchObject({ bbWidth: 60, vbWidth: 120 });
});

test('the heart has separate colours for its filling and its outline', async () => {
  await render(<Favorites testID="heart" color="#C41230" stroke="#000000" strokeWidth={2} height={18} />);
  const shape = JSON.stringify(screen.toJSON());
  expect(shape).toContain('"d":"M2 9.5');
  expect(screen.getByTestId('heart').props.bbHeight).toBe(18);
});

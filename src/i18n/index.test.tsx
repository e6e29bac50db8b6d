import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { type EditionCode, type Environment, env, setEnvironment } from '@/env';
import { Text } from '@/platform/ui';
import { tr, trKeys, useTr } from '.';

const initialEnvironment = env;
afterEach(async () => {
  setEnvironment(initialEnvironment);
  await act(() => tr.setLocale('en'));
});

const createEnvironment = (regionCode: EditionCode): Environment => ({
  ...initialEnvironment,
  app: { ...initialEnvironment.app, regionCode },
});

test('no two texts have the same key', () => {
  const keys = Object.values(trKeys).flatMap((section) => Object.values(section));
  expect(new Set(keys).size).toBe(keys.length);
  // @ts-expect-error a text that does not exist
  expect(trKeys.Bag.NO_SUCH_TEXT).toBeUndefined();
});

test('only the Americas edition uses the Canadian texts', () => {
  const texts = (locale: string) => tr.string(trKeys.Error.INVALID_PROMO_CODE, { locale });
  expect(texts('en-CA')).toBe('Promo is invalid');
  expect(texts('fr-CA')).toBe('La promotion n’est pas valide');
  expect(texts('en-US')).toBe(' is not valid.  Check your entry and try again.');
  setEnvironment(createEnvironment('vke'));
  expect(texts('fr-FR')).not.toBe('La promotion n’est pas valide');
});

test('links in texts lead to the sites of this build', () => {
  const { webPages } = env.app;
  expect(tr.string(trKeys.Links.TERMS_OF_USE)).toBe(`${webPages.mainSite}/US/en_US/cms/termsofuse`);
  expect(tr.string(trKeys.DYNAMIC_LINKS.RETURN_URL, { country: 'de' })).toBe(
    `${webPages.countrySite.replace('{{country}}', 'de')}/returns.html`,
  );
  expect(tr.string(trKeys.ExchangeReturns.HAPPY_RETURNS_URL, { env: 'vell', order_number: 7, email: 'a' })).toBe(
    `http://vell.${env.app.happyReturnsDomain}/?order_number=7&email=a`,
  );
});

test.each(['sv', 'pl', 'da'])('links about returns and help open the European pages in %s', (locale) => {
  setEnvironment(createEnvironment('vke'));
  const addresses = [trKeys.Links.RETURNS_LINK, trKeys.Links.LEARN_MORE_LINK].map((key) =>
    tr.string(key, { locale, country: 'SE', language: 'sv' }),
  );
  expect(addresses).toEqual([expect.stringContaining('/sv-SE/'), expect.stringContaining('/SE/sv/')]);
});

test('sentences show the shop’s public domain, even in a local build', () =>
  expect(tr.string(trKeys.PreLogin.LOGIN_INSTRUCTIONS_GOLDLOOP_GLOBAL)).toContain('your shop.vells.example account'));

function Counter() {
  const { string } = useTr();
  const [count, setCount] = useState(0);
  return <Text onPress={() => setCount(count + 1)}>{`${string(trKeys.Common.CLOSE)} ${count}`}</Text>;
}

test('a component changes its language and keeps its state', async () => {
  await render(<Counter />);
  await fireEvent.press(screen.getByText('Close 0'));
  await act(() => tr.setLocale('fr'));
  expect(screen.getByText('Fermer 1')).toBeTruthy();
});

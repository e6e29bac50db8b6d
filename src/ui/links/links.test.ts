import { VellsClient } from '@/core/client';
import { fillRuntime } from '@/core/runtime';
import { trKeys } from '@/i18n';
import { navigation } from '@/platform/navigation';
import { getHelpFaqLanguage, getLocalizedLink, goToLink, Links, openDeeplink } from '.';

const client = VellsClient.getInstance();
const handleDeepLink = jest.fn(async () => {});
const showModal = jest.spyOn(navigation, 'showModal');

function mockLanguage(country: string, language: string, code: string) {
  jest.spyOn(client, 'getAppCountry').mockReturnValue(country);
  jest.spyOn(client, 'getUserLanguage').mockReturnValue(language);
  jest.spyOn(client, 'getLanguageCode').mockReturnValue(code);
}

beforeEach(() => {
  fillRuntime({ handleDeepLink });
  handleDeepLink.mockClear();
  showModal.mockReset().mockResolvedValue('');
});

test.each([
  ['shop/products/sale', 'vell://app/shop/products/sale'],
  ['/favorites', 'vell://app/favorites'],
  [' /search?q=jeans ', 'vell://app/search?q=jeans'],
  ['vell://app/upcomingDrops', 'vell://app/upcomingDrops'],
  ['mailto:ann@example.com', 'vell://app/mailto:ann@example.com'],
  ['', 'vell://app/'],
])('"%s" opens the route %s', async (link, route) => {
  await openDeeplink(link);
  expect(handleDeepLink).toHaveBeenCalledWith(route);
  expect(showModal).not.toHaveBeenCalled();
});

test('a web address opens in the web view, and errors do not reach the caller', async () => {
  showModal.mockRejectedValue(new Error('Another modal'));
  await openDeeplink('https://example.com/a?b=c', 'Offers');
  expect(handleDeepLink).not.toHaveBeenCalled();
  expect(JSON.stringify(showModal.mock.calls)).toContain('https://example.com/a?b=c');
  handleDeepLink.mockRejectedValueOnce(new Error('No such route'));
  await expect(openDeeplink('/nowhere?token=secret')).resolves.toBeUndefined();
});

test.each([
  ['US', 'EN', 'en_US', '/US/en_US/legal/privacy-policy', 'en-us'],
  ['DE', 'EN', 'en', '/DE/en/legal/privacy-policy', 'de'],
  ['CZ', 'CS', 'cs_CZ', '/CZ/en/legal/privacy-policy', 'en-ch'],
  ['BE', 'FR', 'fr_BE', '/BE/fr_BE/legal/privacy-policy', 'fr-be'],
])('site links and help pages fit the country %s and the language %s', (country, language, code, path, help) => {
  mockLanguage(country, language, code);
  expect(new URL(getLocalizedLink(trKeys.DYNAMIC_LINKS.PRIVACY_POLICY)).pathname).toBe(path);
  expect(getHelpFaqLanguage()).toBe(help);
});

test('`goToLink` opens the page only when the returned handler runs, in the language of that moment', () => {
  mockLanguage('ES', 'ES', 'es_ES');
  const open = goToLink(Links.SIZE_GUIDE_LINK, { useLanguageOnly: true, useLowerCaseValues: true });
  expect(showModal).not.toHaveBeenCalled();
  open();
  const [[modal]] = showModal.mock.calls as unknown as [
    [{ stack: { children: [{ component: { passProps: object } }] } }],
  ];
  expect(modal.stack.children[0].component.passProps).toMatchObject({
    url: expect.stringMatching(/\/es\/es\/cms\/sizeguide$/),
    headerTitle: 'Size Guide',
  });
});

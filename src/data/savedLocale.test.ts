import { fillRuntime } from '@/core/runtime';
import { appStorage } from '@/core/storage';
import { tr } from '@/i18n';
import { events } from '@/platform/events';
import { saveLanguageToLocalStorage } from './savedLocale';

const onResume = jest.fn(async () => undefined);
const refreshBottomTabs = jest.fn();
fillRuntime({ onResume, refreshBottomTabs, renewDeepLinking: () => {} });

test('a new language is stored, shown and reported with an event; setting it again changes nothing', async () => {
  const listener = jest.fn();
  events.on('language:changed', listener);
  await saveLanguageToLocalStorage('FR', 'CA');
  await saveLanguageToLocalStorage('FR', 'CA');
  expect([await appStorage.language.getLanguage(), tr.currentLocale()]).toEqual(['fr_CA', 'fr-CA']);
  expect(listener.mock.calls).toEqual([[{ hasChanged: true, previousLanguage: '', currentLanguage: 'fr_CA' }]]);
  expect(refreshBottomTabs).toHaveBeenCalledTimes(1);

  await saveLanguageToLocalStorage('EN', 'US', true);
  expect(tr.currentLocale()).toBe('en-US');
  expect(onResume).toHaveBeenCalledTimes(1);
});

import { render, screen } from '@testing-library/react-native';
import { Provider } from 'react-redux';
import { enterEnvironment } from '@/env/testing';
import { tr } from '@/i18n';
import { translations } from '@/i18n/tables';
import { stage } from '@/platform/stage';
import { createReduxStore } from '@/store';
import { FormNotice } from './FormNotice';

const languages = Object.entries(translations).flatMap(([edition, tables]) =>
  ['en-US', ...tables.keys()].map((language) => [edition, language] as const),
);

afterEach(() => {
  stage.reset();
  tr.setLocale('en');
  enterEnvironment('vka_local');
});

test.each(languages)('%s, %s: all links of the legal notices have a name', async (edition, language) => {
  enterEnvironment(`${edition}_local`);
  tr.setLocale(language);
  for (const isHeard of [false, true]) {
    stage.scriptAnswer('device', 'isScreenReaderOn', isHeard);
    await render(
      <Provider store={createReduxStore()}>
        <FormNotice fromLogIn />
        <FormNotice commerceEnabled />
      </Provider>,
    );
    const links = await screen.findAllByRole('link');
    expect(screen.getAllByRole('link', { name: /\p{L}/u })).toHaveLength(links.length);
  }
});

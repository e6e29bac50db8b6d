import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import { renderScreen } from '@/app/testing';
import { fillRuntime } from '@/core/runtime';
import { appStorage } from '@/core/storage';
import { enterEnvironment } from '@/env/testing';
import { automation } from '@/ui/automation';

const { CountryAndLanguageScreen, CreateAccountScreen, PickerHeader } = automation.id;

test.each([
  ['vke_local', 'US', 'AT'],
  ['vka_local', 'DE', 'US'],
])(
  '%s: if the stored country %s belongs to another edition, the shopper can choose a country of this edition',
  async (edition, foreignCountry, editionCountry) => {
    enterEnvironment(edition);
    const hardRestart = jest.fn();
    await appStorage.country.setCountry(foreignCountry);
    await renderScreen('LanguageSelectionScreen');
    fillRuntime({ hardRestart });
    await fireEvent.press(await screen.findByTestId(CreateAccountScreen.CountryInput));
    await fireEvent.press(await screen.findByTestId(PickerHeader.DoneButton));
    await fireEvent.press(await screen.findByTestId(CountryAndLanguageScreen.SaveButton));
    await waitFor(() => expect(hardRestart).toHaveBeenCalled());
    expect(await appStorage.country.getCountry()).toBe(editionCountry);
  },
);

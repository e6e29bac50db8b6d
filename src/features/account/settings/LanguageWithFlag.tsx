import { useState } from 'react';
import { VellsClient } from '@/core/client';
import { countryArray } from '@/core/countries';
import { SvgRes } from '@/design/resources';
import { useTr } from '@/i18n';
import { Text, View } from '@/platform/ui';
import { automation } from '@/ui/automation';
import { SettingsStyles } from '@/ui/controls';

function CurrentLanguage() {
  const [client] = useState(() => VellsClient.getInstance());
  const appCountry = client.getAppCountry();
  const country = countryArray.find(({ isoCode }) => isoCode === appCountry) ?? countryArray[0];
  const Flag = SvgRes[country?.icon as keyof typeof SvgRes];
  return (
    <View style={SettingsStyles.languageWithFlag}>
      <Text style={SettingsStyles.selection}>{client.getUserLanguage()}</Text>
      <View
        pointerEvents="none"
        style={SettingsStyles.imageInRow}
        testID={automation.id.AccountManagementScreen.CountryFlag}
      >
        <Flag aria-hidden width={32} height={20} />
      </View>
    </View>
  );
}

/**
 * `VellsClient` does not notify components of a new language. With a new `key` for each language, React creates the
 * component again.
 */
export const LanguageWithFlag = () => <CurrentLanguage key={useTr().currentLocale()} />;

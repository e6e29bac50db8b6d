import { countryArray } from '@/core/countries';
import { navShowPopover } from '@/core/navigation';
import { SvgRes } from '@/design/resources';
import { isMerak } from '@/env';
import { type TextKey, trKeys, useTr } from '@/i18n';
import { View } from '@/platform/ui';
import { useAppSelector } from '@/store';
import { automation } from '@/ui/automation';
import { Touchable } from '@/ui/controls';
import { HeaderStyles } from './headerStyles';

/** A flag that opens the screen for country and language. Only guests see it, and only outside India. */
export function CountryFlag({ titleScreen }: { titleScreen?: TextKey }) {
  const tr = useTr();
  const isocode = useAppSelector(({ baseStore }) => baseStore.data.country?.isocode);
  const isSignedIn = useAppSelector(({ user }) => Boolean(user.data.uid));
  if (isSignedIn || !isocode || isMerak) return null;
  const country = countryArray.find(({ isoCode }) => isoCode === isocode) ?? countryArray[0];
  const Flag = SvgRes[country?.icon as keyof typeof SvgRes];
  return (
    <Touchable
      role="link"
      aria-label={tr.string(trKeys.ImageAltText.COUNTRY_LANGUAGE)}
      hitSlop={{ top: 5, bottom: 5 }}
      testID={automation.id.CountryAndLanguageScreen.CountryFlag}
      style={HeaderStyles.flagTouch}
      onPress={() => {
        // Does nothing on the screen that this button opens.
        if (titleScreen !== trKeys.Settings.COUNTRY_LANGUAGE)
          navShowPopover({ name: 'LanguageSelectionScreen' }).catch(() => {});
      }}
    >
      <View style={HeaderStyles.flagBox}>
        <Flag aria-hidden width={32} height={20} />
      </View>
    </Touchable>
  );
}

import { trKeys, useTr } from '@/i18n';
import { type KeyDownEvent, Text, View } from '@/platform/ui';
import { automation } from '@/ui/automation';
import { SettingsStyles } from '@/ui/controls';
import { goToLink } from '@/ui/links';

const handleOptOutPress = goToLink('OPT_OUT');

// In the browser a text takes clicks only, though a link in it can have the focus.
const keys = {
  onKeyDown({ nativeEvent }: KeyDownEvent) {
    if (nativeEvent.key === 'Enter') handleOptOutPress();
  },
};

/** American law wants the way out of the sale of one's data in plain view. */
export function PrivacyNotice() {
  const tr = useTr();
  return (
    <View style={SettingsStyles.headerContainer}>
      <Text style={SettingsStyles.headerText}>
        {tr.string(trKeys.Settings.HEADER_TITLE)}
        <Text
          role="link"
          style={SettingsStyles.headerLink}
          testID={automation.id.AccountSettingsScreen.HeaderLink}
          onPress={handleOptOutPress}
          {...keys}
        >
          {tr.string(trKeys.Settings.HEADER_LINK)}
        </Text>
      </Text>
    </View>
  );
}

import { trKeys, useTr } from '@/i18n';
import { type KeyDownEvent, Text, View } from '@/platform/ui';
import { automation } from '@/ui/automation';
import { SettingsStyles } from '@/ui/controls';

/** A notice about personal data, shown above all settings. */
export function PrivacyNotice({ onPress }: { onPress: () => void }) {
  const tr = useTr();
  // In the browser, `Text` reacts only to clicks. But a link in it can have the keyboard focus, so this handles the
  // Enter key.
  const keys = {
    onKeyDown({ nativeEvent }: KeyDownEvent) {
      if (nativeEvent.key === 'Enter') onPress();
    },
  };
  return (
    <View style={SettingsStyles.headerContainer}>
      <Text style={SettingsStyles.headerText}>
        {tr.string(trKeys.Settings.HEADER_TITLE)}
        <Text
          role="link"
          style={SettingsStyles.headerLink}
          testID={automation.id.AccountSettingsScreen.HeaderLink}
          onPress={onPress}
          {...keys}
        >
          {tr.string(trKeys.Settings.HEADER_LINK)}
        </Text>
      </Text>
    </View>
  );
}

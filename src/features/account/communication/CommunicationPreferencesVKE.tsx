import { useState } from 'react';
import { isGoldLoopGlobal } from '@/core/featureFlags';
import { palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { ActivityIndicator, ScrollView, StyleSheet, Text, View } from '@/platform/ui';
import { chainActionCreators, useAppDispatch, useAppSelector } from '@/store';
import { automation } from '@/ui/automation';
import { Checkbox, CheckboxPreset, FailureNotice, Touchable } from '@/ui/controls';
import { showErrorPopup } from '@/ui/popups';
import { getEuropeanMemberFields } from '../europeanMemberFields';
import { showNotificationSettings } from '../settings/permissions';
import { Section, titleStyle } from './Section';
import { useEmailSubscription } from './useEmailSubscription';

const testIds = automation.id.CommunicationPreferenceScreen;
const texts = trKeys.CommunicationPreferences;

type Permission = 'EmailIsOptIn' | 'SMSIsOptin';

/** Reads and changes whether Europe's loyalty programme may send the member e-mails, or text messages. */
function useContactPermission(name: Permission) {
  const dispatch = useAppDispatch();
  const isOn = useAppSelector(({ user }) => user.data.loyaltyProfile?.[name] ?? false);
  const [isChanging, setIsChanging] = useState(false);

  async function change() {
    if (isChanging) return;
    setIsChanging(true);
    await chainActionCreators()
      .user.saveUser(dispatch, { ...getEuropeanMemberFields(), [name]: !isOn })
      .catch(showErrorPopup);
    setIsChanging(false);
  }

  return { isOn, isChanging, change };
}

type PermissionCheckboxProps = {
  title: string;
  label: string;
  disabled: boolean;
  choice: ReturnType<typeof useContactPermission>;
  automationId: string;
};

/**
 * A checkbox that shows the saved value. While a change is being saved, a spinner covers the checkbox and blocks
 * presses.
 */
const PermissionCheckbox = ({ title, label, disabled, choice, automationId }: PermissionCheckboxProps) => (
  <Section title={title}>
    <Checkbox
      inline
      preset={CheckboxPreset.square}
      isSelected={choice.isOn}
      disabled={disabled}
      label={label}
      automationId={automationId}
      onDebouncedSelect={choice.change}
    />
    {choice.isChanging && (
      <View style={styles.cover}>
        <ActivityIndicator color={palette.black} />
      </View>
    )}
  </Section>
);

export function CommunicationPreferences() {
  const tr = useTr();
  const isGlobal = useAppSelector(isGoldLoopGlobal);
  const isGuest = useAppSelector(({ user }) => !user.data.uid);
  const hasPhone = useAppSelector(({ user }) => Boolean(user.data.phoneNumber));
  const emails = useEmailSubscription();
  const programmeEmails = useContactPermission('EmailIsOptIn');
  const messages = useContactPermission('SMSIsOptin');
  return (
    <ScrollView contentContainerStyle={styles.page}>
      {isGlobal && emails.failure ? (
        <Section title={tr.string(texts.EMAIL_COMMUNICATION)}>
          <FailureNotice error={emails.failure} onRetry={emails.load} />
        </Section>
      ) : (
        <PermissionCheckbox
          title={tr.string(texts.EMAIL_COMMUNICATION)}
          label={tr.string(texts.EMAIL_COMMUNICATION_DESCRIPTION)}
          disabled={isGuest}
          choice={isGlobal ? emails : programmeEmails}
          automationId={testIds.EmailCommunicationCheckBox}
        />
      )}
      <PermissionCheckbox
        title={tr.string(texts.SMS_COMMUNICATION)}
        label={tr.string(texts.SMS_COMMUNICATION_DESCRIPTION, { loyaltyProgram: isGlobal ? 'Gold Loop™' : 'Allday' })}
        disabled={isGuest || !hasPhone}
        choice={messages}
        automationId={testIds.SMSCommunicationCheckBox}
      />
      <View style={styles.push}>
        <Text style={titleStyle}>{tr.string(texts.PUSH_NOTIFICATIONS)}</Text>
        <Touchable
          role="link"
          hitSlop={14}
          aria-label={`${tr.string(texts.PUSH_NOTIFICATIONS)}, ${tr.string(texts.SETTINGS)}`}
          testID={testIds.PushNotificationsSettingsLink}
          onPress={showNotificationSettings}
        >
          <Text style={styles.link}>{tr.string(texts.SETTINGS)}</Text>
        </Touchable>
      </View>
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  page: { padding: 24, gap: 32 },
  cover: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(255, 255, 255, 0.85)',
  },
  push: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', gap: 8 },
  link: { ...typography.meta, textDecorationLine: 'underline' },
});

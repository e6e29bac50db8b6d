import isEqual from 'lodash/isEqual';
import { useState } from 'react';
import { ignore } from '@/core/ignore';
import { type NavTransitionType, navDismissOrPop } from '@/core/navigation';
import { trKeys, useTr } from '@/i18n';
import { ScrollView, StyleSheet } from '@/platform/ui';
import { chainActionCreators, dataUpdateStatus, getState, useAppDispatch, useAppSelector } from '@/store';
import { automation } from '@/ui/automation';
import { Checkbox, CheckboxPreset, CTAButton, CTAButtonPreset } from '@/ui/controls';
import { ToastNotification } from '@/ui/toast';
import { Section } from './Section';

const testIds = automation.id.CommunicationPreferenceScreen;
const { CommunicationPreferences: texts, Common } = trKeys;

type Props = { componentId: string; navTransitionType?: NavTransitionType };

export function CommunicationPreferencesMerak(screen: Props) {
  const tr = useTr();
  const dispatch = useAppDispatch();
  const isSaving = useAppSelector((state) => dataUpdateStatus(state, 'user').hasPendingRequest) ?? false;
  const [saved] = useState(() => {
    const { c_addToEmailList = false, c_addToSmsList = false } = getState().user.data;
    return { c_addToEmailList, c_addToSmsList };
  });
  const [choices, setChoices] = useState(saved);

  const toggle = (name: keyof typeof choices) => () => setChoices({ ...choices, [name]: !choices[name] });

  async function save() {
    await chainActionCreators().user.saveUser(dispatch, choices);
    ToastNotification(tr.string(texts.CHANGES_SAVED));
    await navDismissOrPop(screen);
  }

  return (
    <ScrollView contentContainerStyle={styles.page}>
      <Section title={tr.string(texts.EMAIL_COMMUNICATION)}>
        <Checkbox
          inline
          preset={CheckboxPreset.square}
          isSelected={choices.c_addToEmailList}
          label={tr.string(texts.EMAIL_COMMUNICATION_DESCRIPTION)}
          automationId={testIds.EmailCommunicationCheckBox}
          onDebouncedSelect={toggle('c_addToEmailList')}
        />
      </Section>
      <Section title={tr.string(texts.SMS_COMMUNICATION)}>
        <Checkbox
          inline
          preset={CheckboxPreset.square}
          isSelected={choices.c_addToSmsList}
          label={tr.string(texts.SMS_COMMUNICATION_DESCRIPTION)}
          automationId={testIds.SMSCommunicationCheckBox}
          onDebouncedSelect={toggle('c_addToSmsList')}
        />
      </Section>
      <CTAButton
        preset={CTAButtonPreset.primary}
        title={tr.string(Common.SAVE)}
        disabled={isEqual(choices, saved)}
        loading={isSaving}
        onDebouncedPress={() => save().catch(ignore)}
      />
    </ScrollView>
  );
}

const styles = StyleSheet.create({ page: { padding: 24, gap: 32 } });

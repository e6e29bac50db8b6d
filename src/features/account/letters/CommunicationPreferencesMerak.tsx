import isEmpty from 'lodash/isEmpty';
import pickBy from 'lodash/pickBy';
import { useState } from 'react';
import { ignore } from '@/core/ignore';
import { type NavTransitionType, navDismissOrPop } from '@/core/navigation';
import { trKeys, useTr } from '@/i18n';
import { ScrollView, StyleSheet } from '@/platform/ui';
import { chainActionCreators, dataUpdateStatus, useAppDispatch, useAppSelector } from '@/store';
import { automation } from '@/ui/automation';
import { Checkbox, CheckboxPreset, CTAButton, CTAButtonPreset } from '@/ui/controls';
import { ToastNotification } from '@/ui/toast';
import { Section } from './Section';

const ids = automation.id.CommunicationPreferenceScreen;
const { CommunicationPreferences: texts, Common } = trKeys;

type Props = { componentId: string; navTransitionType?: NavTransitionType };

/** Whatever has changed is saved together. The rest may have been changed on another phone, or not have been read yet. */
export function CommunicationPreferencesMerak(screen: Props) {
  const tr = useTr();
  const dispatch = useAppDispatch();
  const isSaving = useAppSelector((state) => dataUpdateStatus(state, 'user').hasPendingRequest) ?? false;
  const { c_addToEmailList = false, c_addToSmsList = false } = useAppSelector(({ user }) => user.data);
  const saved = { c_addToEmailList, c_addToSmsList };
  const [touched, setTouched] = useState<Partial<typeof saved>>({});
  const chosen = { ...saved, ...touched };
  const changes = pickBy(touched, (value, name) => value !== saved[name as keyof typeof saved]);

  const turn = (name: keyof typeof chosen) => () => setTouched({ ...touched, [name]: !chosen[name] });

  async function save() {
    await chainActionCreators().user.saveUser(dispatch, changes);
    ToastNotification(tr.string(texts.CHANGES_SAVED));
    await navDismissOrPop(screen);
  }

  return (
    <ScrollView contentContainerStyle={styles.page}>
      <Section title={tr.string(texts.EMAIL_COMMUNICATION)}>
        <Checkbox
          inline
          preset={CheckboxPreset.square}
          isSelected={chosen.c_addToEmailList}
          label={tr.string(texts.EMAIL_COMMUNICATION_DESCRIPTION)}
          automationId={ids.EmailCommunicationCheckBox}
          onDebouncedSelect={turn('c_addToEmailList')}
        />
      </Section>
      <Section title={tr.string(texts.SMS_COMMUNICATION)}>
        <Checkbox
          inline
          preset={CheckboxPreset.square}
          isSelected={chosen.c_addToSmsList}
          label={tr.string(texts.SMS_COMMUNICATION_DESCRIPTION)}
          automationId={ids.SMSCommunicationCheckBox}
          onDebouncedSelect={turn('c_addToSmsList')}
        />
      </Section>
      <CTAButton
        preset={CTAButtonPreset.primary}
        title={tr.string(Common.SAVE)}
        disabled={isEmpty(changes)}
        loading={isSaving}
        onDebouncedPress={() => save().catch(ignore)}
      />
    </ScrollView>
  );
}

const styles = StyleSheet.create({ page: { padding: 24, gap: 32 } });

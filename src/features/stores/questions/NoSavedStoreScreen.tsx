import { useEffect } from 'react';
import { sendEvent as track } from '@/core/analytics/send';
import { delayNavigation, navDismissAll, navShowModal } from '@/core/navigation';
import { typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, Text } from '@/platform/ui';
import type { FoundStore } from '@/records/store';
import { automation } from '@/ui/automation';
import { CTAButton, CTAButtonPreset } from '@/ui/controls';
import { ScreenTheme, withScreenStyle } from '@/ui/screen';
import { QuestionPage } from './QuestionPage';

const testIds = automation.id.NoSavedStore;

type Props = { componentId: string; onSelectStore?: (store: FoundStore) => unknown };

/** Explains to members without a preferred store what a preferred store is for. */
function NoSavedStore({ onSelectStore }: Props) {
  const tr = useTr();
  useEffect(() => track('Preferred Store', { store: 'no store', type: 'no store' }), []);

  const add = async () => {
    await navDismissAll().catch(() => {});
    await delayNavigation();
    await navShowModal({ name: 'SelectStoreScreen', passProps: { onSelectStore } }).catch(() => {});
  };
  return (
    <QuestionPage
      buttons={
        <CTAButton
          preset={CTAButtonPreset.primary}
          title={tr.string(trKeys.SelectStore.ADD_A_STORE)}
          automationId={testIds.AddStoreButton}
          onDebouncedPress={add}
        />
      }
    >
      <Text style={styles.text} testID={testIds.InfoText}>
        {tr.string(trKeys.NoSavedStore.NO_SAVED_STORE_TITLE)}
      </Text>
    </QuestionPage>
  );
}

export const NoSavedStoreScreen = withScreenStyle(NoSavedStore, {
  theme: ScreenTheme.light,
  headerTitleScreen: trKeys.StoreDetails.MY_PREFERRED_STORE,
});

const styles = StyleSheet.create({ text: { ...typography.paragraph, fontSize: 20, lineHeight: 28 } });

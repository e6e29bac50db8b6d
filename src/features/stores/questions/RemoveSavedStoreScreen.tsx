import { formatStoreAddress } from '@/commerce/stores/labels';
import { toStoreFinderData } from '@/commerce/stores/records';
import { ignore } from '@/core/ignore';
import { type NavTransitionType, navDismissOrPop } from '@/core/navigation';
import { palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, Text } from '@/platform/ui';
import type { Store } from '@/records/store';
import { ApiRequestStatus, useAppSelector } from '@/store';
import { automation } from '@/ui/automation';
import { CTAButton, CTAButtonPreset } from '@/ui/controls';
import { ScreenTheme, withScreenStyle } from '@/ui/screen';
import { QuestionPage } from './QuestionPage';

const testIds = automation.id.RemovePreferredStore;
const texts = trKeys.RemoveStore;

type Props = {
  componentId: string;
  navTransitionType?: NavTransitionType;
  preferredStore?: Partial<Store>;
  onRemoveStore?: () => Promise<unknown>;
};

function RemoveStore({ preferredStore, onRemoveStore, ...screen }: Props) {
  const tr = useTr();
  const isRemoving = useAppSelector(
    ({ shopTheStore }) => shopTheStore?.requests.deletePreferredStore.status === ApiRequestStatus.Pending,
  );
  const close = () => navDismissOrPop(screen).catch(ignore);
  return (
    <QuestionPage
      buttons={
        <>
          <CTAButton
            preset={CTAButtonPreset.primary}
            title={tr.string(texts.REMOVE)}
            automationId={testIds.RemoveButton}
            loading={isRemoving}
            onDebouncedPress={() => onRemoveStore?.().then(close, ignore)}
          />
          <CTAButton
            preset={CTAButtonPreset.outlineDark}
            title={tr.string(texts.CANCEL)}
            automationId={testIds.CancelButton}
            titleStyle={styles.cancel}
            onDebouncedPress={close}
          />
        </>
      }
    >
      <Text style={styles.text} testID={testIds.HeaderText}>
        {tr.string(texts.REMOVE_STORE_MESSAGE)}
      </Text>
      <Text style={[styles.text, styles.name]} testID={testIds.StoreName}>
        {preferredStore?.displayName}
      </Text>
      <Text style={[typography.paragraph, styles.address]} testID={testIds.StoreAddress}>
        {formatStoreAddress(toStoreFinderData(preferredStore) ?? {})}
      </Text>
    </QuestionPage>
  );
}

export const RemoveSavedStoreScreen = withScreenStyle(RemoveStore, {
  theme: ScreenTheme.light,
  headerTitleScreen: texts.REMOVE_STORE_TITLE,
});

const styles = StyleSheet.create({
  text: { ...typography.paragraph, fontSize: 20, lineHeight: 28 },
  name: { marginTop: 16 },
  address: { color: palette.grey },
  cancel: { color: palette.black, textDecorationLine: 'underline' },
});

import { useEffect, useEffectEvent, useState } from 'react';
import { findSavedSizeForThisCategory, getEmptySizeDescription, getSizeDescription } from '@/commerce/sizes';
import { sendEvent } from '@/core/analytics/send';
import { ignore } from '@/core/ignore';
import { type NavTransitionType, navDismissOrPop } from '@/core/navigation';
import type { MySize, SizeOptions } from '@/data/mySize';
import { palette, typography } from '@/design/theme';
import { ProductSizeGuideContainer } from '@/features/product-page';
import { trKeys, useTr } from '@/i18n';
import { ScrollView, StyleSheet, Text, View } from '@/platform/ui';
import type { ProductType } from '@/records/product';
import type { SavedSize } from '@/records/user';
import { chainActionCreators, requestResult, useAppDispatch, useAppSelector } from '@/store';
import { automation } from '@/ui/automation';
import { CTAButton, CTAButtonPreset, Loadable } from '@/ui/controls';
import { PickerItem } from '@/ui/picker';
import { showErrorPopup } from '@/ui/popups';
import { ScreenTheme, ScreenWrapper, withScreenStyle } from '@/ui/screen';
import { type ChosenSize, canSaveSize, getSizeKey, getUsableSizeOptions, toChosenSize } from './mySize';

const testIds = automation.id.EditMySizeScreen;
const texts = trKeys.MySize;

type Props = {
  componentId: string;
  navTransitionType?: NavTransitionType;
  productType: ProductType;
  sizeGuideId?: string;
  /** Saves the size, and resolves to the saved size. */
  saveSize: (size: MySize, isUpdate: boolean, withToast: boolean) => Promise<SavedSize | undefined>;
};

function EditMySize(props: Props) {
  const { code } = props.productType;
  const dispatch = useAppDispatch();
  const options = getUsableSizeOptions(useAppSelector(({ mySize }) => mySize?.data.sizes?.[code]));
  const request = useAppSelector((state) => requestResult(state, 'mySize', 'fetchSizes'));
  const load = () => void chainActionCreators().mySize.fetchSizes(dispatch, code).catch(ignore);
  const loadIfMissing = useEffectEvent(() => {
    if (!options) load();
  });
  useEffect(() => loadIfMissing(), []);
  return (
    <ScreenWrapper>
      {options ? (
        <SizeChoice {...props} options={options} />
      ) : (
        <Loadable request={request} onRetry={load}>
          {null}
        </Loadable>
      )}
    </ScreenWrapper>
  );
}

function SizeChoice({ productType, sizeGuideId, saveSize, options, ...screen }: Props & { options: SizeOptions[] }) {
  const tr = useTr();
  const dispatch = useAppDispatch();
  const { code, productSizeType } = productType;
  const saved = useAppSelector(({ user }) => findSavedSizeForThisCategory(user.data.savedSizes, code));
  /** The size that the member has selected on this screen. Undefined until then. */
  const [newSize, setNewSize] = useState<ChosenSize>();
  const [busy, setBusy] = useState<'saving' | 'deleting'>();
  const selectedSize = newSize ?? toChosenSize(saved);
  const isNew = canSaveSize(options, selectedSize, saved);

  async function run(activity: typeof busy, change: () => Promise<unknown>) {
    if (busy) return;
    setBusy(activity);
    try {
      await change();
      // Keeps a size that was selected during the request, because it is not saved yet.
      setNewSize((current) => (current === newSize ? undefined : current));
    } catch (error) {
      await showErrorPopup(error);
    }
    setBusy(undefined);
  }

  const save = () => run('saving', () => saveSize({ code, ...selectedSize }, saved !== undefined, false));
  const remove = () =>
    run('deleting', async () => {
      sendEvent('MySize Deleted');
      await chainActionCreators().mySize.deleteSize(dispatch, { code });
    });
  const close = () => void navDismissOrPop(screen).catch(ignore);

  const size = saved ? getSizeDescription(saved, '/') : getEmptySizeDescription(productSizeType);
  const title = isNew ? (saved ? texts.UPDATE : texts.SAVE_MY_SIZE_CTA) : texts.DONE;
  return (
    <>
      <ScrollView style={styles.scroll} contentContainerStyle={styles.page}>
        {options.map((group, position) => {
          const part = getSizeKey(options, position);
          const heading = options.length === 1 ? tr.string(texts.SIZE_LABEL) : group.name;
          return (
            <View key={group.code} role="radiogroup" aria-label={heading}>
              <Text style={styles.heading} testID={testIds.LabelHeader}>
                {heading}
              </Text>
              <View style={styles.values}>
                {group.values.map((value) => (
                  <PickerItem
                    key={value}
                    label={value}
                    itemWidth={43}
                    active={selectedSize[part] === value}
                    onPress={() => setNewSize({ ...selectedSize, [part]: value })}
                  />
                ))}
              </View>
            </View>
          );
        })}
        <Text style={styles.banner} testID={testIds.MySizeWithValue}>
          {tr.string(texts.MY_SIZE_WITH_VALUE, { size })}
        </Text>
        <ProductSizeGuideContainer useSizeGuideAccordion sizeGuideId={sizeGuideId} productType={productType} />
      </ScrollView>
      <View style={styles.buttons}>
        <CTAButton
          preset={isNew ? CTAButtonPreset.primary : CTAButtonPreset.secondary}
          title={tr.string(title).toUpperCase()}
          loading={busy === 'saving'}
          disabled={busy === 'deleting'}
          automationId={testIds.DoneCTA}
          onDebouncedPress={isNew ? save : close}
        />
        {(saved || isNew) && (
          <CTAButton
            preset={CTAButtonPreset.secondaryNoBorder}
            title={tr.string(isNew ? texts.CANCEL : texts.DELETE)}
            loading={busy === 'deleting'}
            disabled={busy === 'saving'}
            automationId={testIds.DeleteCTA}
            onDebouncedPress={isNew ? () => setNewSize(undefined) : remove}
          />
        )}
      </View>
    </>
  );
}

/** Lets a member choose, change or delete the saved size for one kind of clothing. */
export const EditMySizeScreen = withScreenStyle(EditMySize, {
  theme: ScreenTheme.light,
  headerTitleScreen: texts.EDIT_MY_SIZE_TITLE,
});

const styles = StyleSheet.create({
  scroll: { flex: 1 },
  page: { paddingHorizontal: 24, paddingTop: 24, paddingBottom: 24, gap: 24 },
  heading: { ...typography.header4, textTransform: 'uppercase', marginBottom: 12 },
  values: { flexDirection: 'row', flexWrap: 'wrap', rowGap: 12 },
  banner: { ...typography.meta, padding: 16, color: palette.denim, backgroundColor: '#F1F8FF' },
  buttons: { padding: 24, gap: 8, borderTopWidth: 2, borderTopColor: palette.rulerGrey },
});

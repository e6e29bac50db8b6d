import { useEffect, useState } from 'react';
import { findSavedSizeForThisCategory, getSizeDescription, hasSavedSizeForThisCategory } from '@/commerce/sizes';
import { sendEvent } from '@/core/analytics/send';
import { ignore } from '@/core/ignore';
import { navShowModal } from '@/core/navigation';
import type { MySize } from '@/data/mySize';
import { SvgRes } from '@/design/resources';
import { palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { ScrollView, StyleSheet, Text, View } from '@/platform/ui';
import type { ProductType } from '@/records/product';
import { chainActionCreators, getState, useAppDispatch, useAppSelector } from '@/store';
import { automation, format } from '@/ui/automation';
import { Icon, Touchable } from '@/ui/controls';
import { ScreenTheme, ScreenWrapper, type StyledScreenProps, withScreenStyle } from '@/ui/screen';

const testIds = automation.id.MySizeScreen;
const { ImageAltText, MySize: texts } = trKeys;

function MySizeSettings({ productTypes = [] }: StyledScreenProps & { productTypes?: ProductType[] }) {
  const dispatch = useAppDispatch();
  useEffect(() => {
    if (!getState().cms.data.sizeGuideDetail) chainActionCreators().cms.fetchSizeGuide(dispatch).catch(ignore);
  }, [dispatch]);

  async function saveSize(size: MySize, isUpdate = false) {
    sendEvent(isUpdate ? 'MySize Updated' : 'MySize Saved');
    return findSavedSizeForThisCategory(await chainActionCreators().mySize.saveSize(dispatch, size), size.code);
  }

  const edit = (productType: ProductType) =>
    void navShowModal({ name: 'EditMySizeScreen', passProps: { productType, saveSize } }).catch(ignore);

  return (
    <ScreenWrapper>
      <ScrollView contentContainerStyle={styles.page}>
        {productTypes.map((type) => (
          <ProductTypeSection key={type.code} type={type} onEdit={() => edit(type)} />
        ))}
      </ScrollView>
    </ScreenWrapper>
  );
}

function ProductTypeSection({ type, onEdit }: { type: ProductType; onEdit: () => void }) {
  const tr = useTr();
  const saved = useAppSelector(({ user }) => findSavedSizeForThisCategory(user.data.savedSizes, type.code));
  const [isOpen, setIsOpen] = useState(() => hasSavedSizeForThisCategory(getState().user.data.savedSizes, type.code));
  const name = type.name ?? '';
  const size = saved && (saved.size || getSizeDescription(saved, ','));
  const action = tr.string(saved ? texts.EDIT_MY_SIZE_CTA : texts.ADD);
  return (
    <View style={styles.section}>
      <Touchable
        role="button"
        aria-expanded={isOpen}
        aria-label={name}
        testID={format(testIds.ProductTypeName, { index: name })}
        style={styles.header}
        onPress={() => setIsOpen(!isOpen)}
      >
        <Text style={styles.name}>{name}</Text>
        {!saved && !isOpen && (
          <Text style={styles.hint} testID={testIds.AddSizeText}>
            {tr.string(texts.ADD_SIZE)}
          </Text>
        )}
        <Icon
          SvgIcon={isOpen ? SvgRes.Dash : SvgRes.Add}
          accessible={isOpen}
          accessibilityLabel={isOpen ? tr.string(ImageAltText.MINUS) : undefined}
          automationId={testIds.AddSizeIcon}
        />
      </Touchable>
      {isOpen && (
        <View style={styles.content}>
          <Text style={[typography.paragraph, !saved && styles.none]} testID={testIds.SavedSize}>
            {size ?? tr.string(texts.NO_SIZE_SAVED)}
          </Text>
          <Touchable
            role="link"
            hitSlop={12}
            aria-label={`${action} ${name}`}
            testID={testIds.EditOrAddButton}
            onPress={onEdit}
          >
            <Text style={styles.link}>{action}</Text>
          </Touchable>
        </View>
      )}
    </View>
  );
}

/** Lists the member's saved sizes by kind of clothing. Product pages select these sizes in advance. */
export const MySizeSettingsScreen = withScreenStyle(MySizeSettings, {
  theme: ScreenTheme.light,
  headerTitleScreen: texts.MY_SIZE,
});

const row = { flexDirection: 'row', alignItems: 'center', paddingHorizontal: 24 } as const;

const styles = StyleSheet.create({
  page: { borderTopWidth: 1, borderTopColor: palette.rulerGrey, paddingBottom: 24 },
  section: { borderBottomWidth: 1, borderBottomColor: palette.rulerGrey },
  header: { ...row, gap: 8, minHeight: 64, paddingVertical: 8, paddingRight: 12 },
  name: { ...typography.header4, flexGrow: 1, flexShrink: 1, textTransform: 'uppercase' },
  hint: { ...typography.meta, flexShrink: 1, textAlign: 'right', color: palette.grey },
  content: { ...row, justifyContent: 'space-between', minHeight: 64, backgroundColor: palette.lightGrey },
  none: { color: palette.grey },
  link: { ...typography.meta, textDecorationLine: 'underline' },
});

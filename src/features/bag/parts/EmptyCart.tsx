import { trackCategoryL1 } from '@/core/analytics/navigation';
import { navDismissAll } from '@/core/navigation';
import { runtime } from '@/core/runtime';
import { typography } from '@/design/theme';
import { type TextKey, trKeys, useTr } from '@/i18n';
import { StyleSheet, Text, View } from '@/platform/ui';
import type { NavigationLink } from '@/records/content';
import { actionCreators, useAppDispatch, useAppSelector } from '@/store';
import { automation, format } from '@/ui/automation';
import { CTAButton, CTAButtonPreset } from '@/ui/controls';

const { Bag: texts, Search } = trKeys;
const testIds = automation.id.Cart;

/** Each button opens the first of these categories that the shop has. If it has none of them, there is no button. */
const departments: { categories: string[]; title: TextKey }[] = [
  { categories: ['Women', 'vell_clothing_women'], title: Search.SHOP_WOMEN },
  { categories: ['Men', 'vell_clothing_men'], title: Search.SHOP_MEN },
  { categories: ['vell_clothing_kids'], title: Search.SHOP_KIDS },
];

export const findDepartmentLinks = (links: NavigationLink[]) =>
  departments.flatMap(({ categories, title }) => {
    const matchingLinks = categories.flatMap((id) => links.find((link) => link.related_category_id === id) ?? []);
    return matchingLinks[0] ? [{ link: matchingLinks[0], title }] : [];
  });

/** An empty bag, with buttons that close all modals and open the shop. */
export function EmptyCart() {
  const tr = useTr();
  const dispatch = useAppDispatch();
  const links = useAppSelector(({ cms }) => cms.data.navigationDetail?.entries[0]?.links);

  async function open(link: NavigationLink) {
    actionCreators.cms.selectMainCategory(dispatch, link);
    await navDismissAll().catch(() => {});
    runtime.setActiveTab('COMMERCE', 'HomeScreen');
    actionCreators.cms.setL1Override(dispatch, { name: link.link_text ?? '', timeStamp: String(Date.now()) });
    trackCategoryL1(link.uid);
  }

  return (
    <View style={styles.page}>
      <Text style={typography.info} testID={testIds.ZeroItems}>
        {tr.string(texts.ZERO_ITEMS)}
      </Text>
      <Text role="heading" style={styles.title} testID={testIds.YourBagIsEmpty}>
        {tr.string(texts.YOUR_BAG_IS_EMPTY)}
      </Text>
      {findDepartmentLinks(links ?? []).map(({ link, title }) => (
        <CTAButton
          key={link.related_category_id}
          preset={CTAButtonPreset.primary}
          title={tr.string(title)}
          automationId={format(testIds.ProductImage, { index: link.related_category_id ?? '' })}
          style={styles.button}
          onDebouncedPress={() => open(link)}
        />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  page: { alignItems: 'center', paddingHorizontal: 24, paddingVertical: 48 },
  title: { ...typography.paragraphBold, letterSpacing: 1.5, marginTop: 24, marginBottom: 14, textAlign: 'center' },
  button: { alignSelf: 'stretch', minHeight: 58, marginVertical: 14 },
});

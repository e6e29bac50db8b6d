import { trackCategoryL2, trackCategoryL3 } from '@/core/analytics/navigation';
import { SvgRes } from '@/design/resources';
import { palette, typography } from '@/design/theme';
import { Accordion } from '@/framework/Accordion';
import { StyleSheet, Text, View } from '@/platform/ui';
import type { NavigationLink } from '@/records/content';
import { automation, format } from '@/ui/automation';
import { Touchable } from '@/ui/controls';
import { CategoryTypeCMS, followLink, getLinkKey, getTargetLabel } from './navigationLinks';

type Props = { componentId: string; displayName?: string; links?: NavigationLink[] };

const getLinkId = ({ uid, category_link, product_link }: NavigationLink) =>
  category_link?.category_id ?? product_link?.product_id ?? uid;

/** The links of a department. A link that has links of its own expands in place. */
export function CategoryMenu({ componentId, displayName = '', links }: Props) {
  function handleDeepLink(link: NavigationLink) {
    trackCategoryL2(displayName, getTargetLabel(link));
    trackCategoryL3(getLinkId(link));
    followLink(componentId, link);
  }

  return links?.map((link, index) => {
    const title = getTargetLabel(link);
    const values = link.child_links ?? [];
    if (!values.length && link._content_type_uid !== CategoryTypeCMS.EXPANDABLE)
      return (
        <Touchable
          key={getLinkKey(link, index)}
          role="menuitem"
          aria-label={title}
          style={[styles.border, styles.row]}
          onPress={() => handleDeepLink(link)}
        >
          <Text style={styles.title}>{title}</Text>
          <SvgRes.Arrow aria-hidden style={styles.arrow} />
        </Touchable>
      );
    return (
      <Accordion
        key={getLinkKey(link, index)}
        title={<Text style={styles.title}>{title}</Text>}
        accessibilityLabel={title}
        padding={30}
        style={styles.border}
        titleTouchStyle={styles.touch}
        contentStyle={styles.content}
        plusMinusStyle={styles.sign}
        analyticsFunctionOnToggle={() => handleDeepLink(link)}
      >
        <View role="menu">
          {values.map((value, at) => (
            <SubmenuRow
              key={getLinkKey(value, at)}
              title={getTargetLabel(value)}
              onPress={() => handleDeepLink(value)}
            />
          ))}
        </View>
      </Accordion>
    );
  });
}

const SubmenuRow = ({ title, onPress }: { title: string; onPress: () => void }) => (
  <Touchable
    role="menuitem"
    aria-label={title}
    testID={format(automation.id.Search.MenuCategory, { index: title })}
    style={styles.value}
    onPress={onPress}
  >
    <Text style={styles.valueText}>{title}</Text>
  </Touchable>
);

const styles = StyleSheet.create({
  border: { borderTopWidth: 1, borderBottomWidth: 0, borderColor: palette.lightGrey },
  row: {
    minHeight: 72,
    padding: 15,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
  },
  title: { ...typography.metaBold, flexShrink: 1, textTransform: 'uppercase' },
  arrow: { marginRight: -15 },
  touch: { minHeight: 69 },
  sign: { fontSize: 14 },
  content: { top: 10 },
  value: { marginVertical: 5, marginHorizontal: 10 },
  valueText: { ...typography.paragraph, width: '90%' },
});

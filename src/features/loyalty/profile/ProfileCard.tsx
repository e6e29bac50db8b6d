import type { ReactNode } from 'react';
import { palette, typography } from '@/design/theme';
import { StyleSheet, Text, View } from '@/platform/ui';
import { automation } from '@/ui/automation';
import { Touchable } from '@/ui/controls';

const testIds = automation.id.ProfileScreen;

type Props = { title: string; link: string; linkOnPress: () => unknown; children?: ReactNode };

/** A card on the profile, with a link to the details. */
export const ProfileCard = ({ title, link, linkOnPress, children }: Props) => (
  <View style={styles.card} testID={testIds.ProfilecCardContainer}>
    <View style={styles.header}>
      <Text role="heading" aria-level={2} style={styles.title} testID={testIds.CoinBalanceTitle}>
        {title}
      </Text>
      <Touchable
        role="link"
        hitSlop={14}
        aria-label={`${link}, ${title}`}
        testID={testIds.DetailsLink}
        onPress={linkOnPress}
      >
        <Text style={styles.link}>{link}</Text>
      </Touchable>
    </View>
    {children}
  </View>
);

const styles = StyleSheet.create({
  card: {
    minHeight: 150,
    marginHorizontal: 10,
    padding: 16,
    gap: 16,
    borderRadius: 10,
    borderBottomWidth: 1,
    borderBottomColor: palette.rulerGrey,
    backgroundColor: palette.white,
    boxShadow: '0px 1px 4px rgba(0, 0, 0, 0.1)',
  },
  header: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    columnGap: 12,
  },
  title: { ...typography.header4, flexShrink: 1, textTransform: 'uppercase' },
  link: { ...typography.info, textDecorationLine: 'underline' },
});

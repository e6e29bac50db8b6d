import { createAndLogVellsError } from '@/core/errors';
import { typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { links } from '@/platform/links';
import { ScrollView, StyleSheet, Text, useSafeAreaInsets, View } from '@/platform/ui';
import type { Sweepstakes } from '@/records/content';
import {
  HeaderElementPresetCombo,
  ScreenTheme,
  ScreenWrapper,
  type StyledScreenProps,
  withScreenStyle,
} from '@/ui/screen';

async function openLink(address = '') {
  try {
    if (await links.canOpen(address)) links.open(address).catch(() => {});
  } catch (error) {
    createAndLogVellsError({ error, devNote: 'URI not supported' });
  }
}

function ContestRules({ contestRule }: StyledScreenProps & { contestRule?: Partial<Sweepstakes> }) {
  const tr = useTr();
  const { bottom } = useSafeAreaInsets();
  return (
    <ScreenWrapper>
      <View style={styles.header}>
        <Text role="heading" style={styles.title}>
          {tr.string(trKeys.ContestRules.CONTEST_RULES)}
        </Text>
      </View>
      <ScrollView style={{ marginBottom: 40 + bottom }} contentContainerStyle={styles.rules}>
        {contestRule?.rules_modal?.map((rule, position) =>
          'copy' in rule && rule.copy ? (
            // biome-ignore lint/suspicious/noArrayIndexKey: the sequence of the rules never changes
            <Text key={position} style={styles.rule}>
              {rule.copy.copy}
            </Text>
          ) : (
            <RuleLink
              // biome-ignore lint/suspicious/noArrayIndexKey: the sequence of the rules never changes
              key={position}
              address={'link' in rule ? rule.link?.custom_deep_link : undefined}
            />
          ),
        )}
      </ScrollView>
    </ScreenWrapper>
  );
}

const RuleLink = ({ address }: { address?: string }) => (
  <Text role="link" style={[styles.rule, styles.link]} onPress={() => openLink(address)}>
    {address}
  </Text>
);

export const ContestRuleScreen = withScreenStyle(ContestRules, {
  theme: ScreenTheme.light,
  isFullScreen: true,
  rightHeaderElements: HeaderElementPresetCombo.contestRule,
  accessibilityHeaderTitle: trKeys.Screens.CONTEST_RULES,
});

const styles = StyleSheet.create({
  header: { height: 40, marginTop: 50, marginBottom: 30, alignItems: 'center', justifyContent: 'center' },
  title: { ...typography.header3, textTransform: 'uppercase' },
  rules: { paddingLeft: 24, paddingRight: 20, alignItems: 'center' },
  rule: { ...typography.paragraph, marginBottom: 16, textAlign: 'center' },
  link: { textDecorationLine: 'underline' },
});

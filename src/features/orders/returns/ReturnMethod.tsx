import { type Drawing, SvgRes } from '@/design/resources';
import { palette, typography } from '@/design/theme';
import { type TextKey, trKeys, useTr } from '@/i18n';
import { StyleSheet, Text, View } from '@/platform/ui';
import { CTAButton, CTAButtonPreset, Touchable } from '@/ui/controls';

type Ids = { title: string; perks: string; button: string };

type ReturnMethodProps = {
  title: TextKey;
  logo?: Drawing;
  perks: readonly TextKey[];
  /** True for the recommended way. Its advantages are shown in bold, with check marks. */
  isPreferred?: boolean;
  button: TextKey;
  ids: Ids;
  onPress: () => unknown;
};

/** One way to return or exchange products, with its advantages. */
export function ReturnMethod({ button, ids, isPreferred, logo: Logo, onPress, perks, title }: ReturnMethodProps) {
  const tr = useTr();
  return (
    <View style={styles.box}>
      <View style={styles.title}>
        {Logo && <Logo width={20} height={20} aria-hidden />}
        <Text role="heading" style={typography.header4} testID={ids.title}>
          {tr.string(title).toUpperCase()}
        </Text>
      </View>
      <View style={styles.perks}>
        {perks.map((perk, at) => (
          <View key={perk} style={styles.perk} testID={at === 0 ? ids.perks : undefined}>
            {isPreferred ? <SvgRes.IconCheckDark aria-hidden width={20} height={20} /> : <View style={styles.dot} />}
            <Text style={[isPreferred ? typography.metaBold : typography.meta, styles.text]}>{tr.string(perk)}</Text>
          </View>
        ))}
      </View>
      <CTAButton
        preset={CTAButtonPreset.secondary}
        title={tr.string(button)}
        automationId={ids.button}
        onDebouncedPress={onPress}
      />
    </View>
  );
}

type HeaderProps = {
  title: TextKey;
  text: TextKey;
  link: TextKey;
  ids: Record<'title' | 'text' | 'link', string>;
  onPress: () => unknown;
};

export function ReturnMethodsHeader({ ids, link, onPress, text, title }: HeaderProps) {
  const tr = useTr();
  return (
    <View style={styles.header}>
      <Text role="heading" style={typography.header3} testID={ids.title}>
        {tr.string(title)}
      </Text>
      <Text style={styles.centred} testID={ids.text}>
        {tr.string(text)}
      </Text>
      <Touchable role="link" aria-label={tr.string(link)} testID={ids.link} style={styles.policy} onPress={onPress}>
        <Text style={styles.centred}>
          {`${tr.string(trKeys.ExchangeReturns.EASY_RETURN_EXCHANGE_PRE_LINK_TEXT)} `}
          <Text style={styles.link}>{tr.string(link)}</Text>.
        </Text>
      </Touchable>
    </View>
  );
}

const styles = StyleSheet.create({
  box: {
    width: 334,
    maxWidth: '100%',
    minHeight: 275,
    justifyContent: 'space-between',
    gap: 16,
    padding: 24,
    borderWidth: 1,
    borderColor: palette.borderGrey,
  },
  title: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  perks: { gap: 12 },
  perk: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  text: { flex: 1 },
  dot: { width: 6, height: 6, marginHorizontal: 7, borderRadius: 3, backgroundColor: palette.black },
  header: { alignItems: 'center', gap: 12 },
  centred: { ...typography.meta, textAlign: 'center' },
  policy: { minHeight: 44, justifyContent: 'center' },
  link: { textDecorationLine: 'underline' },
});

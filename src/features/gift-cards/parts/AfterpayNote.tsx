import { SvgRes } from '@/design/resources';
import { typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, Text, View } from '@/platform/ui';

/** Says that gift cards cannot be bought with Afterpay. */
export function AfterpayNote({ ids }: { ids: { text: string; picture: string } }) {
  const tr = useTr();
  return (
    <View style={styles.note}>
      <Text style={typography.info} testID={ids.text}>
        {tr.string(trKeys.GIFT_CARD.GIFT_CARD_NOT_ELIGIBLE_AFTERPAY)}
      </Text>
      <SvgRes.AfterPayBlackBG testID={ids.picture} />
    </View>
  );
}

const styles = StyleSheet.create({ note: { alignItems: 'flex-start', gap: 8 } });

import { useState } from 'react';
import { imgRes, SvgRes } from '@/design/resources';
import { palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { Image, StyleSheet, Text, View } from '@/platform/ui';
import { Icon } from '@/ui/controls';

const { ImageAltText, Order, ProgressBar } = trKeys;

const returnSteps = [
  { status: 'STARTED', title: Order.STARTED },
  { status: 'IN-TRANSIT', title: Order.IN_TRANSIT },
  { status: 'RECEIVED', title: Order.Received },
  { status: 'REFUNDED', title: Order.Refunded },
];

const getStepPicture = (at: number, current: number) => {
  if (at === current) return imgRes.completionStatus;
  return at < current ? imgRes.completionStatusDone : imgRes.completionStatusPending;
};

/** Lists the steps of a return. The list is collapsed at first if the money has already been refunded. */
export function ReturnOverview({ status, onOpen }: { status: string; onOpen: () => void }) {
  const tr = useTr();
  const [isOpen, setIsOpen] = useState(status !== 'Refunded');
  const current = returnSteps.findIndex((step) => step.status === status.toUpperCase());
  function toggle() {
    if (!isOpen) onOpen();
    setIsOpen(!isOpen);
  }
  return (
    <View>
      <View style={styles.header}>
        <Text style={typography.metaBold}>{tr.string(Order.RETURN_OVERVIEW)}</Text>
        <Icon
          SvgIcon={isOpen ? SvgRes.Dash : SvgRes.Add}
          accessibilityLabel={tr.string(isOpen ? ImageAltText.MINUS : ImageAltText.PLUS)}
          onDebouncedPress={toggle}
        />
      </View>
      {isOpen &&
        returnSteps.map(({ status: name, title }, at) => (
          <View
            key={name}
            accessible
            aria-label={`${tr.string(ProgressBar.PROGRESS_STEP, { step: at + 1, totalSteps: returnSteps.length })}: ${tr.string(title)}`}
            accessibilityState={{ selected: at === current }}
          >
            {at > 0 && <View style={styles.connector} />}
            <View style={styles.step}>
              <Image source={getStepPicture(at, current)} accessible={false} style={styles.mark} />
              <Text style={[styles.title, at === current && styles.current]}>{tr.string(title)}</Text>
            </View>
          </View>
        ))}
    </View>
  );
}

const styles = StyleSheet.create({
  header: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', marginRight: -12 },
  step: { flexDirection: 'row', alignItems: 'center', gap: 11, marginVertical: 6, marginLeft: 8 },
  mark: { width: 16, height: 16 },
  title: { fontSize: 16, color: palette.grey },
  current: { color: palette.lightBlue },
  connector: { width: 1, height: 20, marginLeft: 15.5, backgroundColor: palette.grey },
});

import type { ReactElement } from 'react';
import { trKeys, useTr } from '@/i18n';
import { FlatList, StyleSheet, View } from '@/platform/ui';
import type { RequestStatus } from '@/store';
import { automation } from '@/ui/automation';
import { EmptyNotice, Loadable, Spinner } from '@/ui/controls';

type Props<Row> = {
  rows: Row[];
  draw: (row: Row, index: number) => ReactElement;
  request: RequestStatus | undefined;
  onRetry: () => unknown;
  /** Called at the end of the list, to load more. */
  onEnd?: () => unknown;
  isLoadingMore?: boolean;
};

/** A list of purchases. It can be very long, so only the rows near the visible part are drawn. */
export function PurchaseList<Row>({ rows, draw, request, onRetry, onEnd, isLoadingMore }: Props<Row>) {
  const tr = useTr();
  const empty = rows.length === 0 && (
    <View testID={automation.id.PurchaseHistory.NoPurchaseHistory}>
      <EmptyNotice text={tr.string(trKeys.Order.PURCHASE_HISTORY_EMPTY)} />
    </View>
  );
  return (
    <Loadable request={request} hasContent={rows.length > 0} onRetry={onRetry} empty={empty}>
      <FlatList
        testID="purchases"
        data={rows}
        keyExtractor={(_row, at) => String(at)}
        renderItem={({ item, index }) => draw(item, index)}
        initialNumToRender={4}
        windowSize={7}
        onEndReachedThreshold={0.5}
        onEndReached={onEnd}
        ListFooterComponent={isLoadingMore ? <Spinner style={styles.more} /> : undefined}
        style={styles.list}
        contentContainerStyle={styles.content}
      />
    </Loadable>
  );
}

const styles = StyleSheet.create({
  list: { flex: 1 },
  content: { paddingVertical: 12 },
  more: { minHeight: 80 },
});

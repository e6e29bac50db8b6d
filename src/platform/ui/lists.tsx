import type { Ref } from 'react';
import { useLayoutEffect, useState } from 'react';
import {
  FlatList as BaseFlatList,
  SectionList as BaseSectionList,
  type FlatListInstance,
  type FlatListProps,
  type SectionListProps,
} from 'react-native';
import { createLatestHandlers } from './latestHandlers';
import { useScrollProps } from './ScrollView';

/** A list whose `onViewableItemsChanged` can change. React Native's own list throws if it changes. */
export function FlatList<Item>({
  onViewableItemsChanged,
  ...props
}: FlatListProps<Item> & { ref?: Ref<FlatListInstance> }) {
  const [relay] = useState(() => {
    const { set, get } = createLatestHandlers<Pick<FlatListProps<Item>, 'onViewableItemsChanged'>>();
    const call: FlatListProps<Item>['onViewableItemsChanged'] = (change) => get().onViewableItemsChanged?.(change);
    return { set, call };
  });
  useLayoutEffect(() => relay.set({ onViewableItemsChanged }));
  return (
    <BaseFlatList
      {...useScrollProps(props)}
      {...props}
      onViewableItemsChanged={onViewableItemsChanged ? relay.call : undefined}
    />
  );
}

export function SectionList<Item, Section>(
  props: SectionListProps<Item, Section> & { ref?: Ref<BaseSectionList<Item, Section>> },
) {
  return <BaseSectionList {...useScrollProps(props)} {...props} />;
}

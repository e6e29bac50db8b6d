import { useState } from 'react';
import { typography } from '@/design/theme';
import { mask } from '@/platform/stage';
import { ScrollView, StyleSheet, Text } from '@/platform/ui';
import { getState } from '@/store';
import { ScreenTheme, ScreenWrapper, withScreenStyle } from '@/ui/screen';
import { deepSearchObject } from './deepSearch';
import { FilterField } from './FilterField';

/** Returns the current Redux state as text. The text is not updated when the state changes. */
const serializeState = (searchText: string) => JSON.stringify(deepSearchObject(mask(getState()), searchText), null, 2);

function StateStore() {
  const [search, setSearch] = useState(() => ({ text: '', result: serializeState('') }));
  return (
    <ScreenWrapper>
      <FilterField
        placeholder="Search by store key"
        value={search.text}
        onChangeText={(text) => setSearch({ text, result: serializeState(text) })}
      />
      <ScrollView style={styles.result}>
        <Text selectable style={typography.meta}>
          {search.result}
        </Text>
      </ScrollView>
    </ScreenWrapper>
  );
}

export const StateStoreScreen = withScreenStyle(StateStore, { theme: ScreenTheme.light, headerTitle: 'Redux Store' });

const styles = StyleSheet.create({ result: { flex: 1, margin: 15, marginTop: 0 } });

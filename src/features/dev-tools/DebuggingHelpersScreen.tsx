import { useEffect, useState } from 'react';
import { hashMemberId } from '@/core/analytics';
import { getStoryboardSessionId } from '@/core/analytics/replay';
import { getNewRelicSessionId } from '@/core/crashReporting';
import { palette, typography } from '@/design/theme';
import { marketing } from '@/platform/marketing';
import { ActivityIndicator, ScrollView, StyleSheet, Text } from '@/platform/ui';
import { useAppSelector } from '@/store';
import { ScreenTheme, ScreenWrapper, withScreenStyle } from '@/ui/screen';

type IdSource = (uid?: string) => Promise<string | undefined>;

/** The ids under which the outside services store the data of this phone. */
const idSources: Readonly<Record<string, IdSource>> = {
  'External User ID': async (uid) => uid && hashMemberId(uid),
  'Glassbox Session ID': getStoryboardSessionId,
  'Braze Install ID': () => new Promise((resolve) => marketing.installId((_error, id) => resolve(id))),
  'New Relic Session ID': getNewRelicSessionId,
};

/** Returns the ids in the order in which they arrive. */
async function collectIds(uid?: string) {
  const ids: [name: string, id: string][] = [];
  const addId = async ([name, source]: [string, IdSource]) => {
    const id = await source(uid);
    if (id) ids.push([name, id]);
  };
  await Promise.allSettled(Object.entries(idSources).map(addId));
  return ids;
}

function DebuggingHelpers() {
  const uid = useAppSelector(({ user }) => user.data.uid);
  const [ids, setIds] = useState<Awaited<ReturnType<typeof collectIds>>>();
  useEffect(() => {
    let isCurrent = true;
    collectIds(uid).then((collectedIds) => {
      if (isCurrent) setIds(collectedIds);
    });
    return () => {
      isCurrent = false;
    };
  }, [uid]);

  return (
    <ScreenWrapper>
      {ids ? (
        <ScrollView contentContainerStyle={styles.page}>
          {ids.map(([name, id]) => (
            <Text key={name} selectable style={typography.paragraph}>
              <Text style={typography.paragraphBold}>{`${name}: `}</Text>
              {id}
            </Text>
          ))}
        </ScrollView>
      ) : (
        <ActivityIndicator size="large" color={palette.activityIndicatorGrey} style={styles.spinner} />
      )}
    </ScreenWrapper>
  );
}

export const DebuggingHelpersScreen = withScreenStyle(DebuggingHelpers, {
  theme: ScreenTheme.light,
  headerTitle: 'Debugging Helpers',
});

const styles = StyleSheet.create({ page: { padding: 24, gap: 16 }, spinner: { flex: 1 } });

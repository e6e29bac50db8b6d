import { useEffect, useEffectEvent } from 'react';
import { tr } from '@/i18n';
import { navigation, type ScreenProps } from '@/platform/navigation';
import { StyleSheet, View } from '@/platform/ui';
import { chainActionCreators, requestResult, useAppDispatch, useAppSelector } from '@/store';
import { Loadable, Spinner } from '@/ui/controls';
import { useScreenEvents } from '@/ui/screen';
import { ShopTabContainer } from './ShopTabContainer';

/** Loads the shop's navigation, and loads it again after a change of the language. */
export function HomeContainer({ componentId }: ScreenProps) {
  const dispatch = useAppDispatch();
  const entries = useAppSelector(({ cms }) => cms.data.navigationDetail?.entries);
  const request = useAppSelector((state) => requestResult(state, 'cms', 'fetchNavigationDetail'));
  // Ignores the error, because `Loadable` shows it.
  const load = () =>
    chainActionCreators()
      .cms.fetchNavigation(dispatch)
      .catch(() => {});

  const reloadNavigation = useEffectEvent(() => {
    navigation.popToRoot(componentId).catch(() => {});
    load();
  });
  const loadFirst = useEffectEvent(load);
  useEffect(() => {
    const listener = () => reloadNavigation();
    tr.addLocaleListener(listener);
    loadFirst();
    return () => tr.removeLocaleListener(listener);
  }, []);
  useScreenEvents(componentId, {
    didAppear: () => {
      // After a change of language, the menu keeps the previous language until a load succeeds. So a failed load is
      // repeated here, although a menu is visible.
      if (request?.error) load();
    },
  });

  return (
    <View style={styles.page}>
      <Loadable
        request={request}
        hasContent={Boolean(entries)}
        onRetry={load}
        loading={<Spinner style={styles.page} />}
      >
        <ShopTabContainer componentId={componentId} navLink={entries?.[0]?.links} />
      </Loadable>
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1 } });

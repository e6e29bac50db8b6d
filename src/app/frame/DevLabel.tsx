import { environment } from '@/platform/device';
import { navigation } from '@/platform/navigation';
import { Pressable, StyleSheet, Text } from '@/platform/ui';
import type { AppConfig, FrameProps } from './types';

type Props = { appConfig: AppConfig; hideDevMenu: FrameProps['hideDevMenu'] };

/** Shows the app version and the environment, and opens the developer menu. */
export function DevLabel({ appConfig, hideDevMenu }: Props) {
  const { packageJson, version, codePushVersionLabel = '' } = appConfig;
  const openDevMenu = () => {
    const options = { topBar: { title: { text: 'KEEL Dev Menu' } } };
    navigation
      .showModal({ stack: { children: [{ component: { name: 'devMenu', passProps: { hideDevMenu }, options } }] } })
      .catch((error) => console.warn('openDevMenu SHOWMODAL error: ', error));
  };
  return (
    <Pressable role="button" aria-label="development menu" style={styles.label} onPress={openDevMenu}>
      <Text
        style={styles.text}
      >{`${version ?? packageJson?.version ?? ''}${codePushVersionLabel} env:${environment.envName ?? 'prod'}`}</Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  label: { position: 'absolute', right: 0, bottom: 0, paddingHorizontal: 5, backgroundColor: 'rgba(0,0,0,0.36)' },
  text: { fontSize: 15, color: '#FFFFFF' },
});

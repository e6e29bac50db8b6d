import { useEffect, useState } from 'react';
import { constants, reload } from '@/platform/device';
import { keyValueStore } from '@/platform/storage';
import { ScrollView, StyleSheet, View } from '@/platform/ui';
import type { Navigator } from '../frame/Navigator';
import { TouchableRow } from '../frame/TouchableRow';
import type { AppConfig } from '../frame/types';
import { CodePushDevMenu } from './CodePushDevMenu';
import { CookieManger } from './CookieManger';
import { EnvironmentDetail, EnvironmentList } from './Environments';
import { MenuButton } from './kit';

type DevView = 'menu' | 'cookie-manager' | 'envSwitcher' | 'envDetail' | 'codepush';
type Props = { appConfig: AppConfig; navigator: Navigator; hideDevMenu: () => void };

/** The developer menu. It opens from the label that developer builds show on every screen. */
export function DevMenu({ appConfig, navigator, hideDevMenu }: Props) {
  const [devView, setDevView] = useState<DevView>('menu');
  const [selectedEnv, setSelectedEnv] = useState('');

  const close = () => navigator.dismissModal().catch((error) => console.warn('DevMenu DISMISSMODAL error: ', error));
  async function restart() {
    hideDevMenu();
    await close();
    await reload();
  }
  const showEnvironment = (name: string) => {
    setSelectedEnv(name);
    setDevView(name ? 'envDetail' : 'envSwitcher');
  };

  const pages = {
    menu: () => (
      <MainRows
        appConfig={appConfig}
        navigator={navigator}
        onOpen={setDevView}
        onHide={() => {
          hideDevMenu();
          void close();
        }}
      />
    ),
    'cookie-manager': () => <CookieManger />,
    envSwitcher: () => <EnvironmentList onChoose={showEnvironment} />,
    envDetail: () => <EnvironmentDetail name={selectedEnv} onSwitched={restart} onBack={() => showEnvironment('')} />,
    codepush: () => <CodePushDevMenu appConfig={appConfig} />,
  };
  return (
    <View style={styles.screen}>
      <ScrollView contentContainerStyle={styles.page}>{pages[devView]()}</ScrollView>
      <View style={styles.bar}>
        <MenuButton dark label="Reload JavaScript" onPress={restart} />
        <MenuButton label="Close" onPress={close} />
      </View>
    </View>
  );
}

type RowsProps = Omit<Props, 'hideDevMenu'> & { onOpen: (view: DevView) => void; onHide: () => void };

function MainRows({ appConfig, navigator, onOpen, onHide }: RowsProps) {
  const [devKeepPage, setDevKeepPage] = useState(false);
  useEffect(() => {
    keyValueStore.get('devKeepPage').then((text) => setDevKeepPage(Boolean(text)), console.warn);
  }, []);

  function turnKeepPage() {
    setDevKeepPage(!devKeepPage);
    keyValueStore.set('devKeepPage', devKeepPage ? '' : 'true').catch(console.warn);
  }

  const { devMenuScreens = [], env } = appConfig;
  return (
    <>
      <TouchableRow text={`Keep Last Page ${devKeepPage ? '[active]' : ''}`} onPress={turnKeepPage} />
      <TouchableRow text="Cookies and Key-Value Store" onPress={() => onOpen('cookie-manager')} />
      <TouchableRow text="Env Switcher" onPress={() => onOpen('envSwitcher')} />
      <TouchableRow text="Hide Dev Menu" onPress={onHide} />
      {constants?.AppCenterToken && env?.codepush && (
        <TouchableRow text="Codepush" onPress={() => onOpen('codepush')} />
      )}
      {devMenuScreens.map((component) => (
        <TouchableRow
          key={component.name}
          text={component.options?.topBar?.title?.text ?? component.name}
          onPress={() => navigator.push({ component }).catch((error) => console.warn('DevMenu PUSH error: ', error))}
        />
      ))}
    </>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: '#FFFFFF' },
  page: { paddingTop: 44, paddingBottom: 16 },
  bar: { flexDirection: 'row' },
});

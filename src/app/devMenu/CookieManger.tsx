import { useState } from 'react';
import { secureStorageNames } from '@/core/credentialStore';
import { device } from '@/platform/device';
import { alert } from '@/platform/dialogs';
import { mask } from '@/platform/stage';
import { cookies, keyValueStore, secure } from '@/platform/storage';
import { Modal, ScrollView, StyleSheet, Text, View } from '@/platform/ui';
import { TouchableRow } from '../frame/TouchableRow';
import { formatJson, MenuButton, menuStyles } from './kit';

const maskedValue = '***';

async function clearCookies() {
  try {
    await cookies.clearAll();
    alert('Cookie cleared.');
  } catch (error) {
    alert(`Cookie clear failed. Error: ${error}`);
  }
}

async function clearKeyValueStore() {
  try {
    await keyValueStore.clear();
    alert('Key-value store cleared.');
  } catch (error) {
    alert(`Key-value store clear failed. Error: ${error}`);
  }
}

async function clearSensitiveInfo() {
  const [items = []] = await secure.all(secureStorageNames);
  if (!items.length) {
    alert('Nothing to be cleared.');
    return;
  }
  await Promise.all(items.map(({ key }) => secure.remove(key, secureStorageNames)));
  alert(`Cleared: ${items.map(({ key }) => key).join(',')}`);
}

/** Hides the value of each cookie, because a session cookie gives access to an account, like a password. */
const formatCookies = (all: object) =>
  JSON.stringify(all, (name, value) => (name === 'value' ? maskedValue : value), 2);

/** Shows and clears the data that the phone stores for the app. The misspelt name is kept, because it is established. */
export function CookieManger() {
  const [data, setData] = useState<string>();

  async function viewCookies() {
    if (device.os !== 'ios') {
      alert('View Cookie is iOS only.');
      return;
    }
    try {
      setData(formatCookies(await cookies.all()));
    } catch (error) {
      alert(`Cookie View failed. Error: ${error}`);
    }
  }
  const viewStore = async () => setData(formatJson(mask(await keyValueStore.getMany(await keyValueStore.keys()))));
  async function viewSensitive() {
    const items = (await secure.all(secureStorageNames)).flat();
    setData(formatJson(items.map(({ key }) => ({ key, value: maskedValue }))));
  }

  return (
    <>
      <TouchableRow text="Cookies - Clear" onPress={clearCookies} />
      <TouchableRow text="Cookies - View (iOS only)" onPress={viewCookies} />
      <TouchableRow text="Key-Value Store - Clear" onPress={clearKeyValueStore} />
      <TouchableRow text="Key-Value Store - View" onPress={() => viewStore().catch(console.warn)} />
      <TouchableRow text="Sensitive Info - Clear" onPress={() => clearSensitiveInfo().catch(console.warn)} />
      <TouchableRow
        text="Sensitive Info - View"
        onPress={() => viewSensitive().catch(() => console.warn('cannot view sensitive info'))}
      />
      <Modal visible={data !== undefined} onRequestClose={() => setData(undefined)}>
        <View style={styles.page}>
          <ScrollView>
            <Text selectable style={menuStyles.code}>
              {data}
            </Text>
          </ScrollView>
          <View style={styles.bar}>
            <MenuButton dark label="OK" onPress={() => setData(undefined)} />
          </View>
        </View>
      </Modal>
    </>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, paddingTop: 44, backgroundColor: '#FFFFFF' },
  bar: { flexDirection: 'row' },
});

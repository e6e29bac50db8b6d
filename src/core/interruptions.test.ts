import { navigation } from '@/platform/navigation';
import { interruptWhenAllowed, mayInterrupt } from './interruptions';

const createPage = (name: string) => ({ component: { name, id: name } });
const tabs = ['DiscoverScreen', 'HomeScreen', 'CartScreen', 'ProfileScreen'];

test('popups that the app shows by itself wait until the shopper is not busy', async () => {
  for (const name of [...tabs, 'SettingsScreen', 'WebViewScreen', 'Question'])
    navigation.register(name, () => ({ component: () => null }));
  await navigation.setRoot({
    bottomTabs: { children: tabs.map((name) => ({ stack: { children: [createPage(name)] } })) },
  });
  expect(mayInterrupt()).toBe(true);
  await navigation.push('HomeScreen', createPage('SettingsScreen'));
  navigation.mergeOptions('HomeScreen', { bottomTabs: { currentTabId: 'HomeScreen' } });
  expect(mayInterrupt()).toBe(false);

  await navigation.showModal({ stack: { children: [createPage('WebViewScreen')] } });
  const askedQuestions: string[] = [];
  for (const question of ['first', 'second'])
    interruptWhenAllowed(() => {
      askedQuestions.push(question);
      navigation.showModal({ stack: { children: [{ component: { name: 'Question', id: question } }] } });
    });
  await navigation.dismissAllModals();
  expect(askedQuestions).toEqual([]);
  for (const busy of ['CartScreen', 'ProfileScreen']) {
    navigation.mergeOptions(busy, { bottomTabs: { currentTabId: busy } });
    await new Promise((resolve) => setTimeout(resolve, 50));
    expect(askedQuestions).toEqual([]);
  }
  await navigation.popToRoot('HomeScreen');
  navigation.mergeOptions('HomeScreen', { bottomTabs: { currentTabId: 'HomeScreen' } });
  await new Promise((resolve) => setTimeout(resolve, 50));
  expect(askedQuestions).toEqual(['first']);
  await navigation.dismissAllModals();
  expect(askedQuestions).toEqual(['first', 'second']);
});

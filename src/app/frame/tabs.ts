import type { ComponentLayout, Options, StackLayout } from '@/platform/navigation';
import type { Tab } from './types';

export const defaultIdFromName = (name: string) => `${name.toUpperCase()}_TAB`;

/** Converts the outdated settings of a tab to navigation options, and warns about each outdated setting. */
export function deprecatedOptions({ name, label, icon, selectedIcon, options }: Tab): Options | undefined {
  const advise = (setting: string, replacement: string) =>
    console.warn(`${setting} for tab ${name} has been deprecated. Please switch to ${replacement}`);
  let result = options;
  if (label) {
    advise('Label', 'topBar.title.text');
    result = { ...result, topBar: { ...result?.topBar, title: { ...result?.topBar?.title, text: label } } };
  }
  if (!icon) return result;
  advise('Icon', 'bottomTab.icon');
  const bottomTab = { ...result?.bottomTab, icon };
  if (label) {
    advise('Label', 'bottomTab.text');
    bottomTab.text = label;
  }
  if (selectedIcon) {
    advise('Selected Icon', 'bottomTab.selectedIcon');
    bottomTab.selectedIcon = selectedIcon;
  }
  return { ...result, bottomTab };
}

export function createTabStack(tab: Tab, onTop: ComponentLayout[] = []): StackLayout {
  const id = tab.id ?? defaultIdFromName(tab.name);
  if (!tab.id) console.warn(`Please specify an id for the ${tab.name}tab. Defaulting to ${id}`);
  return {
    stack: { id, children: [{ component: { name: tab.name } }, ...onTop], options: deprecatedOptions(tab) },
  };
}

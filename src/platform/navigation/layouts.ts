import { mergeOptions } from './options';
import type { Screen, ScreenStack, State } from './state';
import type { Component, LayoutNode, LoadedScreen, Options, Stack } from './types';

const registry = new Map<string, () => LoadedScreen>();
let defaultOptions: Options = {};
let lastKey = 0;

export const nextKey = () => ++lastKey;

export function register(name: string, load: () => LoadedScreen): void {
  let loaded: LoadedScreen | undefined;
  registry.set(name, () => {
    loaded ??= load();
    return loaded;
  });
}

/** Adds default options for screens that are opened from now on. */
export function setDefaultOptions(options: Options): void {
  defaultOptions = mergeOptions(defaultOptions, options);
}

/** Returns the function that loads the screen. An unknown name gets the screen that is registered as "*". */
function loaderOf(name: string): () => LoadedScreen {
  const load = registry.get(name) ?? registry.get('*');
  if (!load) throw new Error(`No screen is registered as "${name}"`);
  return load;
}

/** Creates a screen without its component, which is loaded later. */
function createUnloadedScreen({ name, id, passProps = {}, options }: Component, stackOptions?: Options): Screen {
  loaderOf(name);
  const key = nextKey();
  return { key, id: id || `Component${key}`, name, passProps, options: mergeOptions(stackOptions, options) };
}

export function loadScreen(screen: Screen): Screen {
  const { component, options } = loaderOf(screen.name)();
  const componentOptions =
    typeof options === 'function' ? options({ ...screen.passProps, componentId: screen.id }) : options;
  return { ...screen, component, options: mergeOptions(defaultOptions, componentOptions, screen.options) };
}

/**
 * Loads the screen. If this fails, returns a screen that shows the error page. For places where no caller can catch the
 * error.
 */
export function loadOrShowError(screen: Screen): Screen {
  try {
    return loadScreen(screen);
  } catch (error) {
    const component = () => {
      throw error;
    };
    return { ...screen, component };
  }
}

export const createScreen = (component: Component): Screen => loadScreen(createUnloadedScreen(component));

export function createStack({ id, children, options = {} }: Stack, { isLoaded = true } = {}): ScreenStack {
  if (!children.length) throw new Error('A stack needs a screen');
  const key = nextKey();
  const screens = children.map(({ component }) => createUnloadedScreen(component, options));
  return { key, id: id || `Stack${key}`, screens: isLoaded ? screens.map(loadScreen) : screens, options };
}

export const describeScreen = ({ id, name }: Screen): LayoutNode => ({ id, type: 'Component', name, children: [] });

export const describeStack = ({ id, screens }: ScreenStack): LayoutNode => ({
  id,
  type: 'Stack',
  children: screens.map(describeScreen),
});

export const describeRoot = ({ stacks, tabs }: Pick<State, 'stacks' | 'tabs'>): LayoutNode | undefined => {
  const children = stacks.map(describeStack);
  return tabs ? { id: tabs.id, type: 'BottomTabs', children } : children[0];
};

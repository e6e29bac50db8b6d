import './language.ts';
import { run, scheduler } from './clock.ts';
import { callable } from './events.ts';
import { expo } from './expo.ts';
import { receive } from './networking.ts';
import { person } from './person.ts';
import { turboModule } from './reactNative.ts';
import { uiManager } from './views.ts';
import { nothing, reportError, tell } from './wire.ts';

// The native side of a phone: the globals that React Native and Expo expect.

type Call = (...values: unknown[]) => unknown;

const levels = ['trace', 'info', 'warning', 'error'];

Object.assign(globalThis, {
  RN$Bridgeless: true,
  RN$registerCallableModule(name: string, load: (typeof callable)[string]) {
    callable[name] = load;
  },
  RN$registerExceptionListener: nothing,
  nativeLoggingHook: (text: string, level: number) =>
    tell({ kind: 'log', text: `${levels[level]}: ${String(text).slice(0, 3000)}` }),
  nativeFabricUIManager: uiManager,
  nativeRuntimeScheduler: scheduler,
  nativeModuleProxy: {},
  __turboModuleProxy: turboModule,
  __nativeComponentRegistry__hasComponent: () => true,
  expo,

  /** For the process that controls the simulated phone. */
  phone: {
    run,
    receive,
    start: () =>
      callable
        .AppRegistry?.()
        .runApplication?.('main', { rootTag: 1, initialProps: {}, fabric: true, concurrentRoot: true }),
    ask(id: number, name: keyof typeof person, values: unknown[]) {
      let value: unknown;
      try {
        value = (person[name] as Call)(...values);
      } catch (error) {
        reportError(name, error);
      }
      tell({ kind: 'answer', id, value });
    },
  },
});

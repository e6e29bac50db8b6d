import './language.ts';
import { runTimers, scheduler } from './clock.ts';
import { scriptModules } from './events.ts';
import { expo } from './expo.ts';
import { receive } from './networking.ts';
import { person } from './person.ts';
import { findTurboModule } from './reactNative.ts';
import { ignoreCall, reportError, sendSignal } from './signals.ts';
import { uiManager } from './views.ts';

// The native side of a phone: the globals that React Native and Expo expect.

type Call = (...values: unknown[]) => unknown;

const logLevels = ['trace', 'info', 'warning', 'error'];

Object.assign(globalThis, {
  RN$Bridgeless: true,
  RN$registerCallableModule(name: string, load: (typeof scriptModules)[string]) {
    scriptModules[name] = load;
  },
  RN$registerExceptionListener: ignoreCall,
  nativeLoggingHook: (text: string, level: number) =>
    sendSignal({ kind: 'log', text: `${logLevels[level]}: ${String(text).slice(0, 3000)}` }),
  nativeFabricUIManager: uiManager,
  nativeRuntimeScheduler: scheduler,
  nativeModuleProxy: {},
  __turboModuleProxy: findTurboModule,
  __nativeComponentRegistry__hasComponent: () => true,
  expo,

  /** Functions for the process that controls the simulated phone. */
  phone: {
    run: runTimers,
    receive,
    start: () =>
      scriptModules
        .AppRegistry?.()
        .runApplication?.('main', { rootTag: 1, initialProps: {}, fabric: true, concurrentRoot: true }),
    ask(id: number, name: keyof typeof person, values: unknown[]) {
      let value: unknown;
      try {
        value = (person[name] as Call)(...values);
      } catch (error) {
        reportError(name, error);
      }
      sendSignal({ kind: 'answer', id, value });
    },
  },
});

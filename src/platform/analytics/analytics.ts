import { uuid4 } from '@/platform/crypto';
import { stage } from '@/platform/stage';

export type Properties = Record<string, unknown>;
export type ClientSettings = {
  writeKey: string;
  trackAppLifecycleEvents: boolean;
  trackDeepLinks: boolean;
  debug: boolean;
};

/**
 * Every call can reject. Callers must catch the errors, so that a failure of the analytics service never affects the
 * shopper.
 */
export type Client = {
  track(name: string, properties?: Properties): Promise<void>;
  screen(name: string, properties?: Properties): Promise<void>;
  identify(id: string, traits?: Properties): Promise<void>;
  flush(): Promise<void>;
  /**
   * Creates a new anonymous id, so that the service does not count the next person's events as the previous member's.
   */
  reset(): Promise<void>;
  add(plugin: object): void;
  userInfo: { get(): { anonymousId: string } };
};

const callService = (op: string, ...args: unknown[]): Promise<void> => stage.answer('analytics', op, args, undefined);

export const analytics = {
  create({ writeKey, ...settings }: ClientSettings): Client {
    stage.record('analytics', 'create', [settings]);
    let anonymousId = uuid4();
    return {
      track: (name, properties) => callService('track', name, properties),
      screen: (name, properties) => callService('screen', name, properties),
      identify: (id, traits) => callService('identify', id, traits),
      flush: () => callService('flush'),
      reset: () => {
        anonymousId = uuid4();
        return callService('reset');
      },
      add: (plugin) => stage.record('analytics', 'add', [plugin]),
      userInfo: { get: () => ({ anonymousId }) },
    };
  },
};

for (const op of ['track', 'screen'])
  stage.addButton('analytics', `The next "${op}" fails`, () =>
    stage.scriptNextAnswer('analytics', op, new Error('The analytics service cannot be reached.')),
  );

import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { setTimeout as pause } from 'node:timers/promises';
import { type BackEnd, startBackEnd } from '../backend/server.ts';
import { editions } from '../scripts/editions.ts';
import { projectFolder } from '../scripts/tools.ts';
import { type Engine, startEngine } from './engine.ts';
import type { person } from './native/person.ts';
import { getNativeScript } from './nativeSide.ts';
import { sendToBackEnd } from './network.ts';
import type { Settings, Signal, System } from './types.ts';

type Person = typeof person;

type PhoneOptions = {
  system: System;
  /** The environment, which also determines the edition, such as "vka_local". */
  env: string;
  bundle: string;
  /** The path of the link that starts the app. */
  link?: string;
  log?: (text: string) => void;
};

const countries: Record<string, string> = {
  [editions.Americas]: 'US',
  [editions.Europe]: 'GB',
  [editions.India]: 'IN',
};

const app = JSON.parse(readFileSync(join(projectFolder, 'app.json'), 'utf8')).expo as object;

/** The shopper has already answered these permission dialogs. */
const answeredQuestions = {
  '@app_tracking_transparency': 'true',
  push_permission: 'true',
  location_permission: 'true',
};

const maxWait = 60_000;

export const toAppLink = (path: string) => `vell://app${path}`;

/** A simulated phone that runs the app's real bundle, with a back end of its own. */
export class SimulatedPhone {
  readonly system: System;
  readonly faults: string[] = [];
  readonly #start: Omit<Settings, 'stored' | 'secure' | 'link'>;
  readonly #bundle: string;
  #engine: Engine;
  readonly #backEnd: BackEnd;
  readonly #log: (text: string) => void;
  readonly #waiting = new Map<number, (value: unknown) => void>();
  /** Rejects when the engine has ended, because it then answers no calls. */
  readonly #over = Promise.withResolvers<never>();
  #questions = 0;
  #requests = 0;
  /** The time at which the app finished processing the last reply. Infinite while the app is still processing it. */
  #processedAt = 0;
  #alarm?: ReturnType<typeof setTimeout>;

  static async start(start: PhoneOptions): Promise<SimulatedPhone> {
    return new SimulatedPhone(start, await startBackEnd());
  }

  private constructor({ system, env, bundle, link, log = () => {} }: PhoneOptions, backEnd: BackEnd) {
    this.system = system;
    this.#backEnd = backEnd;
    this.#log = log;
    this.#over.promise.catch(() => {});
    this.#bundle = bundle;
    this.#start = { os: system, app, country: countries[env] ?? 'US' };
    // The app stores the environment without a service name, so the part before the `|` is empty.
    this.#engine = this.#run({ stored: { ...answeredQuestions }, secure: { '|environment': env } }, link);
  }

  #run(storedData: Pick<Settings, 'stored' | 'secure'>, link?: string): Engine {
    const engine = startEngine((signal) => this.#receive(signal));
    this.#engine = engine;
    const settings: Settings = { ...this.#start, ...storedData, link: link && toAppLink(link) };
    engine.evaluate(`phoneSettings = ${JSON.stringify(settings)}`);
    engine.evaluate(getNativeScript());
    engine.evaluate(readFileSync(this.#bundle, 'utf8'));
    this.#do('start()');
    return engine;
  }

  /** Stops the app, as phones do with apps in the background, and starts it again with its stored data. */
  async restartApp(link?: string) {
    const storedData = await this.ask('readStorage');
    this.#engine.end();
    this.#run(storedData, link);
  }

  #do(call: string) {
    this.#engine.evaluate(`phone.${call}`);
    this.#wake();
  }

  #wake(time = 0) {
    clearTimeout(this.#alarm);
    this.#alarm = setTimeout(() => this.#engine.evaluate('phone.run()'), time);
  }

  #receive(signal: Signal) {
    if (signal.kind === 'rest') {
      if (signal.time > 0 && this.#processedAt > Date.now()) this.#processedAt = Date.now();
      return this.#wake(signal.time);
    }
    if (signal.kind === 'answer') {
      this.#waiting.get(signal.id)?.(signal.value);
      this.#waiting.delete(signal.id);
    } else if (signal.kind === 'request') {
      const { question } = signal;
      const engine = this.#engine;
      this.#requests += 1;
      void sendToBackEnd(new URL(this.#backEnd.origin).port, question).then((reply) => {
        this.#requests -= 1;
        if (engine !== this.#engine) return;
        this.#processedAt = Number.POSITIVE_INFINITY;
        const end = 'error' in reply ? reply.error : reply.status;
        this.#log(`${question.method} ${question.url}: ${end}`);
        this.#do(`receive(${question.id}, ${JSON.stringify(reply)})`);
      });
    } else {
      if (signal.kind === 'fault' || signal.kind === 'over') this.faults.push(signal.text);
      if (signal.kind === 'over') this.#over.reject(new Error(signal.text));
      this.#log(`${signal.kind}: ${signal.text}`);
    }
  }

  ask<Name extends keyof Person>(name: Name, ...values: Parameters<Person[Name]>): Promise<ReturnType<Person[Name]>> {
    this.#questions += 1;
    const id = this.#questions;
    const answered = new Promise<ReturnType<Person[Name]>>((resolve, reject) => {
      const alarm = setTimeout(() => reject(new Error('The app is busy and answers no more')), maxWait);
      this.#waiting.set(id, (value) => {
        clearTimeout(alarm);
        resolve(value as ReturnType<Person[Name]>);
      });
    });
    this.#do(`ask(${id}, ${JSON.stringify(name)}, ${JSON.stringify(values)})`);
    return Promise.race([answered, this.#over.promise]);
  }

  async #until(action: string, test: () => Promise<boolean>) {
    const end = Date.now() + maxWait;
    while (!(await test())) {
      if (Date.now() > end)
        throw new Error(`${action} in vain. The screen:\n  ${(await this.ask('read')).join('\n  ')}`);
      await pause(100);
    }
  }

  /** Waits until a text is on the screen. `text` must be in lower case, and matches any case. */
  async waitForText(text: string) {
    const hasText = (line: string) => line.toLowerCase().includes(text);
    await this.#until(`Waited for "${text}"`, async () => (await this.ask('read')).some(hasText));
  }

  /**
   * An answer of the back end may move or disable a button just before it is pressed. So the phone waits for all
   * answers before a press.
   */
  #isQuiet = () => this.#requests === 0 && Date.now() > this.#processedAt + 300;

  /** Finds a button by its text, label or test id. Presses it once it is enabled and the page has all its data. */
  async press(name: string) {
    await this.#until(`Waited to press "${name}"`, async () => this.#isQuiet() && (await this.ask('press', name)));
    // Buttons ignore a second press within half a second, so this waits before the next action.
    await pause(500);
  }

  async fill(name: string, text: string) {
    await this.#until(`Looked for the field "${name}"`, () => this.ask('fill', name, text));
  }

  /** Opens a link once the page has all its data. */
  async openLink(path: string) {
    await this.#until(`Waited to follow ${path}`, async () => this.#isQuiet());
    await this.ask('follow', toAppLink(path));
    // Waits until the page has slid in, because no other page can open before.
    await pause(1000);
  }

  async end() {
    clearTimeout(this.#alarm);
    this.#engine.end();
    await this.#backEnd.close();
  }
}

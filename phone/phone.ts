import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { setTimeout as pause } from 'node:timers/promises';
import { type BackEnd, startBackEnd } from '../backend/server.ts';
import { editions } from '../scripts/editions.ts';
import { project } from '../scripts/tools.ts';
import { type Engine, startEngine } from './engine.ts';
import type { person } from './native/person.ts';
import { nativeSide } from './nativeSide.ts';
import { send } from './network.ts';
import type { Settings, Signal, System } from './types.ts';

type Person = typeof person;

type Start = {
  system: System;
  /** The environment, and so the edition: "vka_local". */
  env: string;
  bundle: string;
  /** The path of the link that starts the app. */
  link?: string;
  tell?: (text: string) => void;
};

const countries: Record<string, string> = { [editions.Americas]: 'US', [editions.Europe]: 'GB', [editions.Asia]: 'IN' };

const app = JSON.parse(readFileSync(join(project, 'app.json'), 'utf8')).expo as object;

/** The phone's questions are answered already. */
const answers = { '@app_tracking_transparency': 'true', push_permission: 'true', location_permission: 'true' };

const patience = 60_000;

export const linkTo = (path: string) => `vell://app${path}`;

/** A simulated phone that runs the app's real bundle, with a back end of its own. */
export class SimulatedPhone {
  readonly system: System;
  readonly faults: string[] = [];
  readonly #start: Omit<Settings, 'stored' | 'secure' | 'link'>;
  readonly #bundle: string;
  #engine: Engine;
  readonly #backEnd: BackEnd;
  readonly #tell: (text: string) => void;
  readonly #waiting = new Map<number, (value: unknown) => void>();
  /** Rejects once the engine has ended: then nothing more is answered. */
  readonly #over = Promise.withResolvers<never>();
  #questions = 0;
  #requests = 0;
  /** When the app had dealt with the last reply; infinite while it hasn't. */
  #dealtWith = 0;
  #alarm?: ReturnType<typeof setTimeout>;

  static async start(start: Start): Promise<SimulatedPhone> {
    return new SimulatedPhone(start, await startBackEnd());
  }

  private constructor({ system, env, bundle, link, tell = () => {} }: Start, backEnd: BackEnd) {
    this.system = system;
    this.#backEnd = backEnd;
    this.#tell = tell;
    this.#over.promise.catch(() => {});
    this.#bundle = bundle;
    this.#start = { os: system, app, country: countries[env] ?? 'US' };
    // Each system keeps what belongs to no service under a name of its own.
    this.#engine = this.#run({ stored: { ...answers }, secure: { '|environment': env } }, link);
  }

  #run(kept: Pick<Settings, 'stored' | 'secure'>, link?: string): Engine {
    const engine = startEngine((signal) => this.#receive(signal));
    this.#engine = engine;
    const settings: Settings = { ...this.#start, ...kept, link: link && linkTo(link) };
    engine.evaluate(`phoneSettings = ${JSON.stringify(settings)}`);
    engine.evaluate(nativeSide());
    engine.evaluate(readFileSync(this.#bundle, 'utf8'));
    this.#do('start()');
    return engine;
  }

  /** The phone ends the app, as it does with those that nobody looks at, and the person opens it again. */
  async startAgain(link?: string) {
    const kept = await this.ask('kept');
    this.#engine.end();
    this.#run(kept, link);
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
      if (signal.time > 0 && this.#dealtWith > Date.now()) this.#dealtWith = Date.now();
      return this.#wake(signal.time);
    }
    if (signal.kind === 'answer') {
      this.#waiting.get(signal.id)?.(signal.value);
      this.#waiting.delete(signal.id);
    } else if (signal.kind === 'request') {
      const { question } = signal;
      const engine = this.#engine;
      this.#requests += 1;
      void send(new URL(this.#backEnd.origin).port, question).then((reply) => {
        this.#requests -= 1;
        if (engine !== this.#engine) return;
        this.#dealtWith = Number.POSITIVE_INFINITY;
        const end = 'error' in reply ? reply.error : reply.status;
        this.#tell(`${question.method} ${question.url}: ${end}`);
        this.#do(`receive(${question.id}, ${JSON.stringify(reply)})`);
      });
    } else {
      if (signal.kind === 'fault' || signal.kind === 'over') this.faults.push(signal.text);
      if (signal.kind === 'over') this.#over.reject(new Error(signal.text));
      this.#tell(`${signal.kind}: ${signal.text}`);
    }
  }

  ask<Name extends keyof Person>(name: Name, ...values: Parameters<Person[Name]>): Promise<ReturnType<Person[Name]>> {
    this.#questions += 1;
    const id = this.#questions;
    const answered = new Promise<ReturnType<Person[Name]>>((resolve, reject) => {
      const alarm = setTimeout(() => reject(new Error('The app is busy and answers no more')), patience);
      this.#waiting.set(id, (value) => {
        clearTimeout(alarm);
        resolve(value as ReturnType<Person[Name]>);
      });
    });
    this.#do(`ask(${id}, ${JSON.stringify(name)}, ${JSON.stringify(values)})`);
    return Promise.race([answered, this.#over.promise]);
  }

  async #until(what: string, test: () => Promise<boolean>) {
    const end = Date.now() + patience;
    while (!(await test())) {
      if (Date.now() > end) throw new Error(`${what} in vain. The screen:\n  ${(await this.ask('read')).join('\n  ')}`);
      await pause(100);
    }
  }

  /** Waits for what is there to be read, in small or big letters. */
  async see(text: string) {
    const isThere = (line: string) => line.toLowerCase().includes(text);
    await this.#until(`Waited for "${text}"`, async () => (await this.ask('read')).some(isThere));
  }

  /** What comes from the back end may move a button away, or lock it, under the finger. */
  #isQuiet = () => this.#requests === 0 && Date.now() > this.#dealtWith + 300;

  /** By its words, its label or its test id, as soon as it can be pressed and the page has all its data. */
  async press(name: string) {
    await this.#until(`Waited to press "${name}"`, async () => this.#isQuiet() && (await this.ask('press', name)));
    // The same button counts presses within half a second as one.
    await pause(500);
  }

  async fill(name: string, text: string) {
    await this.#until(`Looked for the field "${name}"`, () => this.ask('fill', name, text));
  }

  /** A link arrives, once the page has all its data. */
  async follow(path: string) {
    await this.#until(`Waited to follow ${path}`, async () => this.#isQuiet());
    await this.ask('follow', linkTo(path));
    // A page that is still on its way in lets no other one past.
    await pause(1000);
  }

  async end() {
    clearTimeout(this.#alarm);
    this.#engine.end();
    await this.#backEnd.close();
  }
}

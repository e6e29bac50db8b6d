import { type Call, Refusal, Reply, refusal, type Shop } from './call.ts';

/** Letters that the back end would send; tests read them through `/_control`. */
export type Letter = { to: string; subject: string; text: string; link?: string };

/** The next answers of a route: "POST *oauth/token", where "*" stands for any text. */
export type Script = {
  route: string;
  /** How many calls it meets: one, unless said otherwise. */
  times?: number;
  /** In milliseconds; the call is then answered as usual, unless something else is scripted too. */
  delay?: number;
  status?: number;
  body?: unknown;
  expiredToken?: boolean;
  /** Ends the connection without an answer. */
  drop?: boolean;
  /**
   * The same, but only after the call has done its work. With a delay that work begins once the connection has ended. What
   * is scripted beside it comes in place of the answer.
   */
  loseAnswer?: boolean;
};

export type LogEntry = Pick<Call, 'method' | 'site' | 'path' | 'body'> & { query: string; status: number };

export type ControlCall = {
  /** A new shop, an empty log, no scripts, the real time. */
  reset?: boolean;
  next?: Script | Script[];
  /** Moves the shop's clock by milliseconds. */
  advance?: number;
};

export type ControlReply = { now: number; log: readonly LogEntry[]; letters: readonly Letter[]; books: Shop['books'] };

export class DroppedConnection extends Error {}

const longestLog = 2000;

const matches = (route: string, called: string): boolean =>
  new RegExp(`^${route.split('*').map(RegExp.escape).join('.*')}$`).test(called);

export class Control {
  #scripts: Script[] = [];
  #log: LogEntry[] = [];

  get log(): readonly LogEntry[] {
    return this.#log;
  }

  reset() {
    this.#scripts = [];
    this.#log = [];
  }

  script(next: Script | Script[]) {
    for (const script of [next].flat()) {
      if (typeof script.route !== 'string') throw refusal('ValidationError', 'A script needs a route');
      this.#scripts.push({ ...script });
    }
  }

  record({ method, site, path, query, body }: Call, status: number) {
    this.#log.push({ method, site, path, query: query.toString(), body, status });
    if (this.#log.length > longestLog) this.#log.shift();
  }

  /** The scripted answer, if this call is to get one, and whether the call's own gets lost. */
  async intervene(call: Call, hangUp: () => void): Promise<{ reply?: Reply; isLost?: boolean }> {
    const index = this.#scripts.findIndex(({ route }) => matches(route, `${call.method} ${call.path}`));
    const script = this.#scripts[index];
    if (!script) return {};
    script.times = (script.times ?? 1) - 1;
    if (script.times <= 0) this.#scripts.splice(index, 1);

    if (script.delay && script.loseAnswer) hangUp();
    if (script.delay) await new Promise((resolve) => setTimeout(resolve, script.delay));
    if (script.drop) throw new DroppedConnection();
    if (script.expiredToken) throw expiredToken();
    const isScripted = script.status !== undefined || script.body !== undefined;
    return {
      reply: isScripted ? new Reply(script.status ?? 200, script.body) : undefined,
      isLost: script.loseAnswer,
    };
  }
}

/** The gateway's words, by which the app knows that a new token will help. */
export const expiredToken = () => new Refusal(401, { error: 'Authentication denied.' });

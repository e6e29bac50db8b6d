import { type Call, Reply, refusal, type Shop } from './call.ts';

/** An e-mail that a real back end would send. Tests read it through `/_control`. */
export type SentEmail = { to: string; subject: string; text: string; link?: string };

/** Changes the next replies of a route such as "POST *oauth/token". "*" stands for any text. */
export type ReplyScript = {
  route: string;
  /** The number of requests that get this reply. The default is one. */
  times?: number;
  /** The back end waits for this number of milliseconds before it handles the request. */
  delay?: number;
  status?: number;
  body?: unknown;
  expiredToken?: boolean;
  /** Closes the connection without a reply. */
  drop?: boolean;
  /**
   * Handles the request, but the real reply is lost: the connection is closed, or the reply from `status` and `body` is
   * sent instead. With `delay`, the connection is closed at once, and the request is handled after the delay.
   */
  loseAnswer?: boolean;
};

export type LogEntry = Pick<Call, 'method' | 'site' | 'path' | 'body'> & { query: string; status: number };

export type ControlCall = {
  /** Starts again with a new shop, an empty log, no scripts and the real time. */
  reset?: boolean;
  next?: ReplyScript | ReplyScript[];
  /** Moves the shop's clock forward by this number of milliseconds. */
  advance?: number;
};

export type ControlReply = {
  now: number;
  log: readonly LogEntry[];
  emails: readonly SentEmail[];
  books: Shop['books'];
};

export class DroppedConnection extends Error {}

const maxLogLength = 2000;

const matchesRoute = (route: string, request: string): boolean =>
  new RegExp(`^${route.split('*').map(RegExp.escape).join('.*')}$`).test(request);

export class Control {
  #scripts: ReplyScript[] = [];
  #log: LogEntry[] = [];

  get log(): readonly LogEntry[] {
    return this.#log;
  }

  reset() {
    this.#scripts = [];
    this.#log = [];
  }

  addScripts(next: ReplyScript | ReplyScript[]) {
    for (const script of [next].flat()) {
      if (typeof script.route !== 'string') throw refusal('ValidationError', 'A script needs a route');
      this.#scripts.push({ ...script });
    }
  }

  logRequest({ method, site, path, query, body }: Call, status: number) {
    this.#log.push({ method, site, path, query: query.toString(), body, status });
    if (this.#log.length > maxLogLength) this.#log.shift();
  }

  /**
   * Applies the script for this request, if there is one. `reply` is the scripted reply. `isLost` means that the
   * request must be handled, but the real reply must not be sent.
   */
  async applyScript(call: Call, closeConnection: () => void): Promise<{ reply?: Reply; isLost?: boolean }> {
    const index = this.#scripts.findIndex(({ route }) => matchesRoute(route, `${call.method} ${call.path}`));
    const script = this.#scripts[index];
    if (!script) return {};
    script.times = (script.times ?? 1) - 1;
    if (script.times <= 0) this.#scripts.splice(index, 1);

    if (script.delay && script.loseAnswer) closeConnection();
    // `unref`, because a test process must be able to end before the delay is over.
    if (script.delay) await new Promise((resolve) => setTimeout(resolve, script.delay).unref());
    if (script.drop) throw new DroppedConnection();
    if (script.expiredToken) throw expiredTokenRefusal();
    const isScripted = script.status !== undefined || script.body !== undefined;
    return {
      reply: isScripted ? new Reply(script.status ?? 200, script.body) : undefined,
      isLost: script.loseAnswer,
    };
  }
}

/** The reply to an expired token. The app recognises it and renews the token. */
export const expiredTokenRefusal = () => refusal('InvalidTokenError', 'The access token has expired', 401);

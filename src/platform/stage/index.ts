import { type DialogButton, dialogQueue } from '@/platform/dialogs/dialogQueue';
import { createEmitter, createListeners, type Subscription } from '@/platform/events';
import { mask } from './mask';

export { mask } from './mask';

export type Call = { kind: string; op: string; args: unknown[]; at: number };
export type PanelButton = { kind: string; label: string; run: () => void };
export type DialogRequest<T> = {
  kind: string;
  op: string;
  args: unknown[];
  title: string;
  text?: string;
  choices: { label: string; answer: T | Error }[];
  /**
   * The answer in unit tests, which open no dialog, and in builds without the stage. For builds without the stage, it
   * must mean that the service is unavailable.
   */
  fallback: T | Error;
};

const maxRecordedCalls = 2000;
const isRunningInNode = Boolean(globalThis.process?.versions?.node);

const emitter = createEmitter();
const resetListeners = createListeners<void>();
const permanentAnswers = new Map<string, unknown>();
const queuedAnswers = new Map<string, unknown[]>();
let calls: Call[] = [];
let panelButtons: PanelButton[] = [];

const nameOf = (kind: string, op: string) => `${kind} ${op}`;

/** Records the call and returns its scripted answer, if there is one. */
function takeScriptedAnswer(kind: string, op: string, args: unknown[]): { answer: unknown } | undefined {
  if (!stage.isOn) return;
  stage.record(kind, op, args);
  const name = nameOf(kind, op);
  const queue = queuedAnswers.get(name);
  if (!queue?.length && !permanentAnswers.has(name)) return;
  const answer = queue?.length ? queue.shift() : permanentAnswers.get(name);
  return { answer: typeof answer === 'function' ? answer(...args) : answer };
}

function returnOrThrow<T>(answer: T | Error): T {
  if (answer instanceof Error) throw answer;
  return answer;
}

/**
 * Controls the simulated phone and the simulated outside services. Records the calls to them, and lets tests and
 * developers script their answers. In builds without the stage, nothing is recorded, and every answer is the fallback.
 */
export const stage = {
  isOn: __DEV__ || process.env.EXPO_PUBLIC_STAGE === '1',

  /** The parameters of the page's address, such as `os` in "?os=android". */
  start: Object.fromEntries(new URLSearchParams(globalThis.location?.search)) as Record<string, string>,

  calls: (kind?: string, op?: string): Call[] =>
    calls.filter((call) => (!kind || call.kind === kind) && (!op || call.op === op)),

  /**
   * Scripts the answer to all further calls: a value, an `Error` to reject with, or a function of the call's arguments.
   */
  scriptAnswer(kind: string, op: string, answer: unknown) {
    permanentAnswers.set(nameOf(kind, op), answer);
  },

  /** Scripts the answer to the next call only. Several answers form a queue. */
  scriptNextAnswer(kind: string, op: string, answer: unknown) {
    const name = nameOf(kind, op);
    queuedAnswers.set(name, [...(queuedAnswers.get(name) ?? []), answer]);
  },

  /** Sends an event as if the outside service had sent it. */
  emit(kind: string, event: string, payload?: unknown) {
    if (stage.isOn) emitter.emit(nameOf(kind, event), payload);
  },

  listen: <T = unknown>(kind: string, event: string, handler: (payload: T) => void): Subscription =>
    emitter.on(nameOf(kind, event), handler),

  reset() {
    permanentAnswers.clear();
    queuedAnswers.clear();
    calls = [];
    resetListeners.send();
  },

  /** Calls the handler on `reset`, so that a simulated service can reset its own state. */
  onReset: (handler: () => void): Subscription => resetListeners.add(handler),

  record(kind: string, op: string, args: unknown[]) {
    if (!stage.isOn) return;
    calls.push({ kind, op, args: mask(args), at: Date.now() });
    if (calls.length > maxRecordedCalls) calls.shift();
  },

  async answer<T>(kind: string, op: string, args: unknown[], fallback: T | Error): Promise<T> {
    const script = takeScriptedAnswer(kind, op, args);
    return returnOrThrow((await (script ? script.answer : fallback)) as T | Error);
  },

  answerSync<T>(kind: string, op: string, args: unknown[], fallback: T): T {
    const script = takeScriptedAnswer(kind, op, args);
    return returnOrThrow((script ? script.answer : fallback) as T | Error);
  },

  /**
   * For decisions of the shopper, such as a permission. Without a scripted answer, opens a dialog above everything and
   * waits for a button.
   */
  async ask<T>({ kind, op, args, title, text, choices, fallback }: DialogRequest<T>): Promise<T> {
    const script = takeScriptedAnswer(kind, op, args);
    if (script) return returnOrThrow((await script.answer) as T | Error);
    const auto = stage.start.auto ?? (isRunningInNode ? '1' : '0');
    if (!stage.isOn || auto === '1') return returnOrThrow(fallback);
    const chosenAnswer = await new Promise<T | Error>((choose) => {
      const buttons = choices.map(({ label, answer }): DialogButton => {
        // The back key presses the button with the "cancel" style, and so chooses the fallback.
        const style = answer === fallback ? 'cancel' : 'default';
        return { text: label, style, onPress: () => choose(answer) };
      });
      dialogQueue.open({ title, message: text, buttons });
    });
    return returnOrThrow(chosenAnswer);
  },

  /** Adds a button to the stage panel, or replaces the button with the same label. */
  addButton(kind: string, label: string, run: () => void) {
    if (!stage.isOn) return;
    panelButtons = [
      ...panelButtons.filter((button) => button.kind !== kind || button.label !== label),
      { kind, label, run },
    ];
  },

  buttons: (): readonly PanelButton[] => panelButtons,
};

if (stage.isOn) Object.assign(globalThis, { stage });

import { afterInteractions, beginInteraction } from '@/platform/device';
import { loadOrShowError, nextKey } from './layouts';
import { sendAppeared, sendDisappeared, sendEvent } from './listeners';
import { playMotion, prepareMotion } from './motion';
import {
  compareStates,
  emptyState,
  getAllScreens,
  getVisibleScreens,
  isMounted,
  type Screen,
  type State,
  withScreen,
} from './state';
import { closeKeyboard } from './system';
import type { CommandName, CommandParams, LayoutNode, Options } from './types';
import { getTransition, view } from './view';

/** Commands that run together, with one transition and one set of events. */
type Batch = { from: State; to: State; isInstant: boolean; finishCallbacks: (() => void)[] };

/** The state after all commands so far, including those that have not run yet. */
let requestedState = emptyState;
/** The state that is on the screen or is being drawn. */
let shownState = emptyState;
let batches: Batch[] = [];
let isRunning = false;
let isMountingTabs = false;

export const getRequestedState = () => requestedState;

async function runBatch({ to, isInstant, finishCallbacks }: Batch) {
  const before = shownState;
  shownState = to;
  // Closes the keyboard before the new screen is drawn, because a field in the new screen may open it again.
  if (getVisibleScreens(before)[0]?.key !== getVisibleScreens(to)[0]?.key) closeKeyboard();
  if (before.stacks[0]?.key !== to.stacks[0]?.key) {
    sendDisappeared(before, to);
    await view.draw({ state: shownState });
    sendAppeared(before, to);
  } else {
    // Skips the transition if further commands are already waiting.
    const motion = isInstant || batches.length ? undefined : prepareMotion(getTransition(before, to));
    const keepsOld = Boolean(motion) || compareStates(before, to).removed.length > 0;
    await view.draw({ state: shownState, before: keepsOld ? before : undefined, motion });
    if (motion) await playMotion();
    sendDisappeared(before, to);
    sendAppeared(before, to);
    if (keepsOld) await view.draw({ state: shownState });
  }
  for (const finish of finishCallbacks) finish();
}

async function runBatches() {
  if (isRunning) return;
  isRunning = true;
  const end = beginInteraction();
  // Waits for the other commands of the same tick, so that they join this batch.
  await null;
  for (let batch = batches.shift(); batch; batch = batches.shift()) await runBatch(batch);
  isRunning = false;
  end();
  await mountTabs();
}

/** Milliseconds before each further tab is mounted, so that the visible tab can load its data first. */
const tabDelay = 500;

/** Mounts the tabs that have not been visited yet, one at a time, so that they open fast. */
async function mountTabs() {
  if (isMountingTabs) return;
  isMountingTabs = true;
  const next = () => getAllScreens(requestedState).find(({ component }) => !component);
  while (next()) {
    await new Promise((resolve) => setTimeout(resolve, tabDelay));
    await afterInteractions();
    const screen = next();
    if (screen) await changeInPlace((state) => withScreen(state, screen.key, loadOrShowError));
  }
  isMountingTabs = false;
}

/** Changes the state in the next batch of commands. `finish` is called when all events of that batch have been sent. */
export function changeState(change: (state: State) => State, finish?: () => void, isInstant = false) {
  const from = requestedState;
  requestedState = change(from);
  for (const { key, component } of getVisibleScreens(requestedState))
    if (!component) requestedState = withScreen(requestedState, key, loadOrShowError);

  let batch = batches.at(-1);
  // If a screen is closed in the tick in which it was opened, the closing gets a batch of its own. Otherwise the screen
  // would never be mounted, and code that waits until it unmounts would wait for ever.
  const wouldMiss = (screen: Screen) =>
    batch && isMounted(from, screen) && !isMounted(batch.from, screen) && !isMounted(requestedState, screen);
  if (!batch || [...getAllScreens(from), ...from.overlays].some(wouldMiss)) {
    batch = { from, to: requestedState, isInstant, finishCallbacks: [] };
    batches.push(batch);
  }
  batch.to = requestedState;
  batch.isInstant ||= isInstant;
  if (finish) batch.finishCallbacks.push(finish);
  void runBatches();
}

/** Changes open screens without a transition and without events. Resolves when the change is drawn. */
export function changeInPlace(change: (state: State) => State): Promise<void> {
  requestedState = change(requestedState);
  shownState = change(shownState);
  batches = batches.map((batch) => ({ ...batch, from: change(batch.from), to: change(batch.to) }));
  const { state, before, motion } = view.current();
  return view.draw({ state: change(state), before: before && change(before), motion });
}

type CommandDetails = { componentId?: string; layout?: LayoutNode; options?: Options };

export function runCommand(
  commandName: CommandName,
  subject: CommandDetails,
  change: (state: State) => State,
): Promise<void> {
  const { options, ...rest } = subject;
  const params: CommandParams = { commandId: `${commandName}${nextKey()}`, ...rest };
  sendEvent('command', commandName, params);
  const isInstant = Object.values(options?.animations ?? {}).some((motion) => motion?.enabled === false);
  return new Promise((resolve) => {
    const finish = () => {
      sendEvent('commandCompleted', { commandId: params.commandId, commandName, params });
      resolve();
    };
    changeState(change, finish, isInstant);
  });
}

import { afterInteractions, beginInteraction } from '@/platform/device';
import { loadQuietly, nextKey } from './layouts';
import { send, tellAppeared, tellGone } from './listeners';
import { playMotion, prepareMotion } from './motion';
import { leaveField } from './outside';
import { allScreens, changeOf, isMounted, nothing, type Screen, type State, shownScreens, withScreen } from './state';
import type { CommandName, CommandParams, LayoutNode, Options } from './types';
import { motionOf, view } from './view';

/** Commands that are carried out together, with one transition and one round of events. */
type Batch = { from: State; to: State; isInstant: boolean; finish: (() => void)[] };

/** Where all commands given so far lead. */
let target = nothing;
/** What listeners know of. */
let settled = nothing;
let batches: Batch[] = [];
let isRunning = false;
let isFillingTabs = false;

export const current = () => target;

async function play({ to, isInstant, finish }: Batch) {
  const before = settled;
  settled = to;
  // Before anything new is drawn, which may have a field that takes the focus.
  if (shownScreens(before)[0]?.key !== shownScreens(to)[0]?.key) leaveField();
  if (before.stacks[0]?.key !== to.stacks[0]?.key) {
    tellGone(before, to);
    await view.draw({ state: settled });
    tellAppeared(before, to);
  } else {
    // Who has given the next command already doesn't wait for a transition.
    const motion = isInstant || batches.length ? undefined : prepareMotion(motionOf(before, to));
    const keepsOld = Boolean(motion) || changeOf(before, to).removed.length > 0;
    await view.draw({ state: settled, before: keepsOld ? before : undefined, motion });
    if (motion) await playMotion();
    tellGone(before, to);
    tellAppeared(before, to);
    if (keepsOld) await view.draw({ state: settled });
  }
  for (const done of finish) done();
}

async function run() {
  if (isRunning) return;
  isRunning = true;
  const end = beginInteraction();
  // What else is asked for in this tick goes along.
  await null;
  for (let batch = batches.shift(); batch; batch = batches.shift()) await play(batch);
  isRunning = false;
  end();
  await fillTabs();
}

/** The tab in front gets its data first. */
const headStart = 500;

/** Mounts the tabs that nobody has visited yet, one at a time, so that the first visit is quick. */
async function fillTabs() {
  if (isFillingTabs) return;
  isFillingTabs = true;
  const next = () => allScreens(target).find(({ component }) => !component);
  while (next()) {
    await new Promise((resolve) => setTimeout(resolve, headStart));
    await afterInteractions();
    const screen = next();
    if (screen) await alter((state) => withScreen(state, screen.key, loadQuietly));
  }
  isFillingTabs = false;
}

/** Moves to another state in one of the next rounds; `finish` is called when everybody has heard of it. */
export function go(change: (state: State) => State, finish?: () => void, isInstant = false) {
  const from = target;
  target = change(from);
  for (const { key, component } of shownScreens(target)) if (!component) target = withScreen(target, key, loadQuietly);

  let batch = batches.at(-1);
  // A screen that goes at once is still mounted once: somebody may wait for its unmounting.
  const wouldMiss = (screen: Screen) =>
    batch && isMounted(from, screen) && !isMounted(batch.from, screen) && !isMounted(target, screen);
  if (!batch || [...allScreens(from), ...from.overlays].some(wouldMiss)) {
    batch = { from, to: target, isInstant, finish: [] };
    batches.push(batch);
  }
  batch.to = target;
  batch.isInstant ||= isInstant;
  if (finish) batch.finish.push(finish);
  void run();
}

/** Changes screens where they stand, without waiting for a transition. Resolves when it is drawn. */
export function alter(change: (state: State) => State): Promise<void> {
  target = change(target);
  settled = change(settled);
  batches = batches.map((batch) => ({ ...batch, from: change(batch.from), to: change(batch.to) }));
  const { state, before, motion } = view.current();
  return view.draw({ state: change(state), before: before && change(before), motion });
}

type Subject = { componentId?: string; layout?: LayoutNode; options?: Options };

export function command(commandName: CommandName, subject: Subject, change: (state: State) => State): Promise<void> {
  const { options, ...rest } = subject;
  const params: CommandParams = { commandId: `${commandName}${nextKey()}`, ...rest };
  send('command', commandName, params);
  const isInstant = Object.values(options?.animations ?? {}).some((motion) => motion?.enabled === false);
  return new Promise((resolve) => {
    const finish = () => {
      send('commandCompleted', { commandId: params.commandId, commandName, params });
      resolve();
    };
    go(change, finish, isInstant);
  });
}

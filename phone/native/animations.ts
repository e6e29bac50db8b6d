import { startTimer, stopTimer } from './clock.ts';
import type { Module } from './modules.ts';
import { ignoreCall, reportFault } from './signals.ts';

type Node = {
  type: string;
  outputType?: string | null;
  outputRange?: unknown[];
  transforms?: { type: string; property: string; value?: unknown }[];
};
type Config = { toValue?: number; iterations?: number; frames?: number[] };

/** The phone can only animate numbers. With a text such as "50%", a view loses its position, or the app crashes. */
function check({ type, outputType, outputRange = [], transforms = [] }: Node) {
  const texts = type === 'interpolation' && !outputType ? outputRange : transforms.map(({ value }) => value);
  if (texts.some((value) => typeof value === 'string'))
    reportFault(`The phone can't animate ${JSON.stringify(outputType === undefined ? transforms : outputRange)}`);
}

type End = { finished: boolean; value?: number };
const running = new Map<number, { timer: number; told: (end: End) => void }>();

/** The app's script sends no frames for a spring animation. It takes about as long as this number of frames. */
const springFrames = { length: 30 };

function start(id: number, _tag: number, config: Config, told: (end: End) => void) {
  const { toValue, iterations, frames = springFrames } = config;
  const time = (frames.length * 1000) / 60;
  const timer = iterations === -1 ? 0 : startTimer(() => end(id, { finished: true, value: toValue }), time);
  running.set(id, { timer, told });
}

function end(id: number, how: End) {
  const run = running.get(id);
  if (!run) return;
  running.delete(id);
  stopTimer(run.timer);
  run.told(how);
}

/** The phone runs animations by itself, and only tells the app's script when one ends. */
export const animations: Module = {
  createAnimatedNode: (_tag: number, node: Node) => check(node),
  startAnimatingNode: start,
  stopAnimation: (id: number) => end(id, { finished: false }),
  getValue: (_tag: number, told: (value: number) => void) => told(0),
  queueAndExecuteBatchedOperations: null,
  ...Object.fromEntries(
    [
      'updateAnimatedNodeConfig',
      'startOperationBatch',
      'finishOperationBatch',
      'connectAnimatedNodes',
      'disconnectAnimatedNodes',
      'setAnimatedNodeValue',
      'setAnimatedNodeOffset',
      'flattenAnimatedNodeOffset',
      'extractAnimatedNodeOffset',
      'connectAnimatedNodeToView',
      'connectAnimatedNodeToShadowNodeFamily',
      'disconnectAnimatedNodeFromView',
      'restoreDefaultValues',
      'dropAnimatedNode',
      'addAnimatedEventToView',
      'removeAnimatedEventFromView',
      'startListeningToAnimatedNodeValue',
      'stopListeningToAnimatedNodeValue',
      'addListener',
      'removeListeners',
    ].map((name) => [name, ignoreCall]),
  ),
};

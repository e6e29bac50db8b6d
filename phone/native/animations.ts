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
function checkNode({ type, outputType, outputRange = [], transforms = [] }: Node) {
  const texts = type === 'interpolation' && !outputType ? outputRange : transforms.map(({ value }) => value);
  if (texts.some((value) => typeof value === 'string'))
    reportFault(`The phone can't animate ${JSON.stringify(outputType === undefined ? transforms : outputRange)}`);
}

type AnimationResult = { finished: boolean; value?: number };
const runningAnimations = new Map<number, { timer: number; callback: (end: AnimationResult) => void }>();

/**
 * React Native sends no frames for a spring animation. This is the number of frames that such an animation usually
 * takes.
 */
const springFrames = { length: 30 };

function startAnimation(id: number, _tag: number, config: Config, callback: (end: AnimationResult) => void) {
  const { toValue, iterations, frames = springFrames } = config;
  const time = (frames.length * 1000) / 60;
  const timer = iterations === -1 ? 0 : startTimer(() => endAnimation(id, { finished: true, value: toValue }), time);
  runningAnimations.set(id, { timer, callback });
}

function endAnimation(id: number, how: AnimationResult) {
  const run = runningAnimations.get(id);
  if (!run) return;
  runningAnimations.delete(id);
  stopTimer(run.timer);
  run.callback(how);
}

/** The phone runs animations by itself, and only tells the app's script when one ends. */
export const animations: Module = {
  createAnimatedNode: (_tag: number, node: Node) => checkNode(node),
  startAnimatingNode: startAnimation,
  stopAnimation: (id: number) => endAnimation(id, { finished: false }),
  getValue: (_tag: number, callback: (value: number) => void) => callback(0),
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

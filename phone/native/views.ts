import { startTimer } from './clock.ts';
import { checkProps, checkTextParent } from './faults.ts';
import { measuring } from './measuring.ts';
import { frame, insets } from './modules.ts';
import { ignoreCall, reportError } from './signals.ts';

export type Props = Readonly<Record<string, unknown>>;
export type Node = { tag: number; name: string; props: Props; instance: unknown; children: Node[] };

type Handler = (instance: unknown, event: string, payload: unknown) => void;

// React's numbers for the priority of an event.
const urgent = 2;
const usual = 32;

let handle: Handler = ignoreCall;
let urgency = usual;
let rootViews: Node[] = [];
let byTag = new Map<number, Node>();
const laidOut = new Set<number>();

export const getRootViews = () => rootViews;

export function sendViewEvent({ tag, instance }: Node, event: string, payload: object = {}, isUrgent = true) {
  urgency = isUrgent ? urgent : usual;
  try {
    handle(byTag.get(tag)?.instance ?? instance, event, { target: tag, ...payload });
  } catch (error) {
    reportError(event, error);
  }
  urgency = usual;
}

const place = { x: 0, y: 0, width: frame.width };
const layouts: Record<string, [event: string, payload: object]> = {
  RNCSafeAreaProvider: ['topInsetsChange', { insets, frame }],
  RCTScrollView: ['topLayout', { layout: { ...place, height: 700 } }],
};

/** Tells a new view its size, if the view listens for it. */
function reportSize(node: Node) {
  if (laidOut.has(node.tag)) return;
  laidOut.add(node.tag);
  const [event, payload] = layouts[node.name] ?? ['topLayout', { layout: { ...place, height: 60 } }];
  if (node.props.onLayout || event === 'topInsetsChange') startTimer(() => sendViewEvent(node, event, payload, false));
}

function setRootViews(root: Node[]) {
  rootViews = root;
  byTag = new Map();
  const visit = (node: Node, parent?: Node) => {
    byTag.set(node.tag, node);
    checkTextParent(node, parent);
    reportSize(node);
    for (const child of node.children) visit(child, node);
  };
  for (const node of root) visit(node);
}

/** React only sends the props that have changed. The value `null` removes a prop. */
const mergeProps = (props: Props, changes: Props) =>
  Object.fromEntries(Object.entries({ ...props, ...changes }).filter(([, value]) => value !== null));

const copy = (node: Node, changes?: Props | null, children = node.children): Node => {
  if (changes) checkProps(node.name, changes);
  return { ...node, props: changes ? mergeProps(node.props, changes) : node.props, children };
};

/** The native side of React Native's renderer. */
export const uiManager = {
  ...measuring,
  createNode(tag: number, name: string, _root: number, props: Props | null, instance: unknown): Node {
    return copy({ tag, name, props: {}, instance, children: [] }, props);
  },
  cloneNode: (node: Node) => copy(node, undefined, [...node.children]),
  cloneNodeWithNewChildren: (node: Node, children: Node[] = []) => copy(node, undefined, children),
  cloneNodeWithNewProps: (node: Node, changes: Props | null) => copy(node, changes),
  cloneNodeWithNewChildrenAndProps: (node: Node, ...given: [Props | null] | [Node[], Props | null]) =>
    given.length === 2 ? copy(node, given[1], given[0]) : copy(node, given[0], []),
  createChildSet: (): Node[] => [],
  appendChild(parent: Node, child: Node) {
    parent.children.push(child);
    return parent;
  },
  appendChildToSet: (set: Node[], child: Node) => void set.push(child),
  completeRoot: (_root: number, set: Node[]) => setRootViews(set),
  registerEventHandler(handler: Handler) {
    handle = handler;
  },
  configureNextLayoutAnimation: (_config: unknown, ended: () => void) => void startTimer(ended, 30),
  findShadowNodeByTag_DEPRECATED: (tag: number) => byTag.get(tag) ?? null,
  findNodeAtPoint: ignoreCall,
  dispatchCommand: ignoreCall,
  sendAccessibilityEvent: ignoreCall,
  setIsJSResponder: ignoreCall,
  unstable_DefaultEventPriority: usual,
  unstable_DiscreteEventPriority: urgent,
  unstable_ContinuousEventPriority: 8,
  unstable_IdleEventPriority: 268435456,
  unstable_getCurrentEventPriority: () => urgency,
};

import { startTimer } from './clock.ts';
import { checkProps, checkTextParent } from './faults.ts';
import { measuring } from './measuring.ts';
import { frame, insets } from './modules.ts';
import { ignoreCall, reportError } from './signals.ts';

export type Props = Readonly<Record<string, unknown>>;
export type Node = { tag: number; name: string; props: Props; instance: unknown; children: Node[] };

type Handler = (instance: unknown, event: string, payload: unknown) => void;

// React's numbers for the priority of an event.
const urgentPriority = 2;
const defaultPriority = 32;

let handleEvent: Handler = ignoreCall;
let currentPriority = defaultPriority;
let rootViews: Node[] = [];
let nodesByTag = new Map<number, Node>();
let parentsByTag = new Map<number, Node>();
const nodesWithSize = new Set<number>();

export const getRootViews = () => rootViews;

export function sendViewEvent({ tag, instance }: Node, event: string, payload: object = {}, isUrgent = true) {
  currentPriority = isUrgent ? urgentPriority : defaultPriority;
  try {
    handleEvent(nodesByTag.get(tag)?.instance ?? instance, event, { target: tag, ...payload });
  } catch (error) {
    reportError(event, error);
  }
  currentPriority = defaultPriority;
}

function isInside({ tag }: Node, holder: Node): boolean {
  const parent = parentsByTag.get(tag);
  return parent !== undefined && (parent.tag === holder.tag || isInside(parent, holder));
}

/** React Native calls these functions to find the views around a touched view, which can react to the touch as well. */
export const viewTree = {
  getParentNode: ({ tag }: Node) => parentsByTag.get(tag)?.instance ?? null,
  /** Returns the browsers' numbers for "contained by" and "contains". */
  compareDocumentPosition: (node: Node, other: Node) => (isInside(other, node) ? 16 : isInside(node, other) ? 8 : 0),
};

const viewPosition = { x: 0, y: 0, width: frame.width };
const layoutEvents: Record<string, [event: string, payload: object]> = {
  RNCSafeAreaProvider: ['topInsetsChange', { insets, frame }],
  RCTScrollView: ['topLayout', { layout: { ...viewPosition, height: 700 } }],
};

/** Tells a new view its size, if the view listens for it. */
function reportSize(node: Node) {
  if (nodesWithSize.has(node.tag)) return;
  nodesWithSize.add(node.tag);
  const [event, payload] = layoutEvents[node.name] ?? ['topLayout', { layout: { ...viewPosition, height: 60 } }];
  if (node.props.onLayout || event === 'topInsetsChange') startTimer(() => sendViewEvent(node, event, payload, false));
}

function setRootViews(root: Node[]) {
  rootViews = root;
  nodesByTag = new Map();
  parentsByTag = new Map();
  const visit = (node: Node, parent?: Node) => {
    nodesByTag.set(node.tag, node);
    if (parent) parentsByTag.set(node.tag, parent);
    checkTextParent(node, parent);
    reportSize(node);
    for (const child of node.children) visit(child, node);
  };
  for (const node of root) visit(node);
}

/** React only sends the props that have changed. The value `null` removes a prop. */
const mergeProps = (props: Props, changes: Props) =>
  Object.fromEntries(Object.entries({ ...props, ...changes }).filter(([, value]) => value !== null));

const copyNode = (node: Node, changes?: Props | null, children = node.children): Node => {
  if (changes) checkProps(node.name, changes);
  return { ...node, props: changes ? mergeProps(node.props, changes) : node.props, children };
};

/** The native side of React Native's renderer. */
export const uiManager = {
  ...measuring,
  ...viewTree,
  createNode(tag: number, name: string, _root: number, props: Props | null, instance: unknown): Node {
    return copyNode({ tag, name, props: {}, instance, children: [] }, props);
  },
  cloneNode: (node: Node) => copyNode(node, undefined, [...node.children]),
  cloneNodeWithNewChildren: (node: Node, children: Node[] = []) => copyNode(node, undefined, children),
  cloneNodeWithNewProps: (node: Node, changes: Props | null) => copyNode(node, changes),
  cloneNodeWithNewChildrenAndProps: (node: Node, ...args: [Props | null] | [Node[], Props | null]) =>
    args.length === 2 ? copyNode(node, args[1], args[0]) : copyNode(node, args[0], []),
  createChildSet: (): Node[] => [],
  appendChild(parent: Node, child: Node) {
    parent.children.push(child);
    return parent;
  },
  appendChildToSet: (set: Node[], child: Node) => void set.push(child),
  completeRoot: (_root: number, set: Node[]) => setRootViews(set),
  registerEventHandler(handler: Handler) {
    handleEvent = handler;
  },
  configureNextLayoutAnimation: (_config: unknown, ended: () => void) => void startTimer(ended, 30),
  findShadowNodeByTag_DEPRECATED: (tag: number) => nodesByTag.get(tag) ?? null,
  findNodeAtPoint: ignoreCall,
  dispatchCommand: ignoreCall,
  sendAccessibilityEvent: ignoreCall,
  setIsJSResponder: ignoreCall,
  unstable_DefaultEventPriority: defaultPriority,
  unstable_DiscreteEventPriority: urgentPriority,
  unstable_ContinuousEventPriority: 8,
  unstable_IdleEventPriority: 268435456,
  unstable_getCurrentEventPriority: () => currentPriority,
};

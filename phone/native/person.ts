import { leaveApp, returnToApp } from './appStatus.ts';
import { answerDialog, getOpenDialog } from './dialogs.ts';
import { emit } from './events.ts';
import { frame } from './modules.ts';
import { isAndroid, settings } from './signals.ts';
import { getRootViews, type Node, sendViewEvent } from './views.ts';

// Everything that a person can see on the phone, and do with it.

const isHidden = ({ props }: Node) =>
  props.importantForAccessibility === 'no-hide-descendants' ||
  props.accessibilityElementsHidden === true ||
  props.display === 'none';

const isField = ({ name }: Node) => /TextInput/.test(name);
const getText = ({ name, props, children }: Node): string =>
  name === 'RCTRawText' ? String(props.text) : children.map(getText).join('');

/** A view with its parents. The nearest parent comes first. */
type VisibleView = { node: Node; holders: Node[] };

function getVisibleViews(): VisibleView[] {
  const views: VisibleView[] = [];
  const visit = (node: Node, holders: Node[]) => {
    if (isHidden(node)) return;
    views.push({ node, holders });
    for (const child of node.children) visit(child, [node, ...holders]);
  };
  for (const node of getRootViews()) visit(node, []);
  return views;
}

const getNames = (node: Node) => [
  node.props.accessibilityLabel,
  node.props.placeholder,
  node.name === 'RCTText' ? getText(node) : undefined,
  node.props.testID,
];

/** Returns the view with this name. If there are several, returns the one in front. */
const findView = (name: string, test: (node: Node) => boolean = () => true) =>
  getVisibleViews().findLast(({ node }) => test(node) && getNames(node).includes(name));

/** True for the views around all screens and modal windows. On iPhones, they react to gestures, but not to taps. */
const isGestureArea = ({ props }: Node) => Boolean(props.onAccessibilityEscape);

const isPressable = (node: Node) =>
  !isGestureArea(node) &&
  Boolean(
    node.props.onClick || node.props.onResponderRelease || node.props.onStartShouldSetResponder || node.props.focusable,
  );

/** Touches go through a view with `pointerEvents: 'none'` to the view below. */
const ignoresTouches = ({ node, holders }: VisibleView) =>
  [node, ...holders].some(({ props }) => props.pointerEvents === 'none');

const isDisabled = ({ props }: Node) => {
  const state = props.accessibilityState as { disabled?: boolean; busy?: boolean } | undefined;
  return Boolean(state?.disabled || state?.busy);
};

/**
 * Returns where a touch lands. Buttons with the same name have the same place on every screen, just as "Back" is always
 * in its corner.
 */
function getTouchPosition(node: Node) {
  const name = String(getNames(node).find(Boolean) ?? getText(node));
  return [...name].reduce((sum, letter) => (sum * 31 + letter.charCodeAt(0)) % 700, 7);
}

function createFinger(node: Node) {
  const pageY = getTouchPosition(node);
  const finger = { identifier: 1, pageX: 10, pageY, locationX: 5, locationY: 5, force: 1, target: node.tag };
  let timestamp = Date.now();
  const send = (event: string, isDown = true) => {
    timestamp += 1;
    const touch = { ...finger, timestamp };
    sendViewEvent(node, event, { ...touch, touches: isDown ? [touch] : [], changedTouches: [touch] });
  };
  return {
    press: () => send('topTouchStart'),
    moveRight(distance: number) {
      finger.pageX += distance;
      send('topTouchMove');
    },
    lift: () => send('topTouchEnd', false),
  };
}

function touch(node: Node) {
  const finger = createFinger(node);
  finger.press();
  finger.lift();
}

const scrollPosition = {
  contentOffset: { x: -1, y: 0 },
  contentSize: { width: 2 * frame.width, height: 700 },
  layoutMeasurement: { width: frame.width, height: 700 },
  zoomScale: 1,
};
const findRow = ({ holders }: VisibleView) => holders.find(({ props }) => props.alwaysBounceHorizontal);

/** Swipes to the right from the left edge. A row around the view scrolls with the finger, as soon as it may. */
function swipeFromEdge(view: VisibleView) {
  const finger = createFinger(view.node);
  const row = findRow(view);
  finger.press();
  // On an iPhone, scroll views begin to scroll after 10 points.
  finger.moveRight(9);
  if (row) sendViewEvent(row, 'topScroll', scrollPosition);
  finger.moveRight(200);
  finger.lift();
}

let changeCount = 0;

function enterText(field: Node, text: string) {
  changeCount += 1;
  sendViewEvent(field, 'topFocus');
  sendViewEvent(field, 'topChange', { text, eventCount: changeCount });
  sendViewEvent(field, 'topEndEditing', { text });
  sendViewEvent(field, 'topBlur');
}

const roles = new Set(['button', 'link', 'tab', 'checkbox', 'radio', 'switch', 'menuitem', 'imagebutton']);
const getRole = ({ props }: Node) => String(props.role ?? props.accessibilityRole ?? '');

/** `press` and `fill` return whether the action was possible. */
export const person = {
  read(): string[] {
    const dialog = getOpenDialog();
    if (dialog) return [dialog.text, ...Object.keys(dialog.buttons)];
    return getVisibleViews().flatMap(({ node, holders }) => {
      if (holders.some(({ name }) => name === 'RCTText')) return [];
      if (node.name === 'RCTText') return [getText(node)];
      if (isField(node)) return [`[${getNames(node).find(Boolean)}: ${node.props.text ?? ''}]`];
      return node.props.accessibilityLabel ? [`<${node.props.accessibilityLabel}>`] : [];
    });
  },

  press(name: string): boolean {
    if (getOpenDialog()) return answerDialog(name);
    const view = findView(name);
    const target = view && [view.node, ...view.holders].find(isPressable);
    if (!target || isDisabled(target) || ignoresTouches(view)) return false;
    touch(target);
    return true;
  },

  fill(name: string, text: string): boolean {
    const field = findView(name, isField)?.node;
    if (!field || getOpenDialog()) return false;
    enterText(field, text);
    return true;
  },

  /** Presses a button or fills in a field, chosen by a number from 0 to 1. Returns its name. */
  pressAny(chance: number): string {
    const pick = <Item>(items: Item[]) => items[Math.floor(chance * items.length)];
    const dialog = getOpenDialog();
    if (dialog) {
      const name = pick(Object.keys(dialog.buttons)) ?? '';
      answerDialog(name);
      return name;
    }
    const views = getVisibleViews().filter(
      (view) =>
        !ignoresTouches(view) && ((roles.has(getRole(view.node)) && !isDisabled(view.node)) || isField(view.node)),
    );
    // If the screen has no button, this taps the view in front. In a video, for example, the tap shows the buttons
    // again.
    const node = (pick(views) ?? getVisibleViews().findLast((view) => !ignoresTouches(view) && isPressable(view.node)))
      ?.node;
    if (!node) return '';
    if (isField(node)) enterText(node, chance > 0.5 ? '94110' : 'Sam');
    else touch(node);
    return String(getNames(node).find(Boolean) ?? getText(node));
  },

  isAtTabs: () => !getOpenDialog() && getVisibleViews().some(({ node }) => getRole(node) === 'tab'),

  follow: (url: string) => emit('url', { url }),
  /** Presses the Back key, or swipes from the left edge of an iPhone. */
  goBack() {
    // Here, system dialogs ignore the Back key. A modal window handles it itself.
    if (getOpenDialog()) return;
    const views = getVisibleViews();
    const window = views.findLast(({ node }) => /ModalHostView/.test(node.name))?.node;
    if (isAndroid && window) sendViewEvent(window, 'topRequestClose');
    else if (isAndroid) emit('hardwareBackPress');
    else {
      const places = views.filter(
        (view) => view.node.name !== 'RCTRawText' && view.holders.some(isGestureArea) && !ignoresTouches(view),
      );
      // A row that scrolls sideways is the hardest place, because it reacts to the same swipe.
      const place = places.findLast(findRow) ?? places.at(-1);
      if (place) swipeFromEdge(place);
    }
  },
  leave: leaveApp,
  comeBack: returnToApp,
  /** The data that stays on the phone after the app has ended. */
  readStorage: () => ({ stored: settings.stored, secure: settings.secure }),
};

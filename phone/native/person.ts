import { answer, question } from './dialogs.ts';
import { emit } from './events.ts';
import { comeBack, leave } from './life.ts';
import { fire, type Node, screen } from './views.ts';
import { settings } from './wire.ts';

// What a person can see on the phone, and do with it.

const isHidden = ({ props }: Node) =>
  props.importantForAccessibility === 'no-hide-descendants' ||
  props.accessibilityElementsHidden === true ||
  props.display === 'none';

const isField = ({ name }: Node) => /TextInput/.test(name);
const textOf = ({ name, props, children }: Node): string =>
  name === 'RCTRawText' ? String(props.text) : children.map(textOf).join('');

/** A view and its parents, the nearest first. */
type Seen = { node: Node; holders: Node[] };

function seen(): Seen[] {
  const found: Seen[] = [];
  const visit = (node: Node, holders: Node[]) => {
    if (isHidden(node)) return;
    found.push({ node, holders });
    for (const child of node.children) visit(child, [node, ...holders]);
  };
  for (const node of screen()) visit(node, []);
  return found;
}

const namesOf = (node: Node) => [
  node.props.accessibilityLabel,
  node.props.placeholder,
  node.name === 'RCTText' ? textOf(node) : undefined,
  node.props.testID,
];

/** Returns the view in front if several have this name. */
const find = (name: string, test: (node: Node) => boolean = () => true) =>
  seen().findLast(({ node }) => test(node) && namesOf(node).includes(name));

const takesPresses = ({ props }: Node) =>
  Boolean(props.onClick || props.onResponderRelease || props.onStartShouldSetResponder || props.focusable);

/** Touches go through such a view to the one below. */
const isOutOfReach = ({ node, holders }: Seen) =>
  [node, ...holders].some(({ props }) => props.pointerEvents === 'none');

const isOff = ({ props }: Node) => {
  const state = props.accessibilityState as { disabled?: boolean; busy?: boolean } | undefined;
  return Boolean(state?.disabled || state?.busy);
};

/**
 * Returns where a touch lands. Buttons with the same name have the same place on every screen, just as "Back" is always
 * in its corner.
 */
function placeOf(node: Node) {
  const name = String(namesOf(node).find(Boolean) ?? textOf(node));
  return [...name].reduce((sum, letter) => (sum * 31 + letter.charCodeAt(0)) % 700, 7);
}

function touch(node: Node) {
  const pageY = placeOf(node);
  const finger = { identifier: 1, pageX: 10, pageY, locationX: 5, locationY: 5, force: 1, target: node.tag };
  const tell = (event: string, touches: object[]) =>
    fire(node, event, {
      ...finger,
      timestamp: Date.now(),
      touches,
      changedTouches: [{ ...finger, timestamp: Date.now() }],
    });
  tell('topTouchStart', [finger]);
  tell('topTouchEnd', []);
}

let changes = 0;

function enter(field: Node, text: string) {
  changes += 1;
  fire(field, 'topFocus');
  fire(field, 'topChange', { text, eventCount: changes });
  fire(field, 'topEndEditing', { text });
  fire(field, 'topBlur');
}

const roles = new Set(['button', 'link', 'tab', 'checkbox', 'radio', 'switch', 'menuitem', 'imagebutton']);
const roleOf = ({ props }: Node) => String(props.role ?? props.accessibilityRole ?? '');

/** Each action returns whether it was possible, or what it has found. */
export const person = {
  read(): string[] {
    const asked = question();
    if (asked) return [asked.text, ...Object.keys(asked.buttons)];
    return seen().flatMap(({ node, holders }) => {
      if (holders.some(({ name }) => name === 'RCTText')) return [];
      if (node.name === 'RCTText') return [textOf(node)];
      if (isField(node)) return [`[${namesOf(node).find(Boolean)}: ${node.props.text ?? ''}]`];
      return node.props.accessibilityLabel ? [`<${node.props.accessibilityLabel}>`] : [];
    });
  },

  press(name: string): boolean {
    if (question()) return answer(name);
    const found = find(name);
    const target = found && [found.node, ...found.holders].find(takesPresses);
    if (!target || isOff(target) || isOutOfReach(found)) return false;
    touch(target);
    return true;
  },

  fill(name: string, text: string): boolean {
    const field = find(name, isField)?.node;
    if (!field || question()) return false;
    enter(field, text);
    return true;
  },

  /** Presses or fills in something on the screen, chosen by a number from 0 to 1. Returns its name. */
  pressAny(chance: number): string {
    const pick = <Item>(items: Item[]) => items[Math.floor(chance * items.length)];
    const asked = question();
    if (asked) {
      const name = pick(Object.keys(asked.buttons)) ?? '';
      answer(name);
      return name;
    }
    const views = seen().filter(
      (one) => !isOutOfReach(one) && ((roles.has(roleOf(one.node)) && !isOff(one.node)) || isField(one.node)),
    );
    // Without any button on the screen, this taps the view in front. That brings back the buttons of a video.
    const node = (pick(views) ?? seen().findLast((one) => !isOutOfReach(one) && takesPresses(one.node)))?.node;
    if (!node) return '';
    if (isField(node)) enter(node, chance > 0.5 ? '94110' : 'Sam');
    else touch(node);
    return String(namesOf(node).find(Boolean) ?? textOf(node));
  },

  isAtTabs: () => !question() && seen().some(({ node }) => roleOf(node) === 'tab'),

  follow: (url: string) => emit('url', { url }),
  goBack() {
    // The phone's own questions ignore the Back key, and a modal window handles it itself.
    if (question()) return;
    const window = seen().findLast(({ node }) => /ModalHostView/.test(node.name))?.node;
    if (window) fire(window, 'topRequestClose');
    else emit('hardwareBackPress');
  },
  leave,
  comeBack,
  /** The data that stays on the phone after the app has ended. */
  kept: () => ({ stored: settings.stored, secure: settings.secure }),
};

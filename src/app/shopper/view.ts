import type { App, Element } from './phone';

type Props = Record<string, unknown> & { accessibilityState?: { disabled?: boolean; busy?: boolean } };

const isInaccessible = (props: Props) =>
  props['aria-hidden'] === true || props.accessibilityElementsHidden === true || props.pointerEvents === 'none';

const getElementText = (element: Element): string =>
  element.children.map((child) => (typeof child === 'string' ? child : getElementText(child))).join(' ');

const getControlName = (element: Element) => {
  const { testID, ...props } = element.props;
  const text = props['aria-label'] || props.accessibilityLabel || getElementText(element).trim();
  return `${String(text).slice(0, 50)} [${testID ?? ''}]`;
};

export type Control = { name: string; element: Element };

/** What a person finds on the screen: texts, buttons, fields, and whether something is still loading. */
export function readScreen({ container }: App) {
  const [buttons, fields]: [Control[], Control[]] = [[], []];
  const busy: string[] = [];
  /** The web page that is open: its address, or its text if it is a bank's form. */
  let page: string | undefined;
  const texts: string[] = [];
  (function visit(element: Element) {
    const props: Props = element.props;
    if (isInaccessible(props)) return;
    const { disabled, busy: isBusy } = props.accessibilityState ?? {};
    const isOff = disabled || props['aria-disabled'] === true || props.disabled === true;
    if (isBusy || props['aria-busy'] === true || element.type === 'ActivityIndicator')
      busy.push(getControlName(element));
    if (element.type === 'iframe') page = String(props.src ?? props.srcDoc);
    if (element.type === 'TextInput') {
      if (props.editable !== false) fields.push({ name: getControlName(element), element });
    } else if (typeof props.onClick === 'function' && !isOff) buttons.push({ name: getControlName(element), element });
    for (const child of element.children)
      if (typeof child === 'string') texts.push(child);
      else visit(child);
  })(container);
  return { buttons, fields, busy, page, text: texts.join(' ') };
}

export type View = ReturnType<typeof readScreen>;

import { type ComponentProps, useLayoutEffect, useState } from 'react';
import {
  Text as BaseText,
  type GestureResponderEvent,
  type KeyDownEvent,
  type TextInstance,
  type TextLayoutEvent,
} from 'react-native';
import { assignRef } from './assignRef';

type Props = ComponentProps<typeof BaseText>;
type Line = { text: string; x: number; y: number; width: number; height: number };

/** Returns the lines into which the browser has broken the text, based on the position of every character. */
function linesOf(element: HTMLElement): Line[] {
  const box = element.getBoundingClientRect();
  const range = document.createRange();
  const walker = document.createTreeWalker(element, NodeFilter.SHOW_TEXT);
  const lines: Line[] = [];
  for (let node = walker.nextNode(); node; node = walker.nextNode()) {
    const text = node.nodeValue ?? '';
    for (let at = 0; at < text.length; at += 1) {
      range.setStart(node, at);
      range.setEnd(node, at + 1);
      const rect = range.getClientRects()[0];
      const line = lines.at(-1);
      if (!rect) {
        if (line) line.text += text[at];
        continue;
      }
      const [x, y] = [rect.left - box.left, rect.top - box.top];
      if (line && y < line.y + line.height / 2) {
        line.text += text[at];
        line.width = Math.max(line.width, x + rect.width - line.x);
        line.height = Math.max(line.height, rect.height);
      } else lines.push({ text: text[at] ?? '', x, y, width: rect.width, height: rect.height });
    }
  }
  return lines;
}

function MeasuredText({ onTextLayout, numberOfLines, ref, ...props }: Props) {
  const [element, setElement] = useState<HTMLElement | null>(null);
  useLayoutEffect(() => {
    if (!element) return;
    const watcher = new ResizeObserver(() => {
      const lines = linesOf(element).slice(0, numberOfLines || undefined);
      onTextLayout?.({ nativeEvent: { lines } } as TextLayoutEvent);
    });
    watcher.observe(element);
    return () => watcher.disconnect();
  }, [element, numberOfLines, onTextLayout]);
  return (
    <BaseText
      {...props}
      numberOfLines={numberOfLines}
      ref={(node: TextInstance | null) => {
        setElement(node as unknown as HTMLElement | null);
        assignRef(ref, node);
      }}
    />
  );
}

/** Lets the Enter key press a link. Otherwise, a text in the browser reacts only to clicks. */
const createEnterKeyProps = (press: NonNullable<Props['onPress']>): object => ({
  onKeyDown(event: KeyDownEvent) {
    if (event.nativeEvent.key !== 'Enter') return;
    event.preventDefault();
    press(event as unknown as GestureResponderEvent);
  },
});

/**
 * Browsers do not report the lines of a text. Measuring them takes time, so it happens only if `onTextLayout` is set.
 */
export function Text(props: Props) {
  const { role, onPress, onTextLayout } = props;
  const keys = role === 'link' && onPress && createEnterKeyProps(onPress);
  return onTextLayout ? <MeasuredText {...props} {...keys} /> : <BaseText {...props} {...keys} />;
}

/**
 * The browser would write what it does not know into the page, and React complains of it. It would also squeeze an icon
 * beside a long text, and draw it below a button's background, which phones don't.
 */
export function drawnProps<Props extends { accessible?: boolean; style?: unknown }>({
  accessible: _,
  ...props
}: Props) {
  return { ...props, style: [{ flexShrink: 0, position: 'relative' }, props.style] };
}

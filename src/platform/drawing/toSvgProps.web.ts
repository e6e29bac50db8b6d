/**
 * Removes `accessible`, because React warns about attributes that browsers do not know. The added style prevents
 * browsers from squeezing an icon beside a long text, and from drawing it behind a button's background.
 */
export function toSvgProps<Props extends { accessible?: boolean; style?: unknown }>({
  accessible: _,
  ...props
}: Props) {
  return { ...props, style: [{ flexShrink: 0, position: 'relative' }, props.style] };
}

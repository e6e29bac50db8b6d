/** The browser would write what it does not know into the page, and React complains of it. */
export function drawnProps<Props extends { accessible?: boolean }>({ accessible: _, ...props }: Props) {
  return props;
}

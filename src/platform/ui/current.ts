/** Of several links, menu entries or choices, the one that is open: browsers call it current, phones selected. */
export const current = (isCurrent: boolean): object => ({
  'aria-current': isCurrent,
  accessibilityState: { selected: isCurrent },
});

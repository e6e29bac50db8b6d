/**
 * Props for the selected one of several links, menu entries or choices. Browsers call it "current", phones "selected".
 */
export const selectedProps = (isCurrent: boolean): object => ({
  'aria-current': isCurrent,
  accessibilityState: { selected: isCurrent },
});

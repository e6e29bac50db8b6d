/** Does nothing. For promises whose failure does not matter, unused results and empty handlers. */
export const ignore = () => {};

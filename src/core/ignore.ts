/** Does nothing. Pass this where a function is required, for example to ignore the failure of a promise. */
export const ignore = () => {};

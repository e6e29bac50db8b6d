/** For promises whose failure changes nothing here, replies that nobody reads and handlers with nothing to do. */
export const ignore = () => {};

/** Returns the props unchanged. Only the browser needs different ones. */
export const toSvgProps = <Props extends object>(props: Props): Props => props;

/** Returns the props for the SVG library. Only the browser needs other ones. */
export const toSvgProps = <Props extends object>(props: Props): Props => props;

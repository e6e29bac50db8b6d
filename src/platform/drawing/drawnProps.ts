/** What a drawing gets of the properties it was given. */
export const drawnProps = <Props extends object>(props: Props): Props => props;

/** Holes are left where something was nothing. */
const readKnown = (_name: string, value: unknown) =>
  Array.isArray(value) ? value.filter(() => true) : (value ?? undefined);

/** Some services write "null" for what they don't know. For the app it is simply not there. */
export const withoutNulls = <Reply>(reply: Reply): Reply => JSON.parse(JSON.stringify(reply), readKnown);

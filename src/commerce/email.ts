/** An address as shops take it: a name, which may stand in quotes, and a domain or a number in brackets. */
export const emailRegex =
  /^(([^<>()[\]\\.,;:\s@"]+(\.[^<>()[\]\\.,;:\s@"]+)*)|(".+"))@((\[\d{1,3}\.\d{1,3}\.\d{1,3}\.\d{1,3}])|(([a-z\-\d]+\.)+[a-z]{2,}))$/i;

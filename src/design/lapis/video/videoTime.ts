const padToTwoDigits = (value: number) => String(value).padStart(2, '0');

/** Returns minutes and whole seconds, such as "01:05". */
export function formatSeconds(seconds: number) {
  const minutes = Math.floor(seconds / 60);
  return `${padToTwoDigits(minutes)}:${padToTwoDigits(Math.floor(seconds - 60 * minutes))}`;
}

export const formatMilliseconds = (milliseconds: number) => formatSeconds(milliseconds / 1000);

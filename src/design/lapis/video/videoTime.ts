const twoDigits = (value: number) => String(value).padStart(2, '0');

/** Minutes and whole seconds. */
export function formatSeconds(seconds: number) {
  const minutes = Math.floor(seconds / 60);
  return `${twoDigits(minutes)}:${twoDigits(Math.floor(seconds - 60 * minutes))}`;
}

export const formatMilliseconds = (milliseconds: number) => formatSeconds(milliseconds / 1000);

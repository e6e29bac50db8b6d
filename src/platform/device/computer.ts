/**
 * Where the local back end runs: on this phone, as a cable or an emulator makes it look, unless the build names the
 * address of a computer.
 */
export const computer = process.env.EXPO_PUBLIC_BACKEND_HOST || 'localhost';

/** The address of a picture or a film as the phone finds it. */
export const fromComputer = (url: string): string => url.replace(/^http:\/\/localhost(?=[:/])/, `http://${computer}`);

import type { Screen } from './types';

export const pathForScreen = ({ path }: Screen, name: string) => path ?? `/_s/${name}/`;

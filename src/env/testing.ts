import { environments, setEnvironment } from '.';

/** Switches a test to another environment, which may belong to another edition. */
export function enterEnvironment(name: string) {
  const environment = environments[name];
  if (!environment) throw new Error(`There is no environment ${name}`);
  setEnvironment(environment);
}

import { environments, setEnvironment } from '.';

/** A test goes on in another environment, and so maybe in another edition. */
export function enterEnvironment(name: string) {
  const environment = environments[name];
  if (!environment) throw new Error(`There is no environment ${name}`);
  setEnvironment(environment);
}

import { editions } from '../scripts/editions.ts';
import { findBundle } from './build.ts';
import { SimulatedPhone } from './phone.ts';
import { operatingSystems, type System } from './types.ts';

type RunOptions = {
  /** The folder with the bundles. */
  folder: string;
  /** The systems and environments to test, such as "ios" and "vka_local". By default all of them. */
  names?: readonly string[];
  /** The path of the link that starts the app. */
  link?: string;
  act: (phone: SimulatedPhone, env: string, name: string) => Promise<unknown>;
  /** Called with a line of text for each event. */
  log?: (text: string) => void;
};

async function runPhone(system: System, env: string, { folder, link, act, log }: RunOptions): Promise<boolean> {
  const name = `${system} ${env}`;
  const phone = await SimulatedPhone.start({
    system,
    env,
    bundle: findBundle(folder, system),
    link,
    log: (text) => log?.(`${name}: ${text}`),
  });
  await act(phone, env, name).catch((error: Error) => phone.faults.push(error.message));
  await phone.end();
  for (const fault of phone.faults) console.error(`${name}: ${fault}`);
  if (phone.faults.length === 0) console.log(`${name}: no faults`);
  return phone.faults.length === 0;
}

/** Runs `act` for each edition on each system, all at the same time. */
export async function runPhones(settings: RunOptions): Promise<{ passed: number; failed: number }> {
  const choose = <Name extends string>(all: readonly Name[]) => {
    const named = all.filter((name) => settings.names?.includes(name));
    return named.length > 0 ? named : all;
  };
  const environments = choose(Object.values(editions));
  const runs = choose(operatingSystems).flatMap((system) => environments.map((env) => runPhone(system, env, settings)));
  const ends = await Promise.all(runs);
  const passed = ends.filter(Boolean).length;
  return { passed, failed: ends.length - passed };
}

import { existsSync } from 'node:fs';
import { join } from 'node:path';
import { parseArgs } from 'node:util';
import { editions } from '../scripts/editions.ts';
import { project } from '../scripts/tools.ts';
import { buildForPhones, bundleIn } from './build.ts';
import { pressAnything } from './monkey.ts';
import { SimulatedPhone } from './phone.ts';
import { systems } from './types.ts';
import { visit } from './visits.ts';

const { values, positionals } = parseArgs({
  allowPositionals: true,
  options: {
    /** The link that starts the app, such as /cart. */
    link: { type: 'string' },
    /** For how many seconds something is pressed at random. */
    monkey: { type: 'string' },
    /** The same number presses the same things. */
    seed: { type: 'string', default: '1' },
    /** Runs what was built last. */
    again: { type: 'boolean' },
    /** Tells all that happens, requests included. */
    all: { type: 'boolean' },
  },
});

const chosen = <Name extends string>(names: readonly Name[]) => {
  const named = names.filter((name) => positionals.includes(name));
  return named.length > 0 ? named : names;
};

const folder = join(project, 'dist-phones');
if (!(values.again && existsSync(folder)) && !(await buildForPhones(folder, systems))) process.exit(1);

async function play(system: (typeof systems)[number], env: string): Promise<boolean> {
  const name = `${system} ${env}`;
  const phone = await SimulatedPhone.start({
    system,
    env,
    bundle: bundleIn(folder, system),
    link: values.link && `vell://app${values.link}`,
    tell: (text) => values.all && console.log(`${name}: ${text}`),
  });
  try {
    if (process.env.X) for (const s of process.env.X.split(';')) { const [a='',b='']=s.split(':'); if(a==='p') await phone.press(b); if(a==='w') await new Promise((g)=>setTimeout(g,Number(b))); if(a==='r') console.log((await phone.ask('read')).join(' | ')); if(a==='f') await phone.follow(b);}
    else if (values.monkey) await pressAnything(phone, Number(values.monkey), Number(values.seed), console.log);
    else await visit(phone, env);
  } catch (error) {
    phone.faults.push((error as Error).message);
  }
  await phone.end();
  for (const fault of phone.faults) console.error(`${name}: ${fault}`);
  console.log(`${name}: ${phone.faults.length === 0 ? 'well' : `${phone.faults.length} faults`}`);
  return phone.faults.length === 0;
}

const runs = chosen(systems).flatMap((system) => chosen(Object.values(editions)).map((env) => play(system, env)));
process.exitCode = (await Promise.all(runs)).every(Boolean) ? 0 : 1;

import { existsSync } from 'node:fs';
import { join } from 'node:path';
import { parseArgs } from 'node:util';
import { projectFolder } from '../scripts/tools.ts';
import { buildForPhones } from './build.ts';
import { pressRandomButtons } from './monkey.ts';
import { runPhones } from './runPhones.ts';
import { orderAndBrowse, signIn } from './shoppers.ts';
import { operatingSystems } from './types.ts';

const { values, positionals } = parseArgs({
  allowPositionals: true,
  options: {
    /** With `monkey`: the path of the link that starts the app, such as /cart. */
    link: { type: 'string' },
    /** Presses random buttons for this many seconds, instead of placing an order. */
    monkey: { type: 'string' },
    /** With `monkey`: the start value of the random choices. */
    seed: { type: 'string', default: '1' },
    /** Uses the last build instead of creating a new one. */
    again: { type: 'boolean' },
    /** Prints everything that happens, including requests. */
    all: { type: 'boolean' },
  },
});

const folder = join(projectFolder, 'dist/phones');
if (!(values.again && existsSync(folder)) && !(await buildForPhones(folder, operatingSystems))) process.exit(1);

const { monkey, seed, link, all } = values;
const { failed } = await runPhones({
  folder,
  link,
  names: positionals,
  log: all ? console.log : undefined,
  async act(phone, env, name) {
    if (!monkey) return orderAndBrowse(phone, env);
    // With a link, the app starts at the linked screen and not at the sign-in.
    if (!link) await signIn(phone, env);
    await pressRandomButtons(phone, Number(monkey), Number(seed), (text) => console.log(`${name}: ${text}`));
  },
});
process.exitCode = failed ? 1 : 0;

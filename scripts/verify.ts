import { spawnSync } from 'node:child_process';
import { mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { buildForPhones } from '../phone/build.ts';
import { runPhones } from '../phone/runPhones.ts';
import { orderAndBrowse } from '../phone/shoppers.ts';
import { operatingSystems } from '../phone/types.ts';
import { ensureChromium } from './chromium.ts';
import { findImportFaults } from './imports.ts';
import { exitsWithoutError, projectFolder, startTool } from './tools.ts';

type Count = { passed: number; failed: number };
type Step = { name: string; run: () => Promise<boolean | Count> };

const isQuick = process.argv.includes('--quick');
const folder = mkdtempSync(join(tmpdir(), 'vells-'));
process.on('exit', () => rmSync(folder, { recursive: true, force: true }));

const runTool = (...[name, args, options]: Parameters<typeof startTool>) =>
  exitsWithoutError(startTool(name, args, options));
const allSucceed = async (runs: Promise<boolean>[]) => (await Promise.all(runs)).every(Boolean);

// The bundles go to the temporary folder, so that several test runs can work at the same time.
const phoneFolder = join(folder, 'phones');
const browserFolder = join(folder, 'browser');
const buildForBrowsers = () =>
  runTool('expo', ['export', '--output-dir', browserFolder, '--platform', 'web'], { env: { EXPO_PUBLIC_STAGE: '1' } });

/** Unit tests that start the whole app again and again, which takes minutes. */
const slowSuites = ['src/app/shopper/', 'src/ui/purchase/interruptedPayment', 'src/ui/purchase/lastOrder'];

/** Makes Jest run only the quick tests for what was changed since the work left the main branch. */
function getQuickTestArgs() {
  const { status } = spawnSync('git', ['rev-parse', '--verify', '--quiet', 'origin/HEAD'], { cwd: projectFolder });
  return ['--changedSince', status === 0 ? 'origin/HEAD' : 'main', '--testPathIgnorePatterns', ...slowSuites];
}

/** Reads the report of a test runner. If the runner fails without a failed test, that counts as one failure. */
function readReport<T>(hasSucceeded: boolean, file: string, countTests: (report: T) => Count): Count {
  const { passed, failed } = countTests(JSON.parse(readFileSync(file, 'utf8')) as T);
  return { passed, failed: hasSucceeded ? failed : Math.max(failed, 1) };
}

const steps: Step[] = [
  {
    name: 'Types',
    run: () =>
      allSucceed(
        ['tsconfig.json', 'tsconfig.web.json', 'tsconfig.node.json'].map((file) => runTool('tsc', ['-p', file])),
      ),
  },
  { name: 'Lint and format', run: () => runTool('biome', ['check', '--error-on-warnings']) },
  {
    name: 'Imports',
    run: async () => {
      const faults = findImportFaults(projectFolder);
      for (const fault of faults) console.error(fault);
      return faults.length === 0;
    },
  },
  {
    name: 'Unit tests',
    run: async () => {
      const report = join(folder, 'jest.json');
      // `--silent`, because tests of failures log thousands of lines, which would hide the reason of a failed test.
      const args = ['--silent', '--json', '--outputFile', report, ...(isQuick ? getQuickTestArgs() : [])];
      const hasSucceeded = await runTool('jest', args, { stdio: ['ignore', 'ignore', 'inherit'] });
      return readReport<{ numPassedTests: number; numFailedTests: number }>(hasSucceeded, report, (run) => ({
        passed: run.numPassedTests,
        failed: run.numFailedTests,
      }));
    },
  },
];

const slowSteps: Step[] = [
  {
    name: 'Bundles for Android, iOS and the browser',
    run: () => allSucceed([buildForPhones(phoneFolder, operatingSystems), buildForBrowsers()]),
  },
  {
    name: "An order on simulated phones, in the phones' script engine",
    run: () => runPhones({ folder: phoneFolder, act: orderAndBrowse }),
  },
  {
    name: 'Browser tests',
    run: async () => {
      ensureChromium();
      const report = join(folder, 'playwright.json');
      const env = { APP_FOLDER: browserFolder, PLAYWRIGHT_JSON_OUTPUT_NAME: report };
      const hasSucceeded = await runTool('playwright', ['test', '--reporter', 'list,json'], { env });
      return readReport<{ stats: Record<'expected' | 'unexpected' | 'flaky', number> }>(
        hasSucceeded,
        report,
        ({ stats }) => ({
          passed: stats.expected + stats.flaky,
          failed: stats.unexpected,
        }),
      );
    },
  },
];

const total: Count = { passed: 0, failed: 0 };
for (const { name, run } of isQuick ? steps : [...steps, ...slowSteps]) {
  console.log(`\n${name}`);
  const result = await run().catch((error: Error) => {
    console.error(error.message);
    return false;
  });
  const { passed, failed } = typeof result === 'boolean' ? { passed: Number(result), failed: Number(!result) } : result;
  total.passed += passed;
  total.failed += failed;
  if (failed) break;
}
console.log(`\n${total.passed} passed, ${total.failed} failed`);
process.exitCode = total.failed ? 1 : 0;

import { ended, startTool } from './tools.ts';

process.exitCode = (await ended(startTool('expo', process.argv.slice(2)))) ? 0 : 1;

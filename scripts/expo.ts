import { exitsWithoutError, startTool } from './tools.ts';

process.exitCode = (await exitsWithoutError(startTool('expo', process.argv.slice(2)))) ? 0 : 1;

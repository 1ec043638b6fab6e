// npm run check: runs only the fast checks.
import { printTotalsAndExit, runQuickChecks } from './runChecks.mjs';
import { installPackages } from './tools.mjs';

installPackages();
printTotalsAndExit(await runQuickChecks());

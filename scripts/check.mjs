// npm run check: the quick part of the tests.
import { finish, quickChecks } from './checks.mjs';
import { installPackages } from './tools.mjs';

installPackages();
finish(await quickChecks());

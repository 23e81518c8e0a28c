// Before commands that need the packages from their first line.
import { install } from './setup.mjs';

await install();

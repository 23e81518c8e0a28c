// Runs before commands that need the packages at once.
import { install } from './setup.mjs';

await install();

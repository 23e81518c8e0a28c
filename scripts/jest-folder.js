const { mkdtempSync, rmSync } = require('node:fs');
const { tmpdir } = require('node:os');
const { join } = require('node:path');

/**
 * Creates one folder for all temporary files of the tests, and deletes it at the end of the run.
 */
module.exports = () => {
  const folder = mkdtempSync(join(tmpdir(), 'brivano-tests-'));
  process.env.TMPDIR = folder;
  process.once('exit', () => rmSync(folder, { recursive: true, force: true }));
};

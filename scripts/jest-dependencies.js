const { readdirSync, readFileSync } = require('node:fs');
const { join } = require('node:path');

/**
 * The local server finds its areas by reading their folder. Jest, which looks for imports, is told
 * here, so that it runs the tests of the server when an area has changed.
 */
const areas = readdirSync(join(__dirname, '../local-server/areas')).filter(
  (name) => !name.includes('.test.'),
);

module.exports = {
  getCacheKey: () => [readFileSync(__filename), areas].join(),
  extract(code, _path, findImports) {
    const imports = findImports(code);
    if (code.includes('findAreas(join(')) {
      for (const name of areas) imports.add(`./areas/${name}`);
    }
    return imports;
  },
};

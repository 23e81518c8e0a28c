import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';

/** Returns the code in a folder of the project. Paths have "/" on every system. */
export function sourcesIn(folder: string) {
  const root = join(__dirname, '..', folder);
  return readdirSync(root, { recursive: true, encoding: 'utf8' })
    .filter((name) => /\.tsx?$/.test(name))
    .map((name) => ({
      file: `${folder}/${name.replaceAll('\\', '/')}`,
      text: readFileSync(join(root, name), 'utf8'),
    }));
}

/** Returns the code in a folder without its tests. */
export const codeIn = (folder: string) =>
  sourcesIn(folder).filter(({ file }) => !/\.test\.tsx?$/.test(file));

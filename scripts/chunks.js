const { createHash } = require('node:crypto');
const { relative } = require('node:path');

/**
 * How a module ends: its own id, and the ids of those that it needs, `null` for an optional package
 * that isn't there.
 */
const END =
  /,(\d+),(\[(?:[\d,]|null)*\]|\{"(?:0|paths)":[^{}]*(?:\{[^{}]*\})?\})\);?\s*(?:__r\(\d+\);\s*|\/\/#.*\s*)*$/;

const MODULES = /\n(?=__d\()/;

const FILE = /(_expo\/static\/js\/web\/[^"'\s]+-)[0-9a-f]{32}\.js/g;

/** What a file of its own must save over copies, in bytes. */
const WORTH = 20_000;

/** What one more request costs a visitor, told in bytes. */
const REQUEST = 4_000;

/** Changes with every release: the names of other files, and the settings of the build. */
const CHANGING = /"paths":\{|get manifest\(\)/;

/** From here on what changes with every release gets a file of its own, in bytes. */
const LARGE = 100_000;

/** The app's own modules are numbered from here on. */
const FIRST_OWN = 10_000;

/**
 * Expo gathers the modules that two screens share in one file, which every visitor loads first:
 * with hundreds of screens that is most of the app. Here a screen brings what it needs, less what
 * was certainly loaded before it: in pieces that it shares with others, whose digits follow its
 * address (`platform/pieces.web.ts` fetches them), or as a copy, where a piece isn't worth its
 * request. A module that comes twice is taken once.
 *
 * Each file is named by its content, so that a new release costs members what has changed.
 */
function spreadCommon(artifacts) {
  const scripts = artifacts.filter(({ type }) => type === 'js');
  const common = scripts.find(({ filename }) => filename.includes('/__common-'));
  if (!common) return;
  const shared = modulesOf(common);
  const files = scripts
    .filter((script) => script !== common)
    .map((script) => ({ script, ...reach(modulesOf(script), shared) }));
  const atStart = new Set(
    files.flatMap(({ script, needs }) => (script.metadata.isAsync ? [] : [...needs])),
  );
  const source = (ids) => ids.map((id) => shared.get(id).source).join('\n');

  const before = loadedBefore(files, atStart);
  const later = files.filter(({ script }) => script.metadata.isAsync);
  for (const file of later) {
    const known = before.get(file.script.filename) ?? atStart;
    file.missing = [...file.needs].filter((id) => !known.has(id));
  }
  // What the first page opens brings all in one request, and nothing that it doesn't need.
  const first = new Set(
    files.flatMap(({ script, opens }) => (script.metadata.isAsync ? [] : [...opens])),
  );
  const pieces = piecesOf(
    later.filter(({ script }) => !first.has(script.filename)),
    shared,
  );
  const pieceWith = (text) => ({
    ...later[0].script,
    filename: common.filename.replace('__common', 'shared'),
    source: text,
  });
  for (const piece of pieces) piece.file = pieceWith(source(piece.ids));
  /** The pieces of each file. */
  const brings = new Map();
  for (const { script, missing } of later) {
    const own = pieces.filter(({ users }) => users.has(script));
    const brought = new Set(own.flatMap(({ ids }) => ids));
    script.source += `\n${source(missing.filter((id) => !brought.has(id)))}`;
    brings.set(
      script,
      own.map(({ file }) => file),
    );
  }
  common.source = source([...atStart]);
  if (atStart.size === 0) remove(common, artifacts);
  const start = scripts.find(({ filename }) => filename.includes('metro-runtime'));
  for (const script of scripts) {
    const changing = takeChanging(script);
    if (script.metadata.isAsync && changing) brings.get(script).push(pieceWith(changing));
    else if (changing) start.source += `\n${changing}`;
  }
  const added = new Set([...brings.values()].flat());
  artifacts.push(...added);
  rename([...scripts, ...added], brings);
}

/** Takes what changes with every release out of a large file, which browsers then keep. */
function takeChanging(script) {
  if (script.source.length < LARGE) return '';
  const modules = script.source.split(MODULES);
  // The last one also starts the app.
  const changing = modules.filter((one) => CHANGING.test(one) && !/^__r\(/m.test(one));
  script.source = modules.filter((one) => !changing.includes(one)).join('\n');
  return changing.join('\n');
}

/** What several files lack, by who needs it. */
function piecesOf(files, shared) {
  const users = new Map();
  for (const { script, missing } of files) {
    for (const id of missing) users.set(id, [...(users.get(id) ?? []), script]);
  }
  const groups = new Map();
  for (const [id, scripts] of users) {
    const key = scripts.map(({ filename }) => filename).join();
    const group = groups.get(key) ?? { ids: [], size: 0, users: new Set(scripts) };
    group.ids.push(id);
    group.size += shared.get(id).source.length;
    groups.set(key, group);
  }
  const worth = [...groups.values()].filter(({ size, users }) => size * (users.size - 1) >= WORTH);
  return joined(worth);
}

/** Joins pieces as long as the requests that this saves outweigh what comes without need. */
function joined(pieces) {
  let best = { gain: 0 };
  for (const one of pieces) {
    for (const other of pieces.slice(pieces.indexOf(one) + 1)) {
      const both = [...one.users].filter((user) => other.users.has(user)).length;
      const idle = one.size * (other.users.size - both) + other.size * (one.users.size - both);
      const gain = REQUEST * both - idle;
      if (gain > best.gain) best = { gain, one, other };
    }
  }
  const { one, other } = best;
  if (!one) return pieces;
  const both = {
    ids: [...one.ids, ...other.ids],
    size: one.size + other.size,
    users: new Set([...one.users, ...other.users]),
  };
  return joined([...pieces.filter((piece) => piece !== one && piece !== other), both]);
}

function remove(script, artifacts) {
  artifacts.splice(artifacts.indexOf(script), 1);
  for (const { metadata } of artifacts) {
    metadata.requires = metadata.requires?.filter((file) => file !== script.filename);
  }
}

/** The modules of a file by id, with the ids that each needs and the files that it may open. */
function modulesOf({ source }) {
  const modules = new Map();
  for (const module of source.split(MODULES)) {
    // What the bundler puts before the first module stays where it is.
    if (!module.startsWith('__d(')) continue;
    const [, id, written] = END.exec(module) ?? [];
    if (!id) throw new Error(`A module ends in an unknown way: ${module.slice(-200)}`);
    const { paths = {}, ...ids } = JSON.parse(written);
    modules.set(Number(id), {
      source: module,
      needs: Object.values(ids).filter((needed) => needed !== null && !(needed in paths)),
      opens: Object.values(paths).map((path) => path.slice(1)),
    });
  }
  return modules;
}

/** What a file needs of the shared modules, directly or through others, and what it may open. */
function reach(own, shared) {
  const needs = new Set();
  const opens = new Set();
  const waiting = [...own.values()];
  for (const module of waiting) {
    for (const file of module.opens) opens.add(file);
    for (const id of module.needs) {
      if (!shared.has(id) || needs.has(id)) continue;
      needs.add(id);
      waiting.push(shared.get(id));
    }
  }
  return { needs, opens };
}

/** For each file the shared modules that came with whatever opened it, whoever that was. */
function loadedBefore(files, atStart) {
  const before = new Map();
  for (let changed = true; changed; ) {
    changed = false;
    for (const { script, needs, opens } of files) {
      const brought = new Set([...(before.get(script.filename) ?? atStart), ...needs]);
      for (const file of opens) {
        const known = before.get(file);
        const sure = known ? new Set([...known].filter((id) => brought.has(id))) : brought;
        if (known?.size === sure.size) continue;
        before.set(file, sure);
        changed = true;
      }
    }
  }
  return before;
}

/**
 * The names tell browsers what they may keep, so they change with the content, and with the names
 * that stand in it.
 */
function rename(files, brings) {
  const byName = new Map(files.map((file) => [file.filename, file]));
  const namedIn = ({ source }) =>
    [...source.matchAll(FILE)]
      .map(([name]) => byName.get(name))
      .flatMap((file) => (file ? [file, ...(brings.get(file) ?? [])] : []));
  const digits = new Map(files.map((file) => [file, digestOf(file, namedIn)]));
  const nameOf = (file) => file.filename.replace(FILE, `$1${digits.get(file)}.js`);
  const names = new Map(files.map((file) => [file.filename, nameOf(file)]));
  const renamed = (name) => names.get(name) ?? name;
  const addressOf = (name) => {
    const pieces = brings.get(byName.get(name)) ?? [];
    return [renamed(name), pieces.map((piece) => digits.get(piece)).join('.')]
      .filter(Boolean)
      .join('#');
  };
  for (const file of files) file.source = file.source.replace(FILE, addressOf);
  for (const file of files) {
    file.filename = nameOf(file);
    file.metadata = { ...file.metadata, requires: file.metadata.requires?.map(renamed) };
  }
}

function digestOf(file, namedIn) {
  const all = new Set([file]);
  const hash = createHash('md5');
  // It grows meanwhile: files can name each other.
  for (const one of all) {
    hash.update(one.source.replace(FILE, '$1'));
    for (const named of namedIn(one)) all.add(named);
  }
  return hash.digest('hex').slice(0, 8);
}

/**
 * Packages are numbered in turn, the app's own modules by their paths: a new one leaves the numbers
 * of the others as they are, and with them the files.
 */
function numberModules(root) {
  const numbers = new Map();
  const taken = new Set();
  let packages = 0;
  return (path) => {
    if (numbers.has(path)) return numbers.get(path);
    let number = packages;
    if (path.startsWith(root) && !path.includes('node_modules')) {
      const digest = createHash('md5').update(relative(root, path)).digest();
      number = FIRST_OWN + (digest.readUInt32LE() % (9 * FIRST_OWN));
      while (taken.has(number)) number += 1;
    } else packages += 1;
    taken.add(number);
    numbers.set(path, number);
    return number;
  };
}

module.exports = { numberModules, spreadCommon };

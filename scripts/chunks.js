const { createHash } = require('node:crypto');

/**
 * How a module ends: its own id, and the ids of those that it needs, `null` for an optional package
 * that isn't there.
 */
const END =
  /,(\d+),(\[(?:[\d,]|null)*\]|\{"(?:0|paths)":[^{}]*(?:\{[^{}]*\})?\})\);?\s*(?:__r\(\d+\);\s*|\/\/#.*\s*)*$/;

const FILE = /(_expo\/static\/js\/web\/[^"'\s]+-)[0-9a-f]{32}\.js/g;

/**
 * Expo gathers the modules that two screens share in one file, which every visitor loads first:
 * with hundreds of screens that is most of the app. Here each file brings what it needs instead,
 * less what was certainly loaded before it. A module that comes twice is taken once.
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
  for (const { script, needs } of files) {
    const known = before.get(script.filename) ?? atStart;
    const missing = [...needs].filter((id) => !known.has(id));
    if (script.metadata.isAsync) script.source += `\n${source(missing)}`;
  }
  common.source = source([...atStart]);
  if (atStart.size === 0) remove(common, artifacts);
  rename(scripts);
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
  for (const module of source.split(/\n(?=__d\()/)) {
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

/** The names tell browsers what they may keep, so they change with the content. */
function rename(scripts) {
  const digest = (text) => createHash('md5').update(text).digest('hex');
  const release = digest(scripts.map(({ source }) => source).join());
  const renamed = (text) =>
    text.replace(FILE, (name, start) => `${start}${digest(`${release}${name}`)}.js`);
  for (const script of scripts) {
    script.source = renamed(script.source);
    script.filename = renamed(script.filename);
    script.metadata.requires = script.metadata.requires?.map(renamed);
  }
}

module.exports = { spreadCommon };

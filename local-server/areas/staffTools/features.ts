/*
 * Answers the staff calls that show the map of features. Loading the module turns the map into
 * replies once: chapters with positional ids and counts, then a flat list of features that the
 * search and the invariant counts share. The routes read these constants and never the world, so a
 * changed map shows once the module is loaded again.
 */
import { textParam } from '@/local-server/kernel/params';
import { type RpcRoutes, staff } from '@/local-server/kernel/routes';
import { CHAPTERS, type Feature, INVARIANTS } from './map';

/**
 * Ids are built from positions, so the first feature of the first epic in chapter 3 gets 30101 and
 * its epic 301.
 */
const chapters = CHAPTERS.map(({ epics, ...chapter }, index) => ({
  id: index + 1,
  ...chapter,
  epic_count: epics.length,
  feature_count: epics.reduce((sum, { features }) => sum + features.length, 0),
  epics: epics.map(({ name, features }, epicIndex) => ({
    id: (index + 1) * 100 + epicIndex + 1,
    name,
    feature_count: features.length,
    features: features.map((feature, featureIndex) => ({
      id: (index + 1) * 10_000 + (epicIndex + 1) * 100 + featureIndex + 1,
      ...featureReply(feature),
    })),
  })),
}));

function featureReply({ name, status, journey, costs, gives, ladder, keeps = [] }: Feature) {
  return {
    name,
    status,
    journey_id: journey,
    currency_in: costs,
    currency_out: gives,
    feeds_ladder: ladder,
    invariants: keeps.map((code) => ({ code })),
  };
}

const allFeatures = chapters.flatMap(({ name: chapter, epics }) =>
  epics.flatMap(({ name: epic, features }) =>
    features.map((feature) => ({ ...feature, chapter, epic })),
  ),
);

const invariants = INVARIANTS.map((invariant, index) => ({
  id: index + 1,
  ...invariant,
  feature_count: allFeatures.filter((one) =>
    one.invariants.some(({ code }) => code === invariant.code),
  ).length,
}));

export const featureRoutes: RpcRoutes = {
  '/api/spec/chapters': staff(() => ({ success: true, chapters })),
  '/api/spec/invariants': staff(() => ({ success: true, invariants })),
  '/api/spec/search': staff((_, params) => {
    const query = textParam(params, 'query', 200).toLowerCase();
    const results = allFeatures.filter(({ name, journey_id, epic }) =>
      [name, journey_id, epic].some((text) => text?.toLowerCase().includes(query)),
    );
    // Any text includes the empty text, so without this choice an empty query would return the
    // whole list.
    return { success: true, results: query ? results : [] };
  }),
};

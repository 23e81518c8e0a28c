import type { ShareCatalogue } from './catalogue';
import { ours } from './ours';
import { together } from './people';
import { work } from './work';

const CATALOGUES: ReadonlyMap<unknown, ShareCatalogue> = new Map(
  [...together, ...work, ...ours].map((catalogue) => [catalogue.key, catalogue]),
);

/** Returns `undefined` for gifts, which have their own pages, and for unknown keys. */
export const shareCatalogueFor = (key: unknown) => CATALOGUES.get(key);

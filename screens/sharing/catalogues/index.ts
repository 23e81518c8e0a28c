import type { ShareCatalogue } from './catalogue';
import { ours } from './ours';
import { together } from './people';
import { work } from './work';

const CATALOGUES: ReadonlyMap<unknown, ShareCatalogue> = new Map(
  [...together, ...work, ...ours].map((catalogue) => [catalogue.key, catalogue]),
);

/** None for gifts, which have pages of their own, and for what nobody knows. */
export const shareCatalogueFor = (key: unknown) => CATALOGUES.get(key);

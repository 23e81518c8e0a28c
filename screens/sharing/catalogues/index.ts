import type { ShareCatalogue } from './catalogue';
import { ownCatalogues } from './ours';
import { peopleCatalogues } from './people';
import { workCatalogues } from './work';

const CATALOGUES: ReadonlyMap<unknown, ShareCatalogue> = new Map(
  [...peopleCatalogues, ...workCatalogues, ...ownCatalogues].map((one) => [one.key, one]),
);

/** Returns `undefined` for gifts, which have their own pages, and for unknown keys. */
export const shareCatalogueFor = (key: unknown) => CATALOGUES.get(key);

import 'expo';

type Load = (address: string) => Promise<void>;

declare global {
  /** How the bundler fetches a script, once; a failed one is asked for again. */
  var __loadBundleAsync: Load;
}

/**
 * Screens share pieces of code, whose digits follow the address of the screen's own script
 * (`scripts/chunks.js`). All come at once, but the screen's own runs last: a module that ran
 * without what it needs would count as failed until the app is opened again.
 */
export function fetchWithPieces(): void {
  const load = globalThis.__loadBundleAsync;
  globalThis.__loadBundleAsync = async (address) => {
    const [own = '', pieces] = address.split('#');
    if (pieces) {
      fetchAhead(own);
      await Promise.all(pieces.split('.').map((digits) => load(pieceOf(own, digits))));
    }
    await load(own).catch((error: unknown) => {
      if (!spoilt.delete(own)) throw error;
      return load(own);
    });
  };
}

/**
 * Scripts that could not be fetched ahead: the browser hands that failure to who asks for one next,
 * without looking whether the line is back.
 */
const spoilt = new Set<string>();

const pieceOf = (own: string, digits: string) => own.replace(/[^/]+$/, `shared-${digits}.js`);

function fetchAhead(address: string): void {
  const link = document.createElement('link');
  link.rel = 'preload';
  link.as = 'script';
  link.href = address;
  link.onload = () => link.remove();
  link.onerror = () => {
    spoilt.add(address);
    link.remove();
  };
  document.head.append(link);
}

import 'expo';

type Load = (address: string) => Promise<void>;

declare global {
  /** How the bundler fetches a script, once; a failed one is asked for again. */
  var __loadBundleAsync: Load;
}

/**
 * Screens share pieces of code, whose numbers follow the address of the screen's own script
 * (`scripts/chunks.js`). All come at once, but the screen's own runs last: a module that ran
 * without what it needs would count as failed until the app is opened again.
 */
export function fetchWithPieces(): void {
  const load = globalThis.__loadBundleAsync;
  globalThis.__loadBundleAsync = async (address) => {
    const [own = '', numbers] = address.split('#');
    if (numbers) {
      fetchAhead(own);
      await Promise.all(numbers.split('.').map((number) => load(pieceOf(own, number))));
    }
    await load(own);
  };
}

/** Pieces lie beside the screens of the same release, whose digits end every name. */
function pieceOf(own: string, number: string): string {
  return own.replace(/[^/]+(-\w+\.js)$/, `shared-${number}$1`);
}

function fetchAhead(address: string): void {
  const link = document.createElement('link');
  link.rel = 'preload';
  link.as = 'script';
  link.href = address;
  link.onload = link.onerror = () => link.remove();
  document.head.append(link);
}

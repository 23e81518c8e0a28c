import 'expo/src/Expo.fx';

type Load = (address: string) => Promise<void>;

declare global {
  /** How the bundler fetches a script, once; a failed one is asked for again. */
  var __loadBundleAsync: Load;
}

/**
 * What screens share comes in one script, which the first page doesn't need (`scripts/export-web.mjs`).
 * It comes before the first screen's own: a module that ran without what it needs would count as
 * failed until the app is opened again.
 */
export function fetchSharedLater(): void {
  const shared = document.querySelector<HTMLScriptElement>('script[type=later]');
  if (!shared) return;
  const load = globalThis.__loadBundleAsync;
  globalThis.__loadBundleAsync = async (address) => {
    await load(shared.src);
    await load(address);
  };
}

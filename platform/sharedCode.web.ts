import 'expo/src/Expo.fx';

type Load = (address: string) => Promise<void>;

declare global {
  /**
   * The bundler's function for loading a script once. If that fails, the script can be loaded
   * again.
   */
  var __loadBundleAsync: Load;
}

/**
 * The code that screens share is in one script, which the first page doesn't need
 * (`scripts/export-web.mjs`). This loads it before the first screen's own script: if a module runs
 * without its imports, it counts as failed until the app is opened again.
 */
export function loadSharedCodeLater(): void {
  const shared = document.querySelector<HTMLScriptElement>('script[type=later]');
  if (!shared) return;
  const load = globalThis.__loadBundleAsync;
  globalThis.__loadBundleAsync = async (address) => {
    await load(shared.src);
    await load(address);
  };
}

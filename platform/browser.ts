import { Linking } from 'react-native';

/**
 * Opens a web address in a browser tab over the app, or if that doesn't work, in the browser
 * itself. Throws if nothing on the phone can open it.
 */
export async function openInBrowser(url: string): Promise<void> {
  const browser = await import('expo-web-browser');
  try {
    const browsers = await browser.getCustomTabsSupportingBrowsersAsync();
    const browserPackage =
      browsers.preferredBrowserPackage ??
      browsers.defaultBrowserPackage ??
      browsers.browserPackages[0];
    if (browserPackage) {
      await browser.openBrowserAsync(url, { browserPackage, showTitle: true });
      return;
    }
  } catch {
    // The browser that Android has named may be switched off.
  }
  try {
    await browser.openBrowserAsync(url, { showTitle: true });
  } catch {
    await Linking.openURL(url);
  }
}

import { Linking } from 'react-native';

/**
 * Opens a web address in the best browser there is: over the app where that works, else in a
 * window of its own. Fails when nothing on the phone can open it.
 */
export async function openInBrowser(url: string): Promise<void> {
  const browser = await import('expo-web-browser');
  try {
    const found = await browser.getCustomTabsSupportingBrowsersAsync();
    const browserPackage =
      found.preferredBrowserPackage ?? found.defaultBrowserPackage ?? found.browserPackages[0];
    if (browserPackage) {
      await browser.openBrowserAsync(url, { browserPackage, showTitle: true });
      return;
    }
  } catch {
    // The browser that the phone named may be switched off.
  }
  try {
    await browser.openBrowserAsync(url, { showTitle: true });
  } catch {
    await Linking.openURL(url);
  }
}

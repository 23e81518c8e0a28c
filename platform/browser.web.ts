/**
 * Opens a new tab that gets no reference to this page. With `noopener`, the browser returns null
 * even on success, so a blocked tab isn't noticed here.
 */
export async function openInBrowser(url: string): Promise<void> {
  window.open(url, '_blank', 'noopener');
}

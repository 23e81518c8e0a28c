import { Linking } from 'react-native';

/** The link that the app was opened with, or none. */
export const startLink = (): Promise<string | null> => Linking.getInitialURL();

/** Links that are opened while the app runs. */
export function onLink(listener: (url: string) => void): () => void {
  const taken = Linking.addEventListener('url', ({ url }) => listener(url));
  return () => taken.remove();
}

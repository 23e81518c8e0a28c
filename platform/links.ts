import { Linking } from 'react-native';

/** Returns the link that opened the app, or null. */
export const getStartLink = (): Promise<string | null> => Linking.getInitialURL();

/** Calls `listener` for each link that opens while the app is running. */
export function onLink(listener: (url: string) => void): () => void {
  const subscription = Linking.addEventListener('url', ({ url }) => listener(url));
  return () => subscription.remove();
}

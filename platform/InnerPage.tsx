import { useImperativeHandle, useRef } from 'react';
import { StyleSheet } from 'react-native';
import { WebView } from 'react-native-webview';
import { originOf } from '@/utils/url';
import type { InnerPageProps } from './types';

/**
 * Gives the page its own origin, so that it gets no cookies of the backend, which contain the
 * member's session. It uses HTTPS if the backend does, or the page couldn't load anything from
 * there.
 */
const pageOriginFor = (origin: string) =>
  origin.startsWith('https:') ? 'https://page.invalid' : 'http://page.localhost';

/** A page with the app's own HTML, which may load scripts from one origin and nothing else. */
export function InnerPage({ ref, html, origin, onMessage, onFail }: InnerPageProps) {
  const view = useRef<WebView>(null);
  useImperativeHandle(ref, () => ({ post: (text) => view.current?.postMessage(text) }));
  const pageOrigin = pageOriginFor(origin);
  return (
    <WebView
      ref={view}
      source={{ html, baseUrl: pageOrigin }}
      originWhitelist={[pageOrigin]}
      onShouldStartLoadWithRequest={({ url }) =>
        url === 'about:blank' || originOf(url) === originOf(pageOrigin)
      }
      onMessage={({ nativeEvent }) => onMessage(nativeEvent.data)}
      onError={() => onFail('page')}
      onHttpError={() => onFail('script')}
      // Otherwise, a page that Android has ended to free memory would stay blank.
      onRenderProcessGone={() => onFail('page')}
      // Otherwise, dragging would scroll the page around it.
      nestedScrollEnabled
      javaScriptEnabled
      domStorageEnabled={false}
      thirdPartyCookiesEnabled={false}
      sharedCookiesEnabled={false}
      allowFileAccess={false}
      allowFileAccessFromFileURLs={false}
      allowUniversalAccessFromFileURLs={false}
      setSupportMultipleWindows={false}
      javaScriptCanOpenWindowsAutomatically={false}
      style={styles.page}
    />
  );
}

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: 'transparent' } });

import { useRef } from 'react';
import { StyleSheet } from 'react-native';
import { WebView } from 'react-native-webview';
import { originOf } from '@/utils/url';
import type { SitePageProps } from './types';

/** A page of a website. It has no access to the app, the phone's files or the member's position. */
export function SitePage({ url, onLoad, onFail, onOtherLink }: SitePageProps) {
  const currentUrl = useRef(url);
  return (
    <WebView
      source={{ uri: url }}
      originWhitelist={['*']}
      onShouldStartLoadWithRequest={({ url: address, loading }) => {
        const isPage = /^(https?:|about:blank)/i.test(address);
        // While a page is loading, it opens other addresses itself, such as redirects.
        const isSameSite = loading || originOf(address) === originOf(currentUrl.current);
        const isStaying = isPage && isSameSite;
        if (!isStaying) onOtherLink(address);
        return isStaying;
      }}
      onLoad={({ nativeEvent }) => {
        currentUrl.current = nativeEvent.url;
        onLoad();
      }}
      onError={onFail}
      onHttpError={onFail}
      // Otherwise, a page that Android has ended to free memory would stay blank.
      onRenderProcessGone={onFail}
      thirdPartyCookiesEnabled={false}
      allowFileAccess={false}
      geolocationEnabled={false}
      setSupportMultipleWindows={false}
      style={styles.page}
    />
  );
}

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: 'transparent' } });

import { StyleSheet } from 'react-native';
import { WebView } from 'react-native-webview';
import type { SitePageProps } from './types';

/** A page of a web site. It gets nothing of the app, nor of the phone's files or place. */
export function SitePage({ url, onShown, onFail, onOther }: SitePageProps) {
  return (
    <WebView
      source={{ uri: url }}
      originWhitelist={['*']}
      onShouldStartLoadWithRequest={({ url: wanted }) => {
        const isPage = /^(https?:|about:blank)/i.test(wanted);
        if (!isPage) onOther(wanted);
        return isPage;
      }}
      onLoad={onShown}
      onError={onFail}
      onHttpError={onFail}
      // A page that Android has ended to free memory would stay blank.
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

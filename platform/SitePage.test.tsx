/*
 * Renders the phone's site page with a stub for the web view, then calls the props that the stub
 * received, as the web view would. The test goes through a redirect during loading, a link within
 * the site that was reached, and links that must go to `onOtherLink`.
 */
import { act, render } from '@testing-library/react-native';
import { WebView, type WebViewProps } from 'react-native-webview';
import { SitePage } from './SitePage';

jest.mock('react-native-webview', () => ({ WebView: jest.fn(() => null) }));

const view = () => jest.mocked(WebView).mock.lastCall?.[0] as unknown as WebViewProps;
const onOther = jest.fn();

/** Whether the web view may open an address. */
const mayOpen = (url: string, loading = false) =>
  view().onShouldStartLoadWithRequest?.({ url, loading } as never);

it('opens links to its own site, and passes on all others', () => {
  render(
    <SitePage
      title="FAQs"
      url="https://site.test/faq"
      onLoad={() => {}}
      onFail={() => {}}
      onOtherLink={onOther}
    />,
  );
  expect(mayOpen('https://www.site.test/faq', true)).toBe(true);
  act(() => view().onLoad?.({ nativeEvent: { url: 'https://www.site.test/faq' } } as never));
  expect(mayOpen('https://www.site.test/terms')).toBe(true);
  expect(onOther).not.toHaveBeenCalled();

  // The second address has site.test only as a user name before the "@"; its host is
  // elsewhere.test.
  for (const other of [
    'https://elsewhere.test/',
    'https://site.test@elsewhere.test/',
    'mailto:a@b.test',
  ]) {
    expect(mayOpen(other)).toBe(false);
    expect(onOther).toHaveBeenLastCalledWith(other);
  }
});

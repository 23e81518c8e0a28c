/*
 * Tests that an error replaces a page that failed, and that a retry brings the page back.
 * `SitePage` is mocked, and the test plays its part by calling the props it was last given.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { SitePage } from '@/platform/SitePage';
import type { SitePageProps } from '@/platform/types';
import WebPage from './WebPage';

jest.mock('@/platform/SitePage', () => ({ SitePage: jest.fn(() => null) }));

const page = () => jest.mocked(SitePage).mock.lastCall?.[0] as SitePageProps;

it('says that a page did not load, and loads it again when asked', () => {
  render(<WebPage title="Terms of Service" url="https://www.test/terms" onBack={() => {}} />);
  expect(page().url).toBe('https://www.test/terms');
  expect(screen.getByRole('status')).toBeOnTheScreen();
  act(() => page().onFail());
  expect(screen.getByText('This page could not be loaded')).toBeOnTheScreen();
  // Forgets the earlier calls, so `page()` finds props below only if the retry has rendered the
  // page again.
  jest.mocked(SitePage).mockClear();
  fireEvent.press(screen.getByRole('button', { name: 'Try again' }));
  act(() => page().onLoad());
  expect(screen.queryByText('This page could not be loaded')).toBeNull();
  expect(screen.queryByRole('status')).toBeNull();
});

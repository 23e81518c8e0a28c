/*
 * Checks that a text already open at the first render does not measure the page, while closing and
 * reopening it does so once.
 */
import { render } from '@testing-library/react-native';
import { BeginningInSight } from './BeginningInSight';
import { ScrollingPage } from './scrollingPage';

test('leaves the page where it is if the text is already open when the page renders it', () => {
  // The mocked measure ignores its callback, so a call counts as the start of a scroll.
  const page = { measure: jest.fn(), getInnerViewRef: () => ({}) };
  const textWith = (isOpen: boolean) => (
    <ScrollingPage value={{ getView: () => page, scrollToTop() {} }}>
      <BeginningInSight isOpen={isOpen} />
    </ScrollingPage>
  );
  const { rerender } = render(textWith(true));
  expect(page.measure).not.toHaveBeenCalled();
  rerender(textWith(false));
  rerender(textWith(true));
  expect(page.measure).toHaveBeenCalledTimes(1);
});

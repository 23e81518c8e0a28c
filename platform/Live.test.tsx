/*
 * Checks when words are announced, judged by whether the rendered text has a live region other
 * than `none`. Counts have to change first, while statuses and errors are live once their effects
 * have run.
 */
import { render, screen } from '@testing-library/react-native';
import { Live, LiveText } from './Live';

const isLive = (words: string | RegExp) =>
  screen.getByText(words).props.accessibilityLiveRegion !== 'none';

test('a count is read out when it changes, also when it changes back, but not when its page opens', () => {
  const { rerender } = render(<LiveText>{2}</LiveText>);
  expect(isLive('2')).toBe(false);
  rerender(<LiveText>{3}</LiveText>);
  expect(isLive('3')).toBe(true);
  // The words equal the first ones again, but the live state set by 3 stays set.
  rerender(<LiveText>{2}</LiveText>);
  expect(isLive('2')).toBe(true);
});

test('a status and an error are read out when they appear', () => {
  render(
    <>
      <LiveText role="status">Saved</LiveText>
      <LiveText urgent>Not saved</LiveText>
      <Live testID="box" />
    </>,
  );
  expect(isLive('Saved')).toBe(true);
  expect(isLive('Not saved')).toBe(true);
  expect(screen.getByTestId('box').props.accessibilityLiveRegion).toBe('polite');
});

/*
 * Renders live texts and views, and reads their `accessibilityLiveRegion` to tell whether a screen
 * reader would announce them. One test follows a count through changes, the other looks at content
 * that is news as soon as it appears.
 */
import { render, screen } from '@testing-library/react-native';
import { LiveRegion, LiveRegionText } from './LiveRegion';

const isLive = (text: string | RegExp) =>
  screen.getByText(text).props.accessibilityLiveRegion !== 'none';

test('a count is read out when it changes, also when it changes back, but not when its page opens', () => {
  const { rerender } = render(<LiveRegionText>{2}</LiveRegionText>);
  expect(isLive('2')).toBe(false);
  rerender(<LiveRegionText>{3}</LiveRegionText>);
  expect(isLive('3')).toBe(true);
  // 2 is the first content again, so this passes only because a text that became live stays live.
  rerender(<LiveRegionText>{2}</LiveRegionText>);
  expect(isLive('2')).toBe(true);
});

test('a status and an error are read out when they appear', () => {
  render(
    <>
      <LiveRegionText role="status">Saved</LiveRegionText>
      <LiveRegionText urgent>Not saved</LiveRegionText>
      <LiveRegion testID="box" />
    </>,
  );
  expect(isLive('Saved')).toBe(true);
  expect(isLive('Not saved')).toBe(true);
  expect(screen.getByTestId('box').props.accessibilityLiveRegion).toBe('polite');
});

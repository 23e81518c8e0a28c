/*
 * Tests a select field through what a member sees and presses, and the functions that write times
 * and amounts of stock. A small component holds the chosen ward, because the select shows a choice
 * only when it comes back as a prop.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { dayAndTime, Select, stockText } from '.';

const wards = (count: number) =>
  Array.from({ length: count }, (_, index) => ({ value: index, label: `Ward ${index} of Nakuru` }));

function Ward({ count }: { count: number }) {
  const [ward, setWard] = useState<number>();
  return <Select label="Ward" value={ward} options={wards(count)} onChange={setWard} />;
}

describe('Select', () => {
  // Matches only the start of the name, as the part after the colon changes with the choice.
  const open = () => fireEvent.press(screen.getByRole('button', { name: /^Ward:/ }));
  // A query returns null instead of throwing, which the test of the short list relies on.
  const search = () => screen.queryByPlaceholderText('Search');

  it('finds one of 200 options without rendering them all', () => {
    render(<Ward count={200} />);
    open();
    // A loose limit: it leaves space for a first batch of rows but is far below 200.
    expect(screen.getAllByRole('radio').length).toBeLessThan(40);
    // The capitals check that the search ignores case.
    fireEvent.changeText(screen.getByPlaceholderText('Search'), 'WARD 187');
    fireEvent.press(screen.getByRole('radio', { name: 'Ward 187 of Nakuru' }));
    expect(screen.getByRole('button', { name: 'Ward: Ward 187 of Nakuru' })).toBeOnTheScreen();
    open();
    // Choosing an option has to clear the search, unlike closing the sheet in the next test.
    expect(search()).toHaveProp('value', '');
  });

  it('keeps the choice and the search text when it is closed', () => {
    render(<Ward count={9} />);
    open();
    fireEvent.changeText(screen.getByPlaceholderText('Search'), 'ward 3');
    fireEvent.press(screen.getByRole('button', { name: 'Close' }));
    expect(screen.getByRole('button', { name: 'Ward: not chosen' })).toBeOnTheScreen();
    open();
    expect(search()).toHaveProp('value', 'ward 3');
  });

  it('offers no search in a short list', () => {
    // Together with the 9 wards above, this covers both sides of the limit for the search field.
    render(<Ward count={8} />);
    open();
    expect(search()).toBeNull();
  });
});

describe('dayAndTime', () => {
  beforeEach(() => jest.useFakeTimers());
  afterEach(() => jest.useRealTimers());

  // Month 2 is March. The second row is the same day one year later, so an equal day and month
  // must not be enough for "Today". Only the shape of the clock time is compared, whatever hour it
  // is converted to. Text that isn't a time has to give an empty string.
  it.each([
    ['2026-03-05 10:00:00', new Date(2026, 2, 5, 23), /^Today · \d\d:\d\d$/],
    ['2026-03-05T10:00:00Z', new Date(2027, 2, 5, 23), /^5 Mar · \d\d:\d\d$/],
    ['', new Date(), /^$/],
    ['soon', new Date(), /^$/],
  ])('writes "%s"', (time, now, expected) => {
    jest.setSystemTime(now);
    expect(dayAndTime(time)).toMatch(expected);
  });
});

// In the last two rows the quantity must not appear, even though 9 kg is passed for the untracked
// stock.
it.each([
  ['low', 3, 'kg', '3 kg in stock · low'],
  ['ok', 2.5, 'l', '2.5 l in stock'],
  ['ok', 4, '', '4 in stock'],
  ['out', 0, 'kg', 'Out of stock'],
  ['untracked', 9, 'kg', 'Stock not tracked'],
])('writes the stock "%s" of %d %s', (state, quantity, unit, expected) => {
  expect(stockText(state, quantity, unit)).toBe(expected);
});

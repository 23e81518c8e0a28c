/*
 * Renders both earnings cards together and checks their main figures, first without earnings and
 * then with them.
 */
import { render, screen } from '@testing-library/react-native';
import { ApprovalClock, PaidSoFar } from './Side';

// The anchored pattern skips notes and titles, so two figures remain, in render order: a `pending`
// of 0 gives the fallback text and 12.5 gives "$12.50".
test.each([
  [undefined, ['—', '—']],
  [{ total: 12.5, pending: 0, available: 304 }, ['No pending submissions', '$12.50']],
])('shows no invented figures for %j', (earnings, figures) => {
  render(
    <>
      <ApprovalClock earnings={earnings} note="" />
      <PaidSoFar earnings={earnings} onWallet={() => {}} />
    </>,
  );
  expect(
    screen.getAllByText(/^(—|No pending.*|\$\d+\.\d\d)$/).map(({ children }) => children[0]),
  ).toEqual(figures);
});

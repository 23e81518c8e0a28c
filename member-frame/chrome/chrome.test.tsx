/*
 * Tests the tab bar and the drawer through what a member sees and a screen reader hears: roles,
 * labels and texts. The tab bar tests set the real unread store, and the drawer tests type into
 * the real search field over the real groups.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { unread } from '@/services/chat/unread';
import { ADMIN_TABS, MERCHANT_TABS, tabsFor, V1_TABS } from './tabs';
import { V1Drawer } from './V1Drawer';
import { V1TabBar } from './V1TabBar';

describe('the tab bar', () => {
  // The rows at 99 and 100 pin the limit where the badge changes to '99+' while the label keeps
  // the exact number.
  it.each([
    [0, 'Chat', null],
    [5, 'Chat, 5 unread', '5'],
    [99, 'Chat, 99 unread', '99'],
    [100, 'Chat, 100 unread', '99+'],
  ])('shows %i unread messages', (count, label, badge) => {
    render(<V1TabBar activeKey="community-inbox" onSelect={() => {}} />);
    // The store changes after the first render, so this also proves that the tab follows it.
    // Inside act, the update is drawn before the checks run.
    act(() => unread.set(count));
    expect(screen.getByRole('tab', { selected: true })).toBe(screen.getByLabelText(label));
    if (badge) expect(screen.getByText(badge)).toBeTruthy();
    else expect(screen.queryByText(/\d/)).toBeNull();
  });

  it.each([
    ['admin-order', true, ADMIN_TABS],
    ['admin-order', false, V1_TABS],
    ['merchant-order', true, MERCHANT_TABS],
    ['merchant-apply', false, V1_TABS],
  ] as const)('has the tabs for %s (staff: %s)', (key, isStaff, tabs) => {
    // Compares by identity, so tabsFor has to return the shared list itself and not a copy.
    expect(tabsFor(key, isStaff)).toBe(tabs);
  });
});

describe('the drawer', () => {
  const onNavigate = jest.fn();

  function open(isAdmin = false) {
    render(
      <V1Drawer
        open
        onClose={() => {}}
        onNavigate={onNavigate}
        onLogout={() => {}}
        isAdmin={isAdmin}
      />,
    );
  }

  const search = (typed: string) =>
    fireEvent.changeText(screen.getByPlaceholderText('Find a screen'), typed);

  it('finds screens by their names in every group', () => {
    open();
    // The capitals and the trailing space show that the search ignores both.
    search('FIND ');
    const rows = screen.getAllByText('Find work');
    expect(screen.getAllByRole('heading').map((title) => title.props.children)).toEqual([
      'Earn',
      'Also on Brivano',
    ]);
    expect(screen.queryByText('Log out')).toBeNull();
    // Presses the second match if there is one, so that a row outside the first group is shown to
    // navigate too.
    fireEvent.press(rows[1] ?? rows[0]);
    expect(onNavigate).toHaveBeenCalledWith('task-marketplace');
  });

  it('offers the admin console only to staff', () => {
    open();
    search('admin');
    expect(screen.getByText('Nothing matches “admin”.')).toBeTruthy();
    // The first drawer has to go, or the search field would be found twice and
    // getByPlaceholderText would throw.
    screen.unmount();
    open(true);
    search('admin');
    expect(screen.getByText('Admin console')).toBeTruthy();
  });
});

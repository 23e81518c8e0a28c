/*
 * Tests creating a group, and viewing and changing its members, through the real screens with the
 * chat API mocked. Elements are mostly found by their labels, so a changed label breaks these
 * tests. The helpers wrap each event in an async `act`, which lets settled promises update the
 * screen before the next check. Replies set with `mockResolvedValue` last until they are replaced,
 * so the order of the mock calls within a test matters.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import * as chat from '@/api/chat';
import CommunityGroupInfo from '@/screens/chat/GroupInfo';
import CommunityNewGroup from '@/screens/chat/NewGroup';
import { answerAlert, collectAlerts } from '@/services/testing/alerts';

// Jest moves these mocks above the imports, so the screens get them when they load.
jest.mock('@/screens/chat/inbox/chats', () => ({ readChats: jest.fn() }));
jest.mock('@/api/chat', () => ({
  listPeople: jest.fn(),
  listConversations: jest.fn(async () => []),
  createGroup: jest.fn(),
  listGroupMembers: jest.fn(),
  getChatIdentity: jest.fn(async () => ({ userId: 11 })),
  addGroupMembers: jest.fn(),
  removeGroupMember: jest.fn(),
  renameGroup: jest.fn(),
}));

/**
 * Brian's username starts with "Ann" and Grace has none, which the search below depends on.
 */
const PEOPLE = [
  { userId: 9, name: 'Anne', username: 'mapenzi' },
  { userId: 3, name: 'Brian', username: 'Annex' },
  { userId: 5, name: 'Grace' },
];
/**
 * Has the same id as the mocked `getChatIdentity`, which is how the screen can tell which row is
 * the member's own.
 */
const ME = { userId: 11, name: 'Wanjiku', role: 'admin' };

const alerts = collectAlerts();

beforeEach(() => {
  jest.useFakeTimers();
  jest.mocked(chat.listPeople).mockResolvedValue(PEOPLE);
});

/**
 * Throws if no element has the label, or more than one, so a press also checks that its target is
 * there.
 */
const press = (name: string) => act(async () => void fireEvent.press(screen.getByLabelText(name)));
const type = (label: string, text: string) =>
  act(async () => fireEvent.changeText(screen.getByLabelText(label), text));
/**
 * Presses the second button of the latest alert. Without such a button it does nothing, and only
 * the expectations after it would fail.
 */
const confirm = () => act(async () => alerts.at(-1)?.buttons[1]?.onPress?.());

test('creates a group with the chosen members, and keeps its name if that fails', async () => {
  const onForward = jest.fn();
  render(<CommunityNewGroup onForward={onForward} onBack={() => undefined} />);
  await act(async () => undefined);
  // Covers the "@" and the capitals: Anne matches by name, Brian by the username "Annex", and
  // Grace not at all.
  await type('Search members...', '@ANN');
  expect(screen.queryByLabelText('Grace')).toBeNull();
  for (const name of ['Anne', 'Brian']) await press(name);
  await type('Search members...', '');
  await press('Grace');
  const chips = screen.getAllByLabelText(/^Remove /).map(({ props }) => props.accessibilityLabel);
  // They were pressed as Anne, Brian, Grace, but the chips follow the ids 3, 5, 9, as does the
  // list sent to `createGroup`.
  expect(chips).toEqual(['Remove Brian', 'Remove Grace', 'Remove Anne']);
  await type('Group name', '  ');
  expect(screen.getByLabelText('Create group')).toBeDisabled();

  await type('Group name', ' Chama ');
  jest.mocked(chat.createGroup).mockRejectedValueOnce(new Error('Not now.'));
  await press('Create group');
  expect(alerts).toMatchObject([{ title: 'Could not create the group', message: 'Not now.' }]);
  jest.mocked(chat.createGroup).mockResolvedValueOnce({ id: 41, title: 'Chama' });
  // Nothing is typed or chosen again after the failure, so this press proves that the form kept
  // its name and members.
  await press('Create group');
  expect(chat.createGroup).toHaveBeenLastCalledWith('Chama', [3, 5, 9]);
  // Three chosen members and the creator make 4.
  const params = { conversationId: 41, isGroup: true, peerName: 'Chama', memberCount: 4 };
  expect(onForward).toHaveBeenCalledWith('community-thread', params);
});

/**
 * Opens the group's page with the given members and returns the mock that records navigation.
 */
async function openInfo(...members: chat.GroupMember[]) {
  const go = jest.fn();
  jest.mocked(chat.listGroupMembers).mockResolvedValue(members);
  const params = { conversationId: 41, title: 'Chama' };
  render(<CommunityGroupInfo params={params} onNavigate={go} onBack={() => undefined} />);
  await act(async () => undefined);
  return go;
}

test('lets members who aren’t admins only leave', async () => {
  const go = await openInfo({ ...ME, role: 'member' }, { userId: 3, name: 'Brian', role: 'admin' });
  for (const name of ['Rename group', 'Add members', 'Remove Brian']) {
    expect(screen.queryByLabelText(name)).toBeNull();
  }
  await press('Leave group');
  expect(chat.removeGroupMember).not.toHaveBeenCalled();
  await confirm();
  // The id is a number in the params but reaches the API as a string.
  expect(chat.removeGroupMember).toHaveBeenCalledWith('41', 11);
  expect(go).toHaveBeenCalledWith('community-inbox');
});

test('removes a second member while the first one is still being removed', async () => {
  await openInfo(ME, ...PEOPLE);
  // Clears the calls of earlier tests, because the whole list of calls is compared below.
  jest.mocked(chat.removeGroupMember).mockReset();
  // This promise never settles, so Anne's removal is still running when Brian's starts.
  jest.mocked(chat.removeGroupMember).mockReturnValueOnce(new Promise(() => undefined));
  for (const name of ['Anne', 'Brian']) {
    await press(`Remove ${name}`);
    await answerAlert(alerts, 'Remove');
  }
  expect(jest.mocked(chat.removeGroupMember).mock.calls).toEqual([
    ['41', 9],
    ['41', 3],
  ]);
});

test('lets an admin rename the group, and add and remove members', async () => {
  await openInfo(ME, { userId: 3, name: 'Brian' });
  await press('Rename group');
  await type('Group name', ' Chama ');
  await press('Save name');
  // The trimmed draft equals the current title, so the field closes without a request.
  expect(chat.renameGroup).not.toHaveBeenCalled();
  await press('Rename group');
  await type('Group name', 'Chama ya wote');
  jest.mocked(chat.renameGroup).mockRejectedValueOnce(new Error('Not now.'));
  await press('Save name');
  expect(alerts).toMatchObject([{ title: 'Could not rename' }]);
  // Saves again without retyping, which works only if the failed attempt left the draft in place.
  await press('Save name');
  expect(screen.getByText('Chama ya wote')).toBeOnTheScreen();

  await press('Add members');
  expect(screen.queryByLabelText('Add Brian')).toBeNull();
  // Set before the press, because the page loads the members again after adding. The mocked
  // `addGroupMembers` changes nothing itself, so the 4 members come from this reply.
  jest.mocked(chat.listGroupMembers).mockResolvedValue([ME, ...PEOPLE]);
  await press('Add Anne');
  expect(chat.addGroupMembers).toHaveBeenCalledWith('41', [9]);
  expect(screen.getByText('4 members')).toBeOnTheScreen();
  await press('Add members');
  expect(screen.getByText('Everyone is already in this group.')).toBeOnTheScreen();

  // Makes the reload after the removal fail, not the removal itself. The page must then report it
  // and keep the 4 members that it had.
  jest.mocked(chat.listGroupMembers).mockRejectedValueOnce(new Error('Connection lost.'));
  await press('Remove Brian');
  await confirm();
  expect(alerts.at(-1)).toMatchObject({ title: 'Could not load the group' });
  expect(screen.getByText('4 members')).toBeOnTheScreen();
  jest.mocked(chat.listGroupMembers).mockResolvedValue([ME]);
  await press('Remove Brian');
  await confirm();
  expect(chat.removeGroupMember).toHaveBeenLastCalledWith('41', 3);
  expect(screen.getByText('1 member')).toBeOnTheScreen();
});

/** @jest-environment node */
import type { Account } from '../../kernel/world';
import { quietWorld } from '../../testWorld';
import { accountById } from '../accounts';
import { createGroup, openDirect, removeMember, seatOf } from './conversations';
import { page } from './messages';

const [ADMIN, GUEST, OTHER] = [11, 12, 14];

test('the card of a group lets a member in once, when an admin has sent it', async () => {
  const { world, askAndWait } = quietWorld();
  const account = (id: number) => accountById(world, id) as Account;
  const group = createGroup(world, account(ADMIN), 'Hikers', [OTHER]);
  const open = () => page(world, GUEST, group.id, undefined, 30);
  const invite = async (by: number) => {
    const chat = openDirect(world, account(by), GUEST);
    const card = { title: 'Hikers', route: `community-thread?conversationId=${group.id}` };
    const target = { share_type: 'group', target_id: group.id, card };
    const reply = await askAndWait(by, '/api/v1/community/share', {
      ...target,
      conversation_id: chat.id,
    });
    expect(reply).toMatchObject({ success: true });
  };

  await expect(open()).rejects.toThrow('not available');
  await invite(OTHER);
  await expect(open()).rejects.toThrow('An admin of this group has to add you first.');
  await invite(ADMIN);
  await open();
  expect(seatOf(group, GUEST)).toMatchObject({ admin: false });

  // A card that nobody has opened yet lets in no better.
  await invite(ADMIN);
  removeMember(world, account(ADMIN), group.id, GUEST);
  await expect(open()).rejects.toThrow('An admin');
  expect(seatOf(group, GUEST)).toBeUndefined();
  await invite(ADMIN);
  await open();
  expect(seatOf(group, GUEST)).toBeDefined();
});

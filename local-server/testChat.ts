/*
 * Fills a chat for tests by pushing messages straight into the state, without calling a route.
 */
import { accountById } from './areas/accounts';
import { openDirectChat } from './areas/chat/conversations';
import { newId } from './kernel/ids';
import type { Account, World } from './kernel/world';

/** Adds a chat in which two members have each written `eachWay` messages. */
export function addChat(world: World, userId: number, otherId: number, eachWay: number): void {
  const { id: conversationId } = openDirectChat(
    world,
    accountById(world, userId) as Account,
    otherId,
  );
  // The senders alternate, starting with the other member: an `eachWay` of 2 gives `otherId`,
  // `userId`, `otherId`, `userId`, so `userId` has the last word.
  for (let index = 0; index < 2 * eachWay; index += 1) {
    const id = newId(world);
    world.state.chat.messages.push({
      id,
      conversationId,
      senderId: index % 2 ? userId : otherId,
      clientMessageId: String(id),
      type: 'text',
      body: 'Habari',
      reactions: [],
      hiddenFor: [],
      at: world.now(),
    });
  }
}

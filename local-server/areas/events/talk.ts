/*
 * Connects events to group chats, and holds the conversations that people have already had about
 * the seeded events. joinEventChat creates a chat the first time it is needed and stores its id on
 * the event, so later calls find the same one. The old messages go through that function too: each
 * entry of pastMessages pairs an age in days with a callback that seats the writer and then sends
 * the text. An event without messages here gets its chat when somebody first opens it.
 */
import { accountById } from '@/local-server/areas/accounts';
import { newSeat } from '@/local-server/areas/chat/conversations';
import { joinDiscussion } from '@/local-server/areas/chat/invitations';
import { sendMessage } from '@/local-server/areas/chat/messages';
import type { Past } from '@/local-server/kernel/area';
import { byId, newId } from '@/local-server/kernel/ids';
import type { Account, World } from '@/local-server/kernel/world';
import type { CommunityEvent } from './state';

/** Adds the member to the event's group chat, and returns its id. */
export function joinEventChat(world: World, event: CommunityEvent, userId: number): number {
  const { conversations } = world.state.chat;
  // An event whose chat was never opened has no id here, so nothing is found and a chat is made.
  // The same happens if the id no longer matches a conversation.
  let chat = conversations.find((one) => one.id === event.conversationId);
  if (!chat) {
    // The host gets a seat from the start, even when another member is the one who opens the chat.
    const seats = [newSeat(event.hostId, true)];
    chat = {
      id: newId(world),
      group: true,
      open: true,
      title: event.title,
      seats,
      createdAt: world.now(),
    };
    conversations.push(chat);
    // Without this, each call would create another chat. repeatEvents copies the field, so the
    // next date of the event leads to the same chat.
    event.conversationId = chat.id;
  }
  // Runs for new and existing chats alike, so the member who caused the chat to be created joins
  // in the same way as those who come later.
  joinDiscussion(chat, userId);
  return chat.id;
}

/**
 * These are account ids, matched to the names by position, so the order of both lists must stay in
 * step. They are the same ids that the seeds use for hosts and answers.
 */
const [FAITH, ZAINAB, KEVIN, GRACE, DANIEL, MARY, SAMUEL, LUCY] = [
  101, 102, 103, 104, 105, 106, 107, 108,
];
const [ABDI, ESTHER, PETER, HALIMA, COLLINS, JOYCE, VICTOR, REHEMA] = [
  109, 110, 111, 112, 113, 114, 115, 116,
];

/** What people have written about the seeded events so far. */
const MESSAGES: [eventId: number, daysAgo: number, by: number, body: string][] = [
  [1, 3.06, GRACE, 'Is it really easy? I have only walked in town so far.'],
  [1, 3, FAITH, 'It is nearly flat, and we wait for each other at every junction.'],
  [1, 2.04, VICTOR, 'Is anybody coming from Nakuru? I would share the fuel.'],
  [1, 2, LUCY, 'Me! I have two free seats. I will write to you.'],
  [1, 1.03, HALIMA, 'I am bringing mandazi for everybody. Who has a flask for the tea?'],
  [1, 1, KEVIN, 'I have a big one. Remember that the gate takes M-Pesa only, no cash.'],

  [2, 4.02, ABDI, 'I only know draughts. Can I still come?'],
  [2, 4, SAMUEL, 'Of course. Halima will explain the others, whether you want it or not 😄'],
  [2, 2.05, ESTHER, 'How late does it get? I have to catch a matatu to Thika.'],
  [2, 2, HALIMA, 'The final table starts at nine. You can play the first rounds and still go.'],
  [2, 1, DANIEL, 'I am in Nairobi for a workshop then. I will bring my chess clock.'],

  [3, 5.05, JOYCE, 'Book the train early. The cheap seats to Mombasa are gone within days.'],
  [3, 5, ABDI, 'Done. Who is on the night train?'],
  [3, 2.03, LUCY, 'Does anybody want to share a room? I don’t snore.'],
  [3, 2, ZAINAB, 'Come to us, Lucy. We have a spare bed in Mombasa, ten minutes from the ferry.'],
  [3, 1, REHEMA, 'Pack old shoes for the reef. The sea urchins are not our friends.'],

  [4, 3.04, MARY, 'I last played at school, and that was a while ago. Is that a problem?'],
  [4, 3, KEVIN, 'No. You can be the goalkeeper of the other team.'],
  [4, 1.05, ABDI, 'Who has a ball? Mine has lost its air.'],
  [4, 1, SAMUEL, 'I have one, and a pump.'],

  [5, 6.04, PETER, 'I am bringing coffee from Nyeri. Where can I unload the bags?'],
  [5, 6, JOYCE, 'At the back gate, before nine. After that, no cars get in.'],
  [5, 3, MARY, 'I am frying fish next to the stage. Come hungry.'],
  [5, 1.06, GRACE, 'I have forty tomato plants and no table. Can somebody lend me one?'],
  [5, 1, LUCY, 'Take ours, Grace. We have two.'],

  [6, 4.03, SAMUEL, 'I am bringing my guitar on the night bus. Is there a microphone?'],
  [6, 4, COLLINS, 'Two. And fried tilapia for whoever plays first.'],
  [6, 2, MARY, 'Then I am learning a song right now.'],

  [7, 3, LUCY, 'Thank you all for coming! Put your pictures in the gallery, please.'],
  [7, 2.97, FAITH, 'Mine is in there. My knees say hello.'],

  [9, 3.03, REHEMA, 'I burn even rice. Is that a problem?'],
  [9, 3, ZAINAB, 'No, that is why we begin with the rice.'],

  [10, 2.03, SAMUEL, 'I draw, I don’t code. Is that fine?'],
  [10, 2, HALIMA, 'Very. Half of us can’t choose a colour.'],
];

/**
 * Fractions of a day put a question shortly before its reply: 3.06 and 3 days ago are about 86
 * minutes apart. The callbacks touch no world until they are called, so loading the module changes
 * nothing.
 */
export const pastMessages = MESSAGES.map(
  ([eventId, daysAgo, by, body], index): Past => [
    daysAgo,
    (world) => {
      // The cast is not checked at run time, so each event id in MESSAGES must exist in the seeds.
      const event = byId(world.state.events.list, eventId) as CommunityEvent;
      // Joining comes before sending, so the writer belongs to the chat by then.
      const conversationId = joinEventChat(world, event, by);
      // The index runs over the whole list, not per event, so no two of these messages share an
      // id.
      const clientMessageId = `event-${index}`;
      // The result is dropped on purpose, and nothing here waits for the sending to finish.
      void sendMessage(world, accountById(world, by) as Account, {
        conversationId,
        clientMessageId,
        type: 'text',
        body,
      });
    },
  ],
);

/*
 * Builds the menu of a chat from three server actions: blocking the partner, reporting them, and
 * leaving a group. On each render the hook sets up the actions, picks the buttons that apply to
 * this chat, and hands back a function that opens them as an alert. Blocking and leaving end with
 * onBack, as the chat is then over, while a report leaves the member where they are.
 */
import { api } from '@/api/backend';
import { NOTHING_DONE } from '@/member-frame/kit/once';
import { useAction } from '@/member-frame/kit/useAction';
import { readConversations } from '@/screens/social/messages/conversations';
import { type AlertButton, bvAlert } from '@/services/alert';
import { throwIfRefused } from '@/utils/reply';
import type { ScreenProps } from '@/utils/routes';
import { useStore } from '@/utils/store';
import type { PolledChat } from './polledChat';

const ERROR = { alert: 'Error' };

/** Returns a function that shows the options of a chat, or undefined if there are none. */
export function useOptions(
  chat: PolledChat,
  name: string,
  isGroup: boolean,
  { onNavigate, onBack }: Pick<ScreenProps, 'onNavigate' | 'onBack'>,
) {
  const { partnerId } = chat;
  // Subscribes to the store, so a group whose channel id arrives later gains its menu then. Until
  // that happens the hook returns undefined for it.
  const channelId = useStore(chat, (state) => state.channelId);
  const blocking = useAction((id: number) => api.blockUser(id).then(throwIfRefused), {
    ...ERROR,
    onDone() {
      bvAlert('Blocked');
      onBack();
    },
  });
  const reporting = useAction(
    (id: number) => api.reportUser(id, 'Reported from chat').then(throwIfRefused),
    {
      ...ERROR,
      onDone: () => bvAlert('Reported'),
    },
  );
  const leaving = useAction((id: number) => api.leaveGroup(id).then(throwIfRefused), {
    ...ERROR,
    once: {
      name: `left group ${channelId}`,
      describe: () => ['your membership of this group', 'ended'],
      // Judges from the conversation list whether leaving took effect: a group that is still
      // listed means nothing was done, and one that is gone counts as success.
      check: async (id) => {
        const isListed = (await readConversations()).some((one) => one.conversationId === id);
        return isListed ? NOTHING_DONE : { success: true };
      },
    },
    onDone() {
      bvAlert('Left', 'You left the group');
      onBack();
    },
  });

  const confirm = (verb: string, onPress: () => void, style?: AlertButton['style']) => () =>
    bvAlert(verb, `${verb} ${name}?`, [
      { text: 'Cancel', style: 'cancel' },
      { text: verb, style, onPress },
    ]);
  const report = () => {
    // Ends the function here, so a chat with a partner never reaches the ticket form. `void` drops
    // the promise, because `useAction` deals with the outcome.
    if (partnerId) return void reporting.run(partnerId);
    // The backend only takes reports about members.
    onNavigate('support-tickets', {
      title: `Report ${name}`,
      description: `Group ${name} (${channelId}): `,
    });
  };
  const options: AlertButton[] = [];
  if (isGroup && channelId) {
    const onPress = () => void leaving.run(channelId);
    options.push({ text: 'Leave Group', style: 'destructive', onPress });
  }
  if (!isGroup && partnerId) {
    const onPress = confirm('Block', () => void blocking.run(partnerId), 'destructive');
    options.push({ text: 'Block User', style: 'destructive', onPress });
  }
  // Counted before Report is added, so Report alone never makes a menu. A group with a channel id
  // gets Leave Group, Report and Cancel.
  if (options.length === 0) return undefined;
  options.push({ text: 'Report', onPress: confirm('Report', report) });
  return () => bvAlert(name, '', [...options, { text: 'Cancel', style: 'cancel' }]);
}

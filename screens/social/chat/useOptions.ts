import { api } from '../../../api/backend';
import { reportButtons } from '../../../member-frame/data/people';
import { NOTHING_DONE } from '../../../member-frame/kit/once';
import { useAction } from '../../../member-frame/kit/useAction';
import { type AlertButton, bvAlert } from '../../../services/alert';
import { throwIfRefused } from '../../../utils/reply';
import { useStore } from '../../../utils/store';
import { readConversations } from '../messages/conversations';
import type { PolledChat } from './polledChat';

const ERROR = { alert: 'Error' };

/** Returns a function that shows the options of a chat, or undefined if there are none. */
export function useOptions(chat: PolledChat, name: string, isGroup: boolean, onBack: () => void) {
  const { partnerId } = chat;
  const channelId = useStore(chat, (state) => state.channelId);
  const blocking = useAction((id: number) => api.blockUser(id).then(throwIfRefused), {
    ...ERROR,
    onDone() {
      bvAlert('Blocked');
      onBack();
    },
  });
  const reporting = useAction(
    (id: number, reason: string) => api.reportUser(id, reason).then(throwIfRefused),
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

  const confirm = (verb: string, run: () => void) => () =>
    bvAlert(verb, `${verb} ${name}?`, [
      { text: 'Cancel', style: 'cancel' },
      { text: verb, style: 'destructive', onPress: run },
    ]);
  const options: AlertButton[] = [];
  if (isGroup && channelId) {
    // Ask first, because nobody can invite the member again.
    const onPress = confirm('Leave', () => void leaving.run(channelId));
    options.push({ text: 'Leave Group', style: 'destructive', onPress });
  }
  if (!isGroup && partnerId) {
    const onPress = confirm('Block', () => void blocking.run(partnerId));
    options.push({ text: 'Block User', style: 'destructive', onPress });
  }
  if (partnerId) {
    const reasonButtons = reportButtons((reason) => void reporting.run(partnerId, reason));
    const onPress = () => bvAlert('Report', `Report ${name}? What is the problem?`, reasonButtons);
    options.push({ text: 'Report', onPress });
  }
  if (options.length === 0) return undefined;
  return () => bvAlert(name, '', [...options, { text: 'Cancel', style: 'cancel' }]);
}

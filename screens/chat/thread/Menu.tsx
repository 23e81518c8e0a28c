import { useState } from 'react';
import { deleteMessageForEveryone, hideMessage, reportSubject } from '../../../api/chat';
import { bvAlert } from '../../../services/alert';
import type { OpenConversation } from '../../../services/conversation';
import { sendFiles } from '../../../services/sendFiles';
import type { ThreadMessage } from '../../../services/threadMessage';
import { useStore } from '../../../utils/store';
import { orTell } from '../orTell';
import { ForwardPicker } from '../sheets/ForwardPicker';
import { MessageActions, type MessageActionTarget } from '../sheets/MessageActions';
import { react } from './react';
import { Toast, useToast } from './Toast';

const PREVIEW = 60;

interface MenuProps {
  conversation: OpenConversation;
  /** The message that the member long-pressed. The menu is open unless it is `undefined`. */
  message: ThreadMessage | undefined;
  onClose: () => void;
}

/** Shows the actions for a message, runs the chosen one, and tells the member the result. */
export function Menu({ conversation, message, onClose }: MenuProps) {
  const [forwarded, setForwarded] = useState<ThreadMessage>();
  const me = useStore(conversation, (state) => state.me);
  const { toast, say } = useToast();
  const target = message && targetOf(message);

  /** Returns a handler that closes the menu before it runs the action. */
  const choice =
    <Args extends unknown[]>(run: (target: MessageActionTarget, ...args: Args) => unknown) =>
    (...args: Args) => {
      onClose();
      if (target) void run(target, ...args);
    };
  const remove = async (id: string, failure: string, call: (id: string) => Promise<void>) => {
    if (!isKept(id) || (await orTell(failure, call(id)))) conversation.remove(Number(id));
    // The message may have been deleted anyway.
    else void conversation.readAgain();
  };

  return (
    <>
      <MessageActions
        target={target}
        onClose={onClose}
        onReact={choice(({ id }, emoji: string) => react(conversation, Number(id), emoji))}
        onSendAgain={choice(({ body }) =>
          message?.attachment
            ? sendFiles(conversation, [message])
            : conversation.send(body, message?.clientMessageId),
        )}
        onReply={choice(({ id, preview }) => conversation.setReplyTo({ id, preview }))}
        onForward={choice(() => setForwarded(message))}
        onCopied={choice((_, hasWorked?: boolean) =>
          say(hasWorked === false ? 'Could not copy' : 'Message copied'),
        )}
        onHide={choice(({ id }) => remove(id, 'Not hidden', hideMessage))}
        onDeleteForEveryone={choice(({ id }) =>
          confirmDeletion(Boolean(message?.gift), () =>
            remove(id, 'Not deleted', deleteMessageForEveryone),
          ),
        )}
        onReport={choice((reported) => orTell('Not reported', report(reported)))}
      />
      <ForwardPicker
        message={forwarded}
        me={me}
        exceptId={conversation.id}
        onClose={() => setForwarded(undefined)}
      />
      {toast && <Toast text={toast} />}
    </>
  );
}

function targetOf(message: ThreadMessage): MessageActionTarget {
  const { id, mine, failed, sticker, text, attachment } = message;
  return {
    id: String(id),
    mine,
    isUnsent: failed,
    isSticker: Boolean(sticker),
    preview: text ? text.slice(0, PREVIEW) : (sticker?.name ?? ''),
    body: text,
    attachment,
  };
}

/** Whether the server has the message. Unsent ones are only on this phone, with negative ids. */
const isKept = (id: string) => Number(id) > 0;

function confirmDeletion(isGift: boolean, onPress: () => void): void {
  const words = [
    'This removes the message from the chat for everybody. It cannot be undone.',
    isGift &&
      'This does not take back the gift. If it hasn’t been claimed yet, it can still be claimed in the coin shop.',
  ];
  bvAlert('Delete for everyone?', words.filter(Boolean).join(' '), [
    { text: 'Cancel', style: 'cancel' },
    { text: 'Delete', style: 'destructive', onPress },
  ]);
}

async function report({ id, isSticker }: MessageActionTarget): Promise<void> {
  const { alreadyReported } = await reportSubject({
    subjectType: isSticker ? 'sticker' : 'message',
    subjectId: id,
    reason: 'reported from chat',
  });
  if (alreadyReported) {
    bvAlert('Already reported', 'You have already reported this. Staff will look at it.');
  } else {
    bvAlert('Reported', 'Staff will look at this. Nothing is removed automatically.');
  }
}

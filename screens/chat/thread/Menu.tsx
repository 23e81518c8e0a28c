/*
 * Connects the action sheet for a long-pressed message to the conversation, the chat API, the
 * forward picker and the alerts. Menu turns the message into a target with a string id, and
 * closeThen wraps the handlers so that the sheet closes first and the action then runs on that
 * target. Both kinds of deletion end in removeMessage, which keeps the local list in step with the
 * server. Failed requests are reported through orShowFailure, while forwarding continues in a
 * picker with its own state.
 */
import { useState } from 'react';
import { deleteMessageForEveryone, hideMessage, reportSubject } from '@/api/chat';
import { orShowFailure } from '@/screens/chat/orShowFailure';
import { ForwardPicker } from '@/screens/chat/sheets/ForwardPicker';
import { MessageActions, type MessageActionTarget } from '@/screens/chat/sheets/MessageActions';
import { bvAlert } from '@/services/alert';
import type { OpenConversation } from '@/services/chat/conversation';
import { sendFiles } from '@/services/chat/sendFiles';
import type { ThreadMessage } from '@/services/chat/threadMessage';
import { useStore } from '@/utils/store';
import { Toast, useToast } from './Toast';
import { toggleReaction } from './toggleReaction';

/**
 * Counted in UTF-16 units of the text: a message of 200 is cut to its first 60 for the preview.
 */
const MAX_PREVIEW = 60;

interface MenuProps {
  conversation: OpenConversation;
  /** The message that the member long-pressed. The menu is open unless it is `undefined`. */
  message: ThreadMessage | undefined;
  /**
   * Called before the chosen action runs, and also when the sheet itself closes.
   */
  onClose: () => void;
}

/** Shows the actions for a message, runs the chosen one, and tells the member the result. */
export function Menu({ conversation, message, onClose }: MenuProps) {
  // Kept apart from `message`, because the menu has already been closed when the picker opens.
  // Setting it to `undefined` closes the picker.
  const [forwardedMessage, setForwardedMessage] = useState<ThreadMessage>();
  const myId = useStore(conversation, (state) => state.myId);
  const { toast, showToast } = useToast();
  const target = message && targetOf(message);

  /** Returns a handler that closes the menu before it runs the action. */
  const closeThen =
    <Args extends unknown[]>(run: (target: MessageActionTarget, ...args: Args) => unknown) =>
    (...args: Args) => {
      onClose();
      // `target` belongs to the render in which the handler was made, so it is still set here
      // although onClose may clear the message. The action isn't awaited.
      if (target) void run(target, ...args);
    };
  const removeMessage = async (
    id: string,
    failure: string,
    call: (id: string) => Promise<void>,
  ) => {
    // An unsent message, say with the id -3, is removed without a request. One with the id 7000 is
    // removed only if the call succeeded, so a failed request doesn't hide a message that the
    // server still has.
    if (!isOnServer(id) || (await orShowFailure(failure, call(id))))
      conversation.remove(Number(id));
    // The message may have been deleted anyway.
    else void conversation.reload();
  };

  return (
    <>
      <MessageActions
        target={target}
        onClose={onClose}
        onReact={closeThen(({ id }, emoji: string) =>
          toggleReaction(conversation, Number(id), emoji),
        )}
        onSendAgain={closeThen(({ body }) =>
          message?.attachment
            ? sendFiles(conversation, [message])
            : conversation.send(body, message?.clientMessageId),
        )}
        onReply={closeThen(({ id, preview }) => conversation.setReplyTo({ id, preview }))}
        onForward={closeThen(() => setForwardedMessage(message))}
        onCopied={closeThen((_, hasWorked?: boolean) =>
          showToast(hasWorked === false ? 'Could not copy' : 'Message copied'),
        )}
        onHide={closeThen(({ id }) => {
          const remove = () => void removeMessage(id, 'Not hidden', hideMessage);
          // An unsent message exists only on this phone, so removing it loses it for good. That is
          // why this case asks first, while hiding a message that the server has doesn't.
          if (isOnServer(id)) remove();
          else confirm('Delete this message?', 'You can’t get it back.', remove);
        })}
        onDeleteForEveryone={closeThen(({ id }) =>
          confirmDeletion(Boolean(message?.gift), () =>
            removeMessage(id, 'Not deleted', deleteMessageForEveryone),
          ),
        )}
        onReport={closeThen((reportedTarget) =>
          orShowFailure('Not reported', reportMessage(reportedTarget)),
        )}
      />
      <ForwardPicker
        message={forwardedMessage}
        myId={myId}
        exceptId={conversation.id}
        onClose={() => setForwardedMessage(undefined)}
      />
      {toast && <Toast text={toast} />}
    </>
  );
}

/**
 * Ids become strings here, and the handlers turn them back with Number() for the conversation. The
 * preview falls back from the text to the name of the sticker, then to an empty string, as for a
 * photo without text.
 */
function targetOf(message: ThreadMessage): MessageActionTarget {
  const { id, mine, failed, sticker, text, attachment } = message;
  return {
    id: String(id),
    isMine: mine,
    isUnsent: failed,
    isSticker: Boolean(sticker),
    preview: text ? text.slice(0, MAX_PREVIEW) : (sticker?.name ?? ''),
    body: text,
    attachment,
  };
}

/** Whether the server has the message. Unsent ones are only on this phone, with negative ids. */
const isOnServer = (id: string) => Number(id) > 0;

/**
 * “Cancel” has no handler, so choosing it leaves everything as it was.
 */
function confirm(title: string, text: string, onPress: () => void): void {
  bvAlert(title, text, [
    { text: 'Cancel', style: 'cancel' },
    { text: 'Delete', style: 'destructive', onPress },
  ]);
}

function confirmDeletion(isGift: boolean, onPress: () => void): void {
  // For a message without a gift, the second entry is `false`. The filter drops it before the
  // join, so that the word “false” doesn't end up in the alert.
  const sentences = [
    'This removes the message from the chat for everybody. It cannot be undone.',
    isGift &&
      'This does not take back the gift. If it hasn’t been claimed yet, it can still be claimed in the coin shop.',
  ];
  confirm('Delete for everyone?', sentences.filter(Boolean).join(' '), onPress);
}

/**
 * Doesn't catch a failed request: the rejection reaches orShowFailure in the caller, and neither
 * alert is shown.
 */
async function reportMessage({ id, isSticker }: MessageActionTarget): Promise<void> {
  const { alreadyReported } = await reportSubject({
    subjectType: isSticker ? 'sticker' : 'message',
    subjectId: id,
    reason: 'reported from chat',
  });
  // A repeated report counts as a success of the request, and only the wording differs.
  if (alreadyReported) {
    bvAlert('Already reported', 'You have already reported this. Staff will look at it.');
  } else {
    bvAlert('Reported', 'Staff will look at this. Nothing is removed automatically.');
  }
}

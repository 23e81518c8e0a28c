import { useState } from 'react';
import { api } from '@/api/backend';
import { threadOf, withPolled } from '@/member-frame/data/polledMessages';
import { useAsync } from '@/member-frame/kit/useAsync';
import { useLastDefined } from '@/member-frame/kit/useLastDefined';
import { usePolling } from '@/member-frame/kit/usePolling';
import { bvAlert } from '@/services/alert';
import { logAndThrow } from '@/utils/failure';
import { list, records } from '@/utils/json';
import { Refused } from '@/utils/reply';
import { readStudyRoom, type StudyMessage, toMessage } from './records';

const POLL_MS = 5_000;

const NOT_FOUND = 'We could not find that study room.';

type RoomReply = { room?: Awaited<ReturnType<typeof readStudyRoom>>; refusal?: string };

/** Returns a refusal instead of throwing it, because trying again wouldn't help. */
async function readRoom(id: number): Promise<RoomReply> {
  if (!id) return { refusal: NOT_FOUND };
  try {
    return { room: await readStudyRoom(id) };
  } catch (error) {
    if (error instanceof Refused) return { refusal: error.message || NOT_FOUND };
    throw error;
  }
}

/** Loads a study room, and its new messages while the page is open. */
export function useStudyRoom(id: number, onBack: () => void) {
  const load = useAsync(() => readRoom(id).catch(logAndThrow('Study room detail error:')), [id]);
  // If the room can't be loaded again, the page keeps it. The next check for messages says if it
  // has closed.
  const room = useLastDefined(load.data?.room);
  const refusal = room ? undefined : load.data?.refusal;
  const [shownRoom, setShownRoom] = useState(room);
  const [thread, setThread] = useState(() => threadOf<StudyMessage>([]));
  const [memberCount, setMemberCount] = useState(0);
  if (room && room !== shownRoom) {
    setShownRoom(room);
    setThread(threadOf(room.messages));
    setMemberCount(room.memberCount);
  }

  usePolling(() => api.pollStudyRoom(id, thread.cursor), {
    isOn: id > 0 && refusal === undefined,
    subject: id,
    pause: POLL_MS,
    onReply: (reply) => {
      if (!reply || reply.state === 'not_found') return;
      if (reply.state !== 'active') {
        bvAlert('Room closed');
        onBack();
        return;
      }
      setThread((previous) => withPolled(previous, records(reply.messages).map(toMessage)));
      if (reply.participants) setMemberCount(list(reply.participants).length);
    },
  });
  return { load, room, refusal, thread, setThread, memberCount };
}

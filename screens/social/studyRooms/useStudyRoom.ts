import { useState } from 'react';
import { api } from '../../../api/backend';
import { threadOf, withPolled } from '../../../member-frame/data/polledMessages';
import { useAsync } from '../../../member-frame/kit/useAsync';
import { useLast } from '../../../member-frame/kit/useLast';
import { usePolling } from '../../../member-frame/kit/usePolling';
import { bvAlert } from '../../../services/alert';
import { logged } from '../../../utils/failure';
import { list, records } from '../../../utils/json';
import { Refused } from '../../../utils/reply';
import { readStudyRoom, type StudyMessage, toMessage } from './records';

const EVERY_MS = 5_000;

const NOT_FOUND = 'We could not find that study room.';

type Answer = { room?: Awaited<ReturnType<typeof readStudyRoom>>; refusal?: string };

/** The server's no is the answer to a room that can't be entered, and not worth another try. */
async function read(id: number): Promise<Answer> {
  if (!id) return { refusal: NOT_FOUND };
  try {
    return { room: await readStudyRoom(id) };
  } catch (error) {
    if (error instanceof Refused) return { refusal: error.message || NOT_FOUND };
    throw error;
  }
}

/** A study room with all that is said there while it is open. */
export function useStudyRoom(id: number, onBack: () => void) {
  const load = useAsync(() => read(id).catch(logged('Study room detail error:')), [id]);
  // A member of a room stays there: when it closes, the next look at its messages tells so.
  const room = useLast(load.data?.room);
  const refusal = room ? undefined : load.data?.refusal;
  const [from, setFrom] = useState(room);
  const [thread, setThread] = useState(() => threadOf<StudyMessage>([]));
  const [members, setMembers] = useState(0);
  if (room && room !== from) {
    setFrom(room);
    setThread(threadOf(room.messages));
    setMembers(room.members);
  }

  usePolling(() => api.pollStudyRoom(id, thread.cursor), {
    on: id > 0 && refusal === undefined,
    of: id,
    pause: EVERY_MS,
    heard: (reply) => {
      if (!reply || reply.state === 'not_found') return;
      if (reply.state !== 'active') {
        bvAlert('Room closed');
        onBack();
        return;
      }
      setThread((now) => withPolled(now, records(reply.messages).map(toMessage)));
      if (reply.participants) setMembers(list(reply.participants).length);
    },
  });
  return { load, room, refusal, thread, setThread, members };
}

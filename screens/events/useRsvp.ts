import {
  type EventInfo,
  getEvent,
  type RsvpState,
  rsvpEvent,
} from '../../member-frame/data/events';
import { NOTHING_DONE } from '../../member-frame/kit/once';
import { useAction } from '../../member-frame/kit/useAction';
import { useCurrent } from '../../member-frame/kit/useCurrent';

interface Options {
  /** The title of the alert that tells of a failure. */
  alert?: string;
  /** Given the event as it is after the answer. */
  done?: (event: EventInfo) => void;
}

/** The event that was read, and the member's answer to it, which shows once the server has it. */
export function useRsvp(read: EventInfo | undefined, { alert, done }: Options = {}) {
  const [event, change] = useCurrent(read);
  const { busy, run } = useAction((id: number, state: RsvpState | null) => rsvpEvent(id, state), {
    alert,
    once: {
      name: `answer to event ${event?.id}`,
      told: () => ['your answer', 'saved'],
      ask: async (id, state) => {
        const now = await getEvent(id);
        return (now.myState || null) === state ? now : NOTHING_DONE;
      },
      isHarmless: true,
      isQuiet: true,
    },
    done: (answered) => {
      change(() => answered);
      done?.(answered);
    },
  });
  return {
    event,
    busy,
    answer: (state: RsvpState | null) => void (event && run(event.id, state)),
  };
}

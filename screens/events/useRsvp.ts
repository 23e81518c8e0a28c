import { type EventInfo, getEvent, type RsvpState, rsvpEvent } from '@/member-frame/data/events';
import { NOTHING_DONE } from '@/member-frame/kit/once';
import { useAction } from '@/member-frame/kit/useAction';
import { useLocalCopy } from '@/member-frame/kit/useLocalCopy';
import { isBlindTap } from '@/platform/tapRule';

interface Options {
  /** The title of the alert if it fails. */
  alert?: string;
  /** Called with the updated event. */
  onDone?: (event: EventInfo) => void;
}

/**
 * Returns the event, and a function that saves the member's response. The event changes after the
 * server has saved it.
 */
export function useRsvp(loadedEvent: EventInfo | undefined, { alert, onDone }: Options = {}) {
  const [event, changeEvent] = useLocalCopy(loadedEvent);
  const { busy, run } = useAction((id: number, state: RsvpState | null) => rsvpEvent(id, state), {
    alert,
    once: {
      name: `answer to event ${event?.id}`,
      describe: () => ['your response to this event', 'saved'],
      check: async (id, state) => {
        const latest = await getEvent(id);
        return (latest.myState || null) === state ? latest : NOTHING_DONE;
      },
      isHarmless: true,
      isQuiet: true,
    },
    onDone: (updatedEvent) => {
      changeEvent(() => updatedEvent);
      onDone?.(updatedEvent);
    },
  });
  return {
    event,
    busy,
    answer: (state: RsvpState | null) => void (event && !isBlindTap() && run(event.id, state)),
  };
}

import { type MemberCall, member, Refusal } from '@/local-server/kernel/routes';
import { placeOf } from './life';
import type { Place } from './state';

/** Members who submit too late read this too. */
const NO_PLACE =
  'You don’t have a place on this task. You lose your place if you don’t submit your work in time.';

/** The app shows the `error` of these routes unchanged, so it must be a text and not a code. */
export const taskMember = (run: Parameters<typeof member>[0]) =>
  member((call, params) => {
    try {
      return run(call, params);
    } catch (error) {
      if (!(error instanceof Refusal) || !error.message) throw error;
      throw new Refusal(error.message, '', error.details);
    }
  });

export function ownPlaceById({ world, caller }: MemberCall, id: number): Place {
  const place = world.state.tasks.places.find((one) => one.id === id);
  if (place?.userId !== caller.id) throw new Refusal(NO_PLACE);
  return place;
}

export function ownPlace({ world, caller }: MemberCall, taskId: number): Place {
  const place = placeOf(world, caller.id, taskId);
  if (!place) throw new Refusal(NO_PLACE);
  return place;
}

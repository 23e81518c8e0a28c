import { type MemberCall, member, Refusal } from '../../kernel/routes';
import { placeOf } from './life';
import type { Place } from './state';

/** Members who hand in too late read it too. */
const NO_PLACE = 'You have no place on this task: it ends with the time for the work.';

/** The app shows the refusals of this area as they come: none may be a code with words elsewhere. */
export const current = (run: Parameters<typeof member>[0]) =>
  member((call, params) => {
    try {
      return run(call, params);
    } catch (error) {
      if (!(error instanceof Refusal) || !error.message) throw error;
      throw new Refusal(error.message, '', error.more);
    }
  });

export function placeById({ world, caller }: MemberCall, id: number): Place {
  const place = world.state.tasks.places.find((known) => known.id === id);
  if (place?.userId !== caller.id) throw new Refusal(NO_PLACE);
  return place;
}

export function joined({ world, caller }: MemberCall, taskId: number): Place {
  const place = placeOf(world, caller.id, taskId);
  if (!place) throw new Refusal(NO_PLACE);
  return place;
}

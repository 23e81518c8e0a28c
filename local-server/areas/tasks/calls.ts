import { type MemberCall, member, Refusal } from '../../kernel/routes';
import { placeOf, settle } from './life';
import type { Place } from './state';

/** A route of this area: what became due is carried out before it looks. */
export const current = (run: Parameters<typeof member>[0]) =>
  member((call, params) => {
    settle(call.world);
    return run(call, params);
  });

export function placeById({ world, caller }: MemberCall, id: number): Place {
  const place = world.state.tasks.places.find((known) => known.id === id);
  if (place?.userId !== caller.id) throw new Refusal('You have not joined this task.');
  return place;
}

export function joined({ world, caller }: MemberCall, taskId: number): Place {
  const place = placeOf(world, caller.id, taskId);
  if (!place) throw new Refusal('You have not joined this task.');
  return place;
}

/*
 * Serves what a member does while working on a task: listing their places, opening the room,
 * keeping a to-do list and sending proof. Handlers work on the caller's own places, found by a
 * filter on the caller's ID or through ownPlace and ownPlaceById. The three submitting routes each
 * build a Proof and pass it to submitWork. They differ in how the place is found, which parts of
 * the proof are required, and what they answer when submitWork returns nothing.
 */
import { choiceParam, idParam, requiredText, textParam } from '@/local-server/kernel/params';
import { type MemberCall, member, Refusal, type RpcRoutes } from '@/local-server/kernel/routes';
import { number, records, text, type Wire } from '@/utils/json';
import { MAX_LENGTHS } from '@/utils/maxLengths';
import { ownPlace, ownPlaceById, taskMember } from './calls';
import { REJECTED, submitWork } from './life';
import { ownProof, proofRoutes } from './proofs';
import { earningsReply, placeReply, roomReply, shownState, stageOf } from './reply';
import type { Proof } from './state';

const MAX_TODOS = 100;

/**
 * These stages are in the counts even at zero. Rejected is left out because it is added only when
 * there is at least one.
 */
const STAGES = ['applied', 'queued', 'active', 'submitted', 'completed'];

export const workingRoutes: RpcRoutes = {
  ...proofRoutes,

  '/api/tasks/my-tasks': taskMember(({ world, caller }, params) => {
    // The filter matches either the calculated stage or the stored state, and an empty value keeps
    // all places.
    const status = textParam(params, 'state', 40);
    // The filter makes a new array, so reversing it doesn't change the stored order.
    const ownPlaces = world.state.tasks.places
      .filter(({ userId }) => userId === caller.id)
      .reverse();
    // Counted before the status filter, so the counts stay the same whichever state the app asks
    // for.
    const stages = ownPlaces.map((place) => stageOf(world, place));
    const count = (stage: string) => stages.filter((one) => one === stage).length;
    const rejectedCount = count('rejected');
    return {
      success: true,
      tasks: ownPlaces
        .filter((place) => !status || [stageOf(world, place), place.state].includes(status))
        .map((place) => placeReply(world, place)),
      counts: {
        ...Object.fromEntries(STAGES.map((stage) => [stage, count(stage)])),
        ...(rejectedCount > 0 && { rejected: rejectedCount }),
      },
      total_applied: count('applied'),
      total_queued: count('queued'),
      total_active: count('active'),
      total_completed: count('completed'),
      earnings: earningsReply(world, caller.id),
    };
  }),

  '/api/tasks/room-data': taskMember((call, params) => {
    const place = ownPlace(call, idParam(params, 'task_id'));
    if (place.state === 'rejected') throw new Refusal(REJECTED);
    return roomReply(call.world, place);
  }),

  '/api/tasks/todos': member((call, params) => {
    const { todos } = call.world.state.tasks;
    const userId = call.caller.id;
    const { taskId } = ownPlace(call, idParam(params, 'task_id'));
    const savedTodos = todos.find((one) => one.userId === userId && one.taskId === taskId);
    if (choiceParam(params, 'action', ['get', 'save']) === 'get') {
      return { success: true, todos: savedTodos?.items ?? [] };
    }
    // Saving replaces the whole list. Items after the first 100 are dropped, and only a literal
    // true counts as done, so 1 or "true" is saved as false.
    const items = records(params.todos)
      .slice(0, MAX_TODOS)
      .map((item) => ({
        id: number(item.id),
        text: text(item.text).slice(0, 500),
        done: item.done === true,
      }));
    // Changing the saved entry in place keeps one entry per member and task, which the lookup
    // above relies on.
    if (savedTodos) savedTodos.items = items;
    else todos.push({ userId, taskId, items });
    return { success: true, todos: items };
  }),

  '/api/tasks/submit-work': taskMember((call, params) => {
    const place = ownPlaceById(call, idParam(params, 'participant_id'));
    // The proof is built first, so a missing link is refused before submitWork runs.
    const activity = submitWork(call.world, place, linkedProof(call, params));
    return { success: true, activity_state: activity ? shownState(activity) : 'draft' };
  }),

  '/api/tasks/submit-activity': taskMember((call, params) => {
    const place = ownPlace(call, idParam(params, 'task_id'));
    if (!submitWork(call.world, place, linkedProof(call, params))) throw new Refusal(BAD_LINK);
    return { success: true };
  }),

  '/api/tasks/activity/submit': taskMember((call, params) => {
    const place = ownPlace(call, idParam(params, 'task_id'));
    const proof: Proof = {
      url: textParam(params, 'proof_url', MAX_LENGTHS.link),
      text: textParam(params, 'proof_text'),
      file: ownProof(call.world, call.caller.id, textParam(params, 'proof_file_url', 500)),
    };
    // No single part is required here, but at least one must be present.
    if (!proof.url && !proof.text && !proof.file) throw new Refusal('Add a proof of your work.');
    const activity = submitWork(call.world, place, proof);
    if (!activity) throw new Refusal(BAD_LINK);
    return { success: true, activity_id: activity.id, name: `BRV-A-${activity.id}` };
  }),
};

/**
 * Declared after the routes that use it. That works because handlers read it only when they are
 * called, after the module has loaded.
 */
const BAD_LINK = 'That link is not valid. Check it and try again.';

const linkedProof = ({ world, caller }: MemberCall, params: Wire): Proof => ({
  url: requiredText(params, 'proof_url', MAX_LENGTHS.link),
  text: textParam(params, 'notes'),
  file: ownProof(world, caller.id, textParam(params, 'proof_screenshot_url', 500)),
});

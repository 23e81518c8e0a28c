/*
 * Builds the objects that describe tasks, places, submitted work, employers and top earners to the
 * app. taskReply is the common base, which detailReply and employerReply spread and then extend or
 * override. Replies about a place first pass its state through stateForApp, so that the list stage
 * and the place itself agree on work that was sent back. Sums are made in cents by payFor and
 * turned into dollars last, and paidAt, not the state, decides whether work counts as paid.
 */
import { accountById, nameOf } from '@/local-server/areas/accounts';
import { balanceOf } from '@/local-server/areas/diamonds';
import { boardName, mayRank, nameFor } from '@/local-server/areas/people/members';
import { dollars } from '@/local-server/areas/wallet';
import { DAY, HOUR, timeSpan } from '@/local-server/kernel/days';
import { extraFields, isPlain } from '@/local-server/kernel/plain';
import type { World } from '@/local-server/kernel/world';
import { pluralize } from '@/utils/pluralize';
import { kenyanDate, toServerTime } from '@/utils/time';
import { mayReview, NO_BUDGET, verdictOn } from './decisions';
import { canPay, isAutomatic, isOffered, postedTasks, spotsLeft, taskById } from './funds';
import { badgesOf, feeFor, missingFor } from './gates';
import { isShown, placeOf, REJECTED, refusalFor } from './life';
import { QUEUE_QUIZ } from './queue';
import { type Activity, type Place, type Task, TIERS } from './state';

/**
 * Returns an employer's name. Everyone sees the name of a company, but only members who have worked
 * for them see the name of a member who hides.
 */
function employerName(world: World, userId: number, viewerId: number): string {
  const company = world.state.tasks.employers.find((one) => one.userId === userId);
  if (company) return company.name;
  // One place on any of the employer's tasks is enough, and its state isn't looked at. Without
  // one, nameFor chooses what this viewer may see.
  const isKnown = postedTasks(world, userId).some(({ id }) => placeOf(world, viewerId, id));
  return isKnown ? nameOf(world, userId) : nameFor(world, userId, viewerId);
}

/** Returns the member's skills, from their badges and their profile. */
export function skillsOf(world: World, userId: number, names: readonly string[]): string[] {
  const ids = accountById(world, userId)?.profile.top_skill_ids;
  // Skill ids count from 1, so id 2 means names[1]. With names ['Excel', 'Canva'] and ids [2, 9],
  // only 'Canva' comes back, because an id without a name adds nothing. A profile without an array
  // of ids gives no chosen skills.
  const chosenSkills = Array.isArray(ids) ? ids.flatMap((id) => names[Number(id) - 1] ?? []) : [];
  return [...badgesOf(world, userId), ...chosenSkills];
}

/** A task as the lists show it. */
export function taskReply(world: World, viewerId: number, task: Task, skills: string[] = []) {
  const { name: tierName } = TIERS[task.tier];
  // This fee depends on the viewer and can be 0, while application_cost and entry_fee in the reply
  // show the tier's fixed fee.
  const fee = feeFor(world, viewerId, task);
  const missing = missingFor(world, viewerId, task);
  const pay = dollars(task.cents);
  const left = spotsLeft(world, task);
  // The badge is tried before the category, and the first hit becomes the match reason. Empty
  // values are skipped so that they can't match. A caller that passes no skills gets matched as
  // false.
  const match = [task.badge, task.category].find((skill) => skill && skills.includes(skill));
  return {
    id: task.id,
    name: task.name,
    summary: task.summary,
    description: task.description,
    category: task.category,
    domain: task.category,
    quiz_category_code: QUEUE_QUIZ,
    platform: task.platform,
    gate_tier: task.tier,
    tier: task.tier,
    gate_tier_label: `${tierName} · ${task.tier}`,
    tier_label: tierName,
    gate_status: missing.length > 0 ? 'locked' : 'open',
    gate_missing: missing,
    reward: pay,
    reward_usd: pay,
    payout: pay,
    task_payout: pay,
    pay_type: task.payType,
    application_cost: TIERS[task.tier].fee,
    diamond_entry: fee,
    entry_fee: TIERS[task.tier].fee,
    ...extraFields({
      // The fee for microtasks covers a whole day.
      day_paid: fee === 0,
      has_quiz: task.tier !== 'L0',
    }),
    spots_left: left,
    spots_remaining: left,
    task_spots: task.spots,
    application_count: countApplicants(world, task),
    work_format: task.format,
    work_location: task.location,
    deadline_days: Math.max(0, Math.ceil((task.closesAt - world.now()) / DAY)),
    task_turnaround: timeSpan(task.hours * HOUR),
    badge_required: task.badge || 'none',
    badge_required_label: task.badge && `${task.badge} badge`,
    matched: match !== undefined,
    match_reasons: match ? [`You know ${match}`] : [],
    is_hot: task.hot,
    is_universal: task.tier === 'L1' && !task.badge && !task.standard,
    is_microtask: task.tier === 'L0',
    saved: world.state.tasks.saved.some(
      ({ userId, taskId }) => userId === viewerId && taskId === task.id,
    ),
  };
}

/**
 * Counts places in every state, rejected ones included, so this is not the number of spots taken.
 */
const countApplicants = (world: World, { id }: Task): number =>
  world.state.tasks.places.filter(({ taskId }) => taskId === id).length;

export function detailReply(world: World, viewerId: number, task: Task) {
  const place = placeOf(world, viewerId, task.id);
  const hasJoined = place !== undefined && place.state !== 'rejected';
  // A rejected place gives the fixed REJECTED text, any other place gives no refusal, and only a
  // viewer without a place is put through refusalFor. This keeps members who have already joined
  // from being shown a reason why they can't join.
  const refusal =
    place?.state === 'rejected' ? REJECTED : place ? undefined : refusalFor(world, viewerId, task);
  // Rounds up so that a started day still counts: 25 hours left shows as 2 days, and 1 hour as 1
  // day. Zero or less reads "Closed", as does a task closed early.
  const days = Math.ceil((task.closesAt - world.now()) / DAY);
  return {
    success: true,
    task: {
      ...taskReply(world, viewerId, task),
      ...(place &&
        extraFields({ can_submit: place.state === 'active' || place.state === 'in_progress' })),
      what_you_do: task.steps.map((step, index) => `${index + 1}. ${step}`).join('\n'),
      skills_required: task.skills,
      max_participants: task.spots,
      closes_in: days > 0 && !task.closed ? pluralize(days, 'day') : 'Closed',
      turnaround: timeSpan(task.hours * HOUR),
      is_escrow_funded: !isAutomatic(task),
      eligibility_region: 'Kenya',
      ...employerFigures(world, task.employerId, viewerId),
    },
    instructions: task.steps,
    can_participate: !hasJoined && !refusal,
    already_joined: hasJoined,
    gate_reason: refusal ?? '',
  };
}

function employerFigures(world: World, employerId: number, viewerId: number) {
  const rate = approvalOf(world, employerId);
  // The rate is left out when no work has been decided yet. The test is for undefined because a
  // rate of 0 is a real result and must be shown.
  return {
    employer_id: employerId,
    employer_name: employerName(world, employerId, viewerId),
    employer_tasks_posted: postedTasks(world, employerId).length,
    ...(rate !== undefined && { employer_approval_rate: rate }),
  };
}

/**
 * Which work belongs to an employer is decided by mayReview, so the approval rate and the total
 * paid change along with that rule.
 */
const workFor = (world: World, userId: number): Activity[] =>
  world.state.tasks.activities.filter((activity) => mayReview(world, userId, activity));

/** Returns the share of reviewed work that was paid, in per cent. */
function approvalOf(world: World, employerId: number): number | undefined {
  const work = workFor(world, employerId);
  const paidCount = work.filter(({ paidAt }) => paidAt !== undefined).length;
  // Work that is still waiting counts on neither side. With 3 paid, 1 rejected and 2 submitted,
  // the rate is 3 of 4, or 75. Paid work must not also have the state "rejected", or it would be
  // counted twice.
  const decidedCount = paidCount + work.filter(({ state }) => state === 'rejected').length;
  return decidedCount ? Math.round((paidCount / decidedCount) * 100) : undefined;
}

/** In cents. */
const payFor = (world: World, work: readonly Activity[]): number =>
  work.reduce((sum, { taskId }) => sum + taskById(world, taskId).cents, 0);

/** Returns the average rating to one decimal place, or 0 if there is none. */
export function ratingOf(work: readonly Activity[]): number {
  const ratings = work.flatMap(({ rating }) => rating ?? []);
  // Dividing by 1 when there are no ratings gives 0 instead of NaN. Ratings of 5, 4 and 4 have a
  // mean of 4.33, which is returned as 4.3.
  const mean = ratings.reduce((sum, one) => sum + one, 0) / (ratings.length || 1);
  return Math.round(mean * 10) / 10;
}

export function employerReply(world: World, viewerId: number, userId: number) {
  const tasks = postedTasks(world, userId).filter((task) => isShown(world, viewerId, task));
  const company = world.state.tasks.employers.find((employer) => employer.userId === userId);
  // A member without a company whose tasks are all hidden from this viewer gets the same answer as
  // an id that doesn't exist. A company is found even with no tasks to show.
  if (!company && tasks.length === 0) return { success: false, error: 'Employer not found' };
  const paidWork = workFor(world, userId).filter(({ paidAt }) => paidAt !== undefined);
  const since = company?.since ?? accountById(world, userId)?.joinedAt ?? world.now();
  // tasks_posted counts all the tasks that the viewer may see, while other_tasks keeps only those
  // still on offer. There, the tier key after the spread replaces the tier's code with its name in
  // lower case; gate_tier still has the code.
  return {
    success: true,
    name: employerName(world, userId, viewerId),
    verified: company?.verified ?? false,
    since: String(new Date(since).getUTCFullYear()),
    badges: company?.badges ?? [],
    tasks_posted: tasks.length,
    hire_rate: approvalOf(world, userId),
    // Nobody rates employers, so there is no "rating".
    total_paid: dollars(payFor(world, paidWork)),
    other_tasks: tasks
      .filter((task) => isOffered(world, task))
      .map((task) => ({
        ...taskReply(world, viewerId, task),
        tier: TIERS[task.tier].name.toLowerCase(),
      })),
  };
}

/**
 * The order matters, because STEPS_DONE holds counts that are compared with positions in this
 * list. Adding, removing or moving a step means changing those counts too, and "paid" must equal
 * the length of the list for every step to show as done.
 */
const STEPS = [
  ['qualified', 'Qualify', 'The fee is paid and the quiz passed'],
  ['work', 'Do the work', 'Follow the brief and tick off your checklist'],
  ['review', 'The client reviews it', 'At most 72 hours'],
  ['paid', 'Get paid', 'The money goes to your Task Earnings'],
] as const;

/** How many steps are done in each state. */
const STEPS_DONE: Record<Place['state'], number> = {
  applied: 0,
  qualifying: 0,
  queued: 0,
  active: 1,
  in_progress: 1,
  submitted: 2,
  rejected: 2,
  paid: 4,
};

export function roomReply(world: World, place: Place) {
  const task = taskById(world, place.taskId);
  const doneCount = STEPS_DONE[place.state];
  const verdict = verdictOn(world, place);
  return {
    success: true,
    reward: dollars(task.cents),
    name: task.name,
    tier_label: TIERS[task.tier].name,
    employer_id: task.employerId,
    employer_name: employerName(world, task.employerId, place.userId),
    turnaround: timeSpan(task.hours * HOUR),
    category: task.category,
    steps: STEPS.map(([key, label, sub], index) => {
      // The first step that isn't done is the active one, and only that step shows the verdict in
      // place of its usual text. For "submitted" the count is 2, so steps 0 and 1 are done and
      // step 2, the review, is active. For "paid" the count is 4 and no step is active.
      const active = index === doneCount;
      return { key, label, sub: (active && verdict) || sub, done: index < doneCount, active };
    }),
  };
}

/** Returns how much of the time for the work is left. */
const timeLeft = (world: World, task: Task, { activeAt = 0 }: Place): number =>
  Math.max(0, activeAt + task.hours * HOUR - world.now());

/**
 * Returns the state that the app gets. The plain server doesn't say that work was sent back, so its
 * state stays "submitted".
 */
function stateForApp(world: World, place: Place): Place['state'] {
  // A place can have several activities, and the last one in the list decides. Earlier work that
  // was sent back no longer matters once newer work has been added.
  const work = world.state.tasks.activities.findLast(({ placeId }) => placeId === place.id);
  const isSentBack = place.state === 'active' && work?.state === 'revision';
  return isPlain() && isSentBack ? 'submitted' : place.state;
}

/** Returns the stage under which the app lists a member's task. */
export function stageOf(world: World, place: Place): string {
  // Some states share a stage: "qualifying" is listed with "applied", and "in_progress" with
  // "active". States not named here pass through unchanged, so a new state would become a stage of
  // its own.
  const state = stateForApp(world, place);
  if (state === 'qualifying') return 'applied';
  if (state === 'in_progress') return 'active';
  return state === 'paid' ? 'completed' : state;
}

export function placeReply(world: World, place: Place) {
  const task = taskById(world, place.taskId);
  const pay = dollars(task.cents);
  const client = employerName(world, task.employerId, place.userId);
  // Never below 0, and a place without activeAt is counted from time 0, so it shows as overdue. A
  // 72-hour task that became active 61 hours ago has 11 hours left, which is under 12 and
  // therefore urgent.
  const leftMs = timeLeft(world, task, place);
  const state = stateForApp(world, place);
  // Only state and stage use the converted state. The deadline fields and completed_activities
  // read place.state, so work that was sent back keeps its deadline even where the app is told
  // "submitted".
  return {
    id: place.id,
    participant_id: place.id,
    task_id: task.id,
    task_name: task.name,
    title: task.name,
    state,
    stage: state === 'paid' ? 'completed' : state,
    reward_usd: pay,
    payout: pay,
    reward: pay,
    platform: task.platform,
    category: task.category,
    domain: task.category,
    short_description: task.summary || task.description,
    client,
    ...extraFields({ is_microtask: task.tier === 'L0' }),
    activity_count: task.tier === 'L0' ? 0 : STEPS.length,
    completed_activities: STEPS_DONE[place.state],
    ...(place.state === 'applied' && { review_status: 'pending' }),
    ...(place.state === 'active' && {
      due_in: leftMs > 0 ? timeSpan(leftMs) : '',
      deadline_text: leftMs > 0 ? `${timeSpan(leftMs)} left` : 'Overdue',
      deadline_urgent: leftMs < 12 * HOUR,
    }),
    ...(place.paidAt !== undefined && { paid_date: kenyanDate(place.paidAt) }),
  };
}

export function earningsReply(world: World, userId: number) {
  const ownActivities = world.state.tasks.activities.filter(
    (activity) => activity.userId === userId,
  );
  const paidWork = ownActivities.filter(({ paidAt }) => paidAt !== undefined);
  // Only work in the state "submitted" counts as pending here, whereas bucketOf also puts work
  // that was sent back under "pending". The available figure is the earned diamond balance rounded
  // down, so it is not in the same unit as total.
  return {
    // Not the balance of the wallet, which also has prizes in it.
    total: dollars(payFor(world, paidWork)),
    pending: ownActivities.filter(({ state }) => state === 'submitted').length,
    available: Math.floor(balanceOf(world, userId).earned),
  };
}

/** Returns the group in which the app lists a member's work. */
export function bucketOf({ state }: Activity): 'earned' | 'pending' | 'rejected' | 'expired' {
  if (state === 'paid' || state === 'auto_approved') return 'earned';
  if (state === 'voided') return 'expired';
  // Every state not handled above counts as pending, among them "submitted" and "revision".
  return state === 'rejected' ? state : 'pending';
}

/** Returns "paid" for all paid work, even if it was approved automatically. */
export const shownState = ({ state, paidAt }: Activity) => (paidAt === undefined ? state : 'paid');

export function activityReply(world: World, viewerId: number, activity: Activity) {
  const task = taskById(world, activity.taskId);
  const pay = dollars(task.cents);
  // Keeps a missing time undefined, so that JSON leaves the field out instead of receiving a
  // converted empty date.
  const timeText = (ms: number | undefined) => (ms === undefined ? undefined : toServerTime(ms));
  const canReview = mayReview(world, viewerId, activity);
  const canFund = canPay(world, task);
  // Approval and payment are shown separately. Work approved automatically but not yet paid has
  // the state "auto_approved", the status "earned" and an amount_paid of 0. Once paidAt is set,
  // the state reads "paid", while is_auto_approved stays true as long as the stored state does.
  return {
    id: activity.id,
    task_id: task.id,
    name: task.name,
    task_name: task.name,
    worker_name: nameOf(world, activity.userId),
    state: shownState(activity),
    status: bucketOf(activity),
    is_microtask: task.tier === 'L0',
    platform: task.platform,
    category: task.category,
    client: employerName(world, task.employerId, viewerId),
    // The employer opens this link to review the work.
    proof_url: activity.url || activity.file,
    proof_text: activity.text,
    credits_earned: pay,
    payout: pay,
    amount_paid: activity.paidAt === undefined ? 0 : pay,
    revision_count: activity.revisions,
    review_note: activity.note,
    employer_rating: activity.rating,
    employer_feedback: activity.feedback,
    is_auto_approved: activity.state === 'auto_approved',
    submitted_at: timeText(activity.submittedAt),
    reviewed_at: timeText(activity.reviewedAt),
    approved_at: timeText(activity.paidAt),
    paid_at: timeText(activity.paidAt),
    ...extraFields({ can_review: canReview }),
    posted_caption: activity.text,
    can_fund: canFund,
    blocked_reason: canFund ? '' : NO_BUDGET,
  };
}

export function taskersReply(world: World, viewerId: number, max: number) {
  const paidWork = world.state.tasks.activities.filter(({ paidAt }) => paidAt !== undefined);
  const ids = [...new Set(paidWork.map(({ userId }) => userId))];
  // Members who may not be ranked are removed before sorting and cutting, so they leave no gaps
  // and take up none of the max rows. More paid tasks come first and cents only break ties: 5
  // tasks for $10 rank above 4 tasks for $40. Members equal in both still get different ranks.
  return ids
    .filter((userId) => mayRank(world, userId, viewerId))
    .map((userId) => {
      const ownActivities = paidWork.filter((activity) => activity.userId === userId);
      return { userId, tasks: ownActivities.length, cents: payFor(world, ownActivities) };
    })
    .sort((a, b) => b.tasks - a.tasks || b.cents - a.cents)
    .slice(0, max)
    .map(({ userId, tasks, cents }, index) => {
      const name = boardName(world, userId);
      // Names are split at spaces and underscores, so "mary_ann lee" gives m, a and l, of which
      // the first two become "MA". A name of one word gives a single letter.
      const initials = name.split(/[\s_]+/).map((word) => word.charAt(0));
      return {
        rank: index + 1,
        user_id: userId,
        name,
        initials: initials.slice(0, 2).join('').toUpperCase(),
        tasks,
        earned_usd: dollars(cents),
        is_me: userId === viewerId,
      };
    });
}

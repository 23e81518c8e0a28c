/*
 * Serves the profile page of the calling member: the full profile, how complete it is, a few
 * figures about their tasks, and updates. The data lives in two records: the account with its own
 * `profile` fields, and the profile that other members see, which `profileOf` returns. Reading
 * merges the two, and an update splits its params between them. Figures such as level, wins and
 * delivered tasks are worked out from other areas on each request and aren't stored here.
 */
import { area } from '@/local-server/kernel/area';
import { kenyanClock } from '@/local-server/kernel/days';
import { choiceParam, textParam, validName } from '@/local-server/kernel/params';
import { extraFields } from '@/local-server/kernel/plain';
import { member, Refusal, type RpcRoutes } from '@/local-server/kernel/routes';
import type { Account, World } from '@/local-server/kernel/world';
import { list, type Wire } from '@/utils/json';
import { cityFrom, loginOf } from './accounts';
import { profileBadges } from './appCourses';
import { categoriesOf, finishedQuizzesOf, levelOf, winCountIn, winRate } from './careers/finished';
import { lookOf } from './coinShop';
import { streakOf } from './daily';
import { agentSince } from './exams/agents';
import { profileOf } from './people/members';
import { GENDERS, type Profile } from './people/state';
import { setSwitches } from './preferences/switches';
import { linkParam } from './socialLinks';
import { CATEGORIES } from './tasks/finding';
import { ratingOf } from './tasks/reply';
import { amountOf, withdrawalsOf } from './withdrawals';

/**
 * Works as a list of permitted names together with `LINKS`: a param in neither list, and not
 * handled by name below, is ignored. A new text field has to be added here to be saved.
 */
const TEXTS = [
  'first_name',
  'last_name',
  'referral_source',
  'user_segment',
  'preferred_categories',
  'city',
];
const LINKS = ['social_tiktok', 'social_instagram', 'social_x'];
const MAX_LENGTH = 500;
const CATEGORIES_SHOWN = 8;
const ATTEMPTS_SHOWN = 5;

/** Returns which parts of their profile a member has filled in. */
function completenessOf(world: World, { id, name, email, referralCode, profile }: Account) {
  const { social_tiktok, social_instagram, social_x } = profile;
  // Gender and university come from the profile that other members see, so it doesn't matter on
  // which page they were entered.
  const { gender, education } = profileOf(world, id);
  const checks = {
    has_name: Boolean(name),
    has_email: Boolean(email),
    has_gender: Boolean(gender),
    has_socials: Boolean(social_tiktok || social_instagram || social_x),
    has_university: Boolean(education),
    has_referral: Boolean(referralCode),
  };
  // The total follows from the checks, so a new check changes the percentage for everyone. At
  // present there are six: with four of them met, 4 / 6 gives 67.
  const total = Object.keys(checks).length;
  const done = Object.values(checks).filter(Boolean).length;
  return { ...checks, done, total, percent: Math.round((done / total) * 100) };
}

/** Returns the profile fields among the params. Others are ignored. */
function profileFields(params: Wire): Account['profile'] {
  const fields: Account['profile'] = {};
  // Tests whether the name is present, not whether it has a value. Fields that weren't sent stay
  // out of the result, and the update then leaves their stored values alone.
  for (const name of TEXTS) if (name in params) fields[name] = textParam(params, name, MAX_LENGTH);
  for (const name of LINKS) if (name in params) fields[name] = linkParam(params, name);
  if ('top_skill_ids' in params) {
    const ids = list(params.top_skill_ids);
    // An empty list passes and clears the skills. Whether an id has a category isn't checked here;
    // `topSkills` skips those without one.
    if (ids.length > 5 || !ids.every((id): id is number => Number.isInteger(id))) {
      throw new Refusal('invalid_params', 'Choose up to 5 skills.');
    }
    fields.top_skill_ids = ids;
  }
  return fields;
}

/** Returns the fields that belong to the profile that other members see. */
function publicFields(params: Wire): Partial<Profile> {
  // Spreading `false` adds nothing, so a param that wasn't sent leaves no key that could overwrite
  // the stored value.
  return {
    ...('user_gender' in params && { gender: choiceParam(params, 'user_gender', GENDERS) }),
    ...('university_name' in params && { education: textParam(params, 'university_name', 120) }),
  };
}

function topSkills({ profile }: Account): string[] {
  const ids = Array.isArray(profile.top_skill_ids) ? profile.top_skill_ids : [];
  // Ids count from 1, so id 3 reads index 2. An id outside the list gives an empty array, which
  // `flatMap` drops.
  return ids.flatMap((id) => CATEGORIES[id - 1] ?? []);
}

/**
 * Work counts as delivered whether it was paid or approved automatically. Both the profile and the
 * member stats use this, so their counts agree.
 */
const deliveredTasks = (world: World, id: number) =>
  world.state.tasks.activities.filter(
    ({ userId, state }) => userId === id && (state === 'paid' || state === 'auto_approved'),
  );

/** Returns what a member has played, earned and delivered. */
function statsOf(world: World, { id }: Account) {
  // Level, wins, categories and recent attempts all come from this one list, so they can't
  // contradict each other.
  const quizzes = finishedQuizzesOf(world, id);
  const { level, name } = levelOf(quizzes);
  // In a follow, `by` follows `who`. If 11 follows 12, that adds one to `following` of 11 and one
  // to `followers` of 12.
  const { follows } = world.state.people;
  // Withdrawals that haven't been sent don't count. The amounts are added up in hundredths and
  // divided once at the end, so 25000 becomes 250.
  const withdrawals = withdrawalsOf(world, id).filter(({ sent }) => sent);
  // `recent_attempts` takes the last five quizzes and reverses them: of seven, it lists 7, 6, 5,
  // 4, 3. That is newest first as long as the list starts with the oldest.
  return {
    level,
    level_name: name,
    quizzes_played: quizzes.length,
    won: winCountIn(quizzes),
    win_rate: winRate(quizzes),
    streak: streakOf(world, id),
    followers: follows.filter(({ who }) => who === id).length,
    following: follows.filter(({ by }) => by === id).length,
    top_categories: categoriesOf(quizzes)
      .slice(0, CATEGORIES_SHOWN)
      .map((category) => ({
        name: category.name,
        total: category.quizzes.length,
        won: winCountIn(category.quizzes),
      })),
    recent_attempts: quizzes
      .slice(-ATTEMPTS_SHOWN)
      .reverse()
      .map((quiz) => ({
        name: quiz.name,
        date: kenyanClock(quiz.at),
        score: quiz.right,
        passed: quiz.won,
      })),
    badges: profileBadges(world, id).map((badge) => ({
      name: badge.name,
      icon: '🏅',
      description: badge.assessment_name,
    })),
    tasks_delivered: deliveredTasks(world, id).length,
    total_withdrawn: withdrawals.reduce((total, one) => total + amountOf(one), 0) / 100,
  };
}

/**
 * The time zone matters at the end of a month: 22:30 UTC on 31 March is already 1 April in
 * Nairobi, so the member joined in April.
 */
const monthOf = (ms: number): string =>
  new Date(ms).toLocaleString('en-GB', {
    timeZone: 'Africa/Nairobi',
    month: 'long',
    year: 'numeric',
  });

const rpcRoutes: RpcRoutes = {
  '/api/profile/completeness': member(({ world, caller }) => ({
    success: true,
    phone: caller.phone,
    onboarding_completed: caller.onboarded,
    must_reset_password: caller.mustResetPassword,
    username: caller.username,
    ...completenessOf(world, caller),
  })),

  '/api/profile/me': member(({ world, caller }) => {
    const { bio, country, gender, education } = profileOf(world, caller.id);
    // The stored profile fields are spread first, so that the account's own values win where names
    // are the same. `city`, for instance, is the matched city and not the text that the member
    // typed. Without a username, `handle` stays as empty as the username.
    return {
      success: true,
      ...caller.profile,
      id: caller.id,
      name: caller.name,
      email: caller.email,
      login: loginOf(caller),
      phone: caller.phone,
      username: caller.username,
      handle: caller.username && `@${caller.username}`,
      avatar_url: caller.avatar,
      bio,
      user_gender: gender,
      university_name: education,
      city: caller.city,
      country,
      timezone: 'GMT+3',
      verified: caller.verified,
      is_agent: agentSince(world, caller.id) !== undefined,
      referral_code: caller.referralCode,
      top_skill_names: topSkills(caller),
      join_date: monthOf(caller.joinedAt),
      cosmetics: lookOf(world, caller.id),
      ...statsOf(world, caller),
      ...extraFields({ has_password: caller.password !== '' }),
    };
  }),

  '/api/community/member-stats': member(({ world, caller }) => {
    const tasks = deliveredTasks(world, caller.id);
    return {
      success: true,
      profile_strength: completenessOf(world, caller).percent,
      total_jobs: tasks.length,
      avg_rating: ratingOf(tasks),
      badges_held: profileBadges(world, caller.id).map(({ name }) => ({ name })),
    };
  }),

  '/api/profile/update': member(({ world, caller }, params) => {
    // Both helpers check their params before anything is written, so a param that they refuse
    // leaves the account as it was.
    const fields = profileFields(params);
    const publicProfile = publicFields(params);
    // Falls back to the stored half of the name: if Amina Yusuf sends just the last name "Otieno",
    // the result is "Amina Otieno".
    const first = fields.first_name ?? caller.profile.first_name ?? '';
    const last = fields.last_name ?? caller.profile.last_name ?? '';
    const name = `${first} ${last}`.trim();
    // Updates without a first or last name skip this, so they neither check nor change the current
    // name.
    if (name !== caller.name && (fields.first_name || fields.last_name))
      caller.name = validName(name);
    // The account gets the matched city, while the text as entered is saved with the other fields
    // below.
    if (typeof fields.city === 'string') caller.city = cityFrom(world, caller, fields.city);
    // Onboarding can be completed here but not undone, as any value other than `true` is ignored.
    if (params.onboarding_completed === true) caller.onboarded = true;
    const hasPush = params.push_notifications_enabled;
    if (typeof hasPush === 'boolean') setSwitches(world, caller.id, { comm_push_enabled: hasPush });
    Object.assign(caller.profile, fields);
    // Writes into the object that `profileOf` returns, so this depends on it being the stored
    // profile and not a copy.
    Object.assign(profileOf(world, caller.id), publicProfile);
    return { success: true };
  }),
};

export default area({ rpcRoutes });

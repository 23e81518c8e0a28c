/** @jest-environment node */
import { quietWorld } from '@/local-server/testWorld';

const MEMBER = 11;
const NEWCOMER = 18;

it('shows what a new member has entered, whichever page they used', () => {
  const { ask } = quietWorld();
  // The skill ids count from 1 in the list of categories: 3 is "Data Entry" and 13 is
  // "Translation". The city is in lower case to show that it is matched to its proper name.
  const form = { first_name: 'Amina', last_name: 'Yusuf', city: 'nairobi', top_skill_ids: [3, 13] };
  ask(NEWCOMER, '/api/profile/update', { ...form, push_notifications_enabled: false });
  // Sends no name, so the reply below also shows that a later update keeps the earlier one.
  ask(NEWCOMER, '/api/profile/update', { referral_source: 'friend', onboarding_completed: true });
  // The bio is entered through the community page but has to appear on the other profile page too.
  ask(NEWCOMER, '/api/v1/community/me/update', { bio: 'I translate.' });

  expect(ask(NEWCOMER, '/api/profile/me')).toMatchObject({
    name: 'Amina Yusuf',
    city: 'Nairobi',
    country: 'Kenya',
    bio: 'I translate.',
    referral_source: 'friend',
    top_skill_names: ['Data Entry', 'Translation'],
    level: 1,
    level_name: 'Newcomer',
    quizzes_played: 0,
    total_withdrawn: 0,
  });
  expect(ask(NEWCOMER, '/api/profile/completeness')).toMatchObject({ onboarding_completed: true });
});

it('shares the gender and the university between both profile pages', async () => {
  const { ask, askAndWait } = quietWorld();
  const completeness = { has_gender: true, has_university: true };
  await askAndWait(NEWCOMER, '/api/v1/community/me/update', { username: 'amina' });
  // Another member has searched for people before.
  await askAndWait(MEMBER, '/api/v1/community/people', { gender: 'female' });
  // The two pages use different names for the same fields: `user_gender` here is `gender` there,
  // and `university_name` is `education`.
  ask(NEWCOMER, '/api/profile/update', {
    user_gender: 'female',
    university_name: 'Moi University',
  });
  const profile = { gender: 'female', education: 'Moi University' };
  expect(await askAndWait(NEWCOMER, '/api/v1/community/me')).toMatchObject({ data: profile });
  expect(ask(NEWCOMER, '/api/profile/completeness')).toMatchObject(completeness);
  // The search must find a gender that was set after the earlier search, so a result remembered
  // from then would not do. The higher limit leaves room for the new member among the others.
  const people = await askAndWait(MEMBER, '/api/v1/community/people', {
    gender: 'female',
    limit: 50,
  });
  expect(JSON.stringify(people)).toContain('Amina Yusuf');

  // Now the other way round: another member enters both on the community page, and the profile
  // page has to show them.
  await askAndWait(17, '/api/v1/community/me/update', profile);
  expect(ask(17, '/api/profile/completeness')).toMatchObject(completeness);
  expect(ask(17, '/api/profile/me')).toMatchObject({ university_name: 'Moi University' });
});

it('shows the same figures as the dashboard', () => {
  const { ask } = quietWorld();
  const { quizzes_played, won, win_rate, streak } = ask(MEMBER, '/api/dashboard');
  // Without this, the comparison could pass with zeros on both sides.
  expect(quizzes_played).toBeGreaterThan(0);
  expect(ask(MEMBER, '/api/profile/me')).toMatchObject({ quizzes_played, won, win_rate, streak });
});

it('shows how many tasks a member has delivered, and their rating', () => {
  const { ask } = quietWorld();
  const { tasks_delivered } = ask(MEMBER, '/api/profile/me');
  // Both replies count the same delivered tasks, so the test compares them with each other and not
  // with a fixed number.
  expect(ask(MEMBER, '/api/community/member-stats')).toMatchObject({
    total_jobs: tasks_delivered,
    avg_rating: 5,
    badges_held: [{ name: expect.any(String) }],
  });
});

it('changes no other fields of the account, and saves no unsafe links', () => {
  const { ask } = quietWorld();
  const before = ask(NEWCOMER, '/api/profile/me');
  // None of these names is among the fields that an update accepts. The id belongs to another
  // member.
  ask(NEWCOMER, '/api/profile/update', { verified: true, email: 'x@example.com', id: 11 });
  // Other members may open this link.
  ask(NEWCOMER, '/api/profile/update', { social_x: 'javascript:alert(1)' });
  // Compares the whole reply, so it covers both updates: the ignored fields and the refused link.
  expect(ask(NEWCOMER, '/api/profile/me')).toEqual(before);
});

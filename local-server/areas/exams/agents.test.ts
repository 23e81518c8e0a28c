/*
 * Tests how a member becomes a certified agent, which takes finished lessons, passed exams and a
 * signed shop. newAgent sets up a world and returns helpers that carry out each of these steps,
 * mostly through the same calls that the app makes. The tests run the steps in different orders
 * and check the state and the number of notices after them.
 */
import { enrol } from '@/local-server/areas/learning/enrolments';
import { approveMerchant } from '@/local-server/areas/shops/merchants';
import { addCash } from '@/local-server/areas/wallet';
import { quietWorld } from '@/local-server/testWorld';
import { record, records } from '@/utils/json';
import { CERTIFICATIONS } from './certifications';

const [MEMBER, OWNER] = [12, 110];
/**
 * 365 days in milliseconds, without leap days.
 */
const YEAR = 365 * 86_400_000;

function newAgent() {
  const local = quietWorld();
  const { world, ask } = local;
  addCash(world, MEMBER, 'deposit', 15_000, 'Test');
  return {
    ...local,
    agent: () => ask(MEMBER, '/api/v1/community/agent/certification'),
    news: () =>
      records(ask(MEMBER, '/api/v1/community/notifications').notifications)
        .map(({ title }) => title)
        .filter((title) => title === 'You are a certified agent'),

    passExam({ id, questions }: (typeof CERTIFICATIONS)[number]): void {
      const sitting = ask(MEMBER, '/api/cert/start', { certification_id: id });
      const answers = records(sitting.questions).map((row) => {
        // The exam data lists the right option first, while the sitting may show the options in
        // another order. The answer is therefore looked up by its text: if it stands third in the
        // sitting, the index sent is 2.
        const right = questions.find((one) => one.id === row.id)?.options[0] ?? '';
        return { question_id: row.id, answer_index: (row.options as string[]).indexOf(right) };
      });
      const submitted = { attempt_id: sitting.attempt_id, answers };
      const verdict = ask(MEMBER, '/api/cert/submit', submitted);
      expect(verdict).toMatchObject({ passed: true });
      // The app submits again after a lost reply.
      expect(ask(MEMBER, '/api/cert/submit', submitted)).toEqual(verdict);
    },

    study(): void {
      // Courses without a part are passed over: no enrolment and no lessons. For the others, the
      // enrolment comes before the first lesson is completed.
      for (const { id, part, lessons } of world.state.learning.courses) {
        if (part) enrol(world, MEMBER, id);
        for (const lesson of part ? lessons : []) {
          const done = { course_id: id, lesson_id: lesson.id };
          ask(MEMBER, '/api/v1/community/courses/complete-lesson', done);
        }
      }
    },

    signShop(): void {
      // Records that the member invited the owner, which has to be in place before the approval
      // below for the shop to count as the member's.
      world.state.earn.invites.push({ by: MEMBER, userId: OWNER, at: world.now() });
      const shop = world.state.market.merchants.find(({ verifiedAt }) => verifiedAt);
      if (!shop) throw new Error('No shop');
      // Turns a shop that was already verified back into one awaiting review, now with the invited
      // owner, so approveMerchant has something to approve.
      Object.assign(shop, { ownerId: OWNER, state: 'pending_review', verifiedAt: undefined });
      approveMerchant(world, shop, '', {
        business: true,
        owner: true,
        registration: true,
        kra: true,
      });
    },
  };
}

test('a member who passes every exam and signs a shop is a certified agent, with the app’s badge', async () => {
  const { ask, askAndWait, pass, agent, news, passExam, study, signShop } = newAgent();
  study();
  CERTIFICATIONS.forEach(passExam);
  const profile = () => ask(MEMBER, '/api/profile/me');
  expect(agent()).toMatchObject({ state: 'exam_passed', signed_merchant_count: 0 });
  expect(profile()).toMatchObject({ is_agent: false });
  expect(records(profile().badges).map(({ name }) => name)).toContain('Car Wash');
  const { data: shared } = await askAndWait(MEMBER, '/api/v1/community/my-badges');
  expect(records(record(shared).badges).map(({ name }) => name)).toContain('Car Wash');
  const { data: me } = await askAndWait(MEMBER, '/api/v1/community/me');
  expect(records(record(me).badges).map(({ label }) => label)).toContain('Car Wash');

  // Passing the exams alone sends no notice; it appears with the shop.
  expect(news()).toHaveLength(0);
  signShop();
  expect(news()).toHaveLength(1);
  // Used again after two years have passed, to show that the date of certification does not move.
  const certified = {
    state: 'certified',
    signed_merchant_count: 1,
    certified_on: expect.stringMatching(/^2026-01-05/),
  };
  expect(agent()).toMatchObject(certified);
  expect(profile()).toMatchObject({ is_agent: true });

  pass(2 * YEAR);
  // Passing an exam again must neither change the certificate nor send a second notice.
  CERTIFICATIONS.slice(0, 1).forEach(passExam);
  expect(agent()).toMatchObject(certified);
  expect(news()).toHaveLength(1);
});

test.each(['exam', 'lesson'])(
  'a member who signs a shop before the last %s is notified once, after it',
  (last) => {
    const { agent, news, passExam, study, signShop } = newAgent();
    // The shop comes first in both cases, so only the order of lessons and exams differs.
    signShop();
    const steps = [study, () => CERTIFICATIONS.forEach(passExam)];
    // For 'exam' the order is lessons, then exams. For 'lesson' it is reversed, so the lessons
    // complete the certification.
    const [first, second] = last === 'exam' ? steps : steps.reverse();
    first?.();
    expect(news()).toHaveLength(0);
    expect(agent().state).not.toBe('certified');
    second?.();
    expect(news()).toHaveLength(1);
    expect(agent()).toMatchObject({ state: 'certified' });
  },
);

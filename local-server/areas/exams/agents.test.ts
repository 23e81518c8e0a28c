import { record, records } from '../../../utils/json';
import { quietWorld } from '../../testWorld';
import { approve } from '../market/merchants';
import { addCash } from '../wallet';
import { CERTIFICATIONS } from './certifications';

const [MEMBER, OWNER] = [12, 110];
const YEAR = 365 * 86_400_000;

test('who passes every exam and signs a shop is a certified agent, with the badge of the app', async () => {
  const { world, ask, askAndWait, pass } = quietWorld();
  addCash(world, MEMBER, 'deposit', 15_000, 'Test');
  const passExam = ({ id, questions }: (typeof CERTIFICATIONS)[number]) => {
    const sitting = ask(MEMBER, '/api/cert/start', { certification_id: id });
    const answers = records(sitting.questions).map((asked) => {
      const right = questions.find((known) => known.id === asked.id)?.options[0] ?? '';
      return { question_id: asked.id, answer_index: (asked.options as string[]).indexOf(right) };
    });
    const handedIn = { attempt_id: sitting.attempt_id, answers };
    expect(ask(MEMBER, '/api/cert/submit', handedIn)).toMatchObject({ passed: true });
  };
  CERTIFICATIONS.forEach(passExam);
  const agent = () => ask(MEMBER, '/api/v1/community/agent/certification');
  const profile = () => ask(MEMBER, '/api/profile/me');
  expect(agent()).toMatchObject({ state: 'exam_passed', signed_merchant_count: 0 });
  expect(profile()).toMatchObject({ is_agent: false });
  expect(records(profile().badges).map(({ name }) => name)).toContain('Car Wash');
  const { data: shared } = await askAndWait(MEMBER, '/api/v1/community/my-badges');
  expect(records(record(shared).badges).map(({ name }) => name)).toContain('Car Wash');
  const { data: seen } = await askAndWait(MEMBER, '/api/v1/community/me');
  expect(records(record(seen).badges).map(({ label }) => label)).toContain('Car Wash');

  world.state.earn.invites.push({ by: MEMBER, userId: OWNER, at: world.now() });
  const shop = world.state.market.merchants.find(({ verifiedAt }) => verifiedAt);
  if (!shop) throw new Error('No shop');
  Object.assign(shop, { ownerId: OWNER, state: 'pending_review', verifiedAt: undefined });
  expect(agent()).toMatchObject({ state: 'exam_passed' });
  approve(world, shop, '', { business: true, owner: true, registration: true, kra: true });
  const news = records(ask(MEMBER, '/api/v1/community/notifications').notifications);
  expect(news.map(({ title }) => title)).toContain('You are a certified agent');
  const certified = {
    state: 'certified',
    signed_merchant_count: 1,
    certified_on: expect.stringMatching(/^2026-01-05/),
  };
  expect(agent()).toMatchObject(certified);
  expect(profile()).toMatchObject({ is_agent: true });

  pass(2 * YEAR);
  CERTIFICATIONS.slice(0, 1).forEach(passExam);
  expect(agent()).toMatchObject(certified);
});

/** @jest-environment node */

import { readBody } from '@/local-server/kernel/http';
import { startLocalServer } from '@/local-server/start';
import { send } from '@/local-server/testClient';
import { quietWorld } from '@/local-server/testWorld';
import { list, record, records } from '@/utils/json';
import { balanceOf } from './diamonds';
import { setSwitches } from './preferences/switches';
import { addCash, potOf } from './wallet';

const [ANNE, BEN, EVE, GUEST] = [11, 12, 14, 0];
const MINUTE = 60_000;

let server: ReturnType<typeof quietWorld>;
// Gives each test its own world, so blocks, balances and the clock don't carry over. The world has
// seeds, which is why many tests compare with values read beforehand.
beforeEach(() => {
  server = quietWorld();
});

/**
 * The last argument fills :token in the path. Calls whose path has no such place take the token
 * among their params instead.
 */
const ask = (id: number, path: string, params = {}, token = '') =>
  server.ask(id, path, params, { token });
/**
 * Used with toEqual, it also proves that a refusal carries nothing besides the error.
 */
const refused = { error: expect.any(String) };
/**
 * Writes to the state directly, so these tests don't depend on the call that blocks a member.
 */
const block = (by: number, who: number) => server.world.state.chat.blocks.push({ by, who });

describe('a friend quiz', () => {
  // By default the second option is right and the last two are empty. Tests pass another index to
  // get a different or an invalid right answer.
  const question = (correct_index = 1, options = ['Tea', 'Uji', '', '']) => ({
    question: 'What do I drink?',
    options,
    correct_index,
  });
  // Whatever it is given becomes the list of questions. Quizzes about a topic use this as well:
  // they send one entry with topic, stake and friend.
  const save = (...questions: object[]) =>
    ask(ANNE, '/api/friend-quiz/save', { title: 'Me', questions });
  const submit = (id: number, token: string, answers: unknown, player_name = 'Otis') =>
    ask(id, '/friend-quiz/:token/submit', { player_name, answers }, token);
  const results = (token: string) => ask(BEN, '/api/friend-quiz/results', { token });

  test.each([
    ['no questions', []],
    ['six questions', Array.from({ length: 6 }, () => question())],
    ['an empty right answer', [question(), question(3)]],
    ['no right answer', [question(7)]],
    ['one option', [question(0, ['Tea', '', '', ''])]],
    ['three options instead of four', [question(0, ['Tea', 'Uji', ''])]],
    ['null instead of a question', [null]],
  ])('is refused with %s', (_, questions) => {
    // The cast lets null through, which the server must refuse rather than fail on.
    expect(save(...(questions as object[]))).toEqual(refused);
  });

  test('is marked by the server, counts a repeated call once and reveals no answers', () => {
    // The right answers are 1 and 0, so [1, 0] scores 2 and [1, 1] scores 1.
    const token = String(save(question(), question(0)).share_token);
    expect(token).toMatch(/^[\w-]{16}$/);
    const quiz = ask(GUEST, '/api/friend-quiz/data', { token });
    expect(quiz).toMatchObject({ title: 'Me', state: 'published' });
    // Searches the whole reply as text, so a field such as correct_index would be found at any
    // depth.
    expect(JSON.stringify(quiz)).not.toContain('correct');

    // Too few or too many answers, an empty option, null, a string among the answers, and a string
    // of the right length. None may use up Ben's first round, which the next call needs.
    for (const answers of [[], [1], [1, 0, 0], [1, 2], [1, null], ['x', 0], 'ab']) {
      expect(submit(BEN, token, answers)).toEqual(refused);
    }
    expect(submit(BEN, token, [1, 1])).toMatchObject({ score: 1, total: 2 });
    expect(submit(BEN, token, [1, 1])).toMatchObject({ score: 1, total: 2 });
    expect(submit(GUEST, token, [1, 0], 'Somebody')).toMatchObject({ score: 2 });
    // Ben's repeated call isn't a third play: two plays with 1 and 2 points give an average of
    // 1.5.
    expect(results(token)).toMatchObject({
      play_count: 2,
      avg_score: 1.5,
      leaderboard: [
        { rank: 1, name: 'Somebody', score: 2, total: 2 },
        { rank: 2, name: 'Otis', score: 1, total: 2 },
      ],
    });
    // After more than three minutes, the same call counts as a new play.
    for (const [minutes, plays] of [
      [2, 2],
      [4, 3],
    ] as const) {
      // The clock moves on by 2 and then by 4 more minutes, so the last call comes 6 minutes after
      // the first play.
      server.pass(minutes * MINUTE);
      submit(GUEST, token, [1, 0], 'Somebody');
      expect(results(token).play_count).toBe(plays);
    }
  });

  test('counts only the first round of each member, and none of its maker', () => {
    const token = String(save(question(), question(0)).share_token);
    // The maker knows the answers, so her round is marked but doesn't count.
    expect(submit(ANNE, token, [1, 0], 'Me')).toMatchObject({ score: 2, counts: false });
    expect(submit(BEN, token, [1, 1])).toMatchObject({ score: 1, counts: true });
    // The better second round gets its score, but the leaderboard below still shows 1.
    expect(submit(BEN, token, [1, 0])).toMatchObject({ score: 2, counts: false });
    expect(results(token)).toMatchObject({
      play_count: 1,
      avg_score: 1,
      leaderboard: [{ rank: 1, name: 'Otis', score: 1 }],
    });
  });

  test('can be closed only by its maker, and then nobody can play it', () => {
    const token = String(save(question()).share_token);
    expect(ask(BEN, '/api/friend-quiz/close', { token })).toEqual(refused);
    // Shows that Ben's refused attempt to close the quiz has left it open.
    expect(submit(BEN, token, [1])).toMatchObject({ score: 1 });
    expect(ask(ANNE, '/api/friend-quiz/close', { token })).toEqual({ success: true });
    // A closed quiz can still be looked up. Eve hasn't played before, so her refusal comes from
    // the closing and not from an earlier round.
    expect(ask(BEN, '/api/friend-quiz/data', { token })).toMatchObject({ state: 'closed' });
    expect(submit(EVE, token, [1])).toEqual(refused);
  });

  test('about a topic can be sent to a friend whom the member follows', () => {
    const { people, notifications, friendQuizzes } = server.world.state;
    // The cast is for rows that hold only the two fields needed here.
    people.follows = [{ by: ANNE, who: BEN }] as typeof people.follows;
    // Hides the imported send within this test.
    const send = (friend: string, stake: string, topic = 'Football') =>
      save({ topic, stake, friend });
    const name = 'Otieno';
    const ben = server.world.state.accounts.accounts.find(({ id }) => id === BEN);
    // The friend is given by name, so Ben's account needs one that the test knows.
    Object.assign(ben ?? {}, { name });
    // Each of the three refused calls differs in one value from a call that works: the stake, the
    // friend or the topic.
    expect(send(name, '$50.00 each')).toEqual(refused);
    expect(send('Nobody', 'Free')).toEqual(refused);
    expect(send(name, 'Free', 'Astrology')).toEqual(refused);
    for (const topic of ['General knowledge', 'Science', 'Geography', 'History', 'Technology']) {
      expect(send(name, 'Free · 5 diamonds to the winner', topic)).toMatchObject({ success: true });
    }
    const quiz = friendQuizzes.at(-1);
    // The calls contain no questions, so the ten in each quiz come from the server.
    expect(friendQuizzes.slice(-5).map(({ questions }) => questions.length)).toEqual(
      Array(5).fill(10),
    );
    expect(notifications.list.at(-1)).toMatchObject({
      userId: BEN,
      url: `/friend-quiz-play?token=${quiz?.token}`,
    });
    // The next quiz on the same topic has its questions and answers in another order.
    send(name, 'Free', 'Technology');
    // toEqual minds the order of arrays, so the same questions in another order pass here.
    expect(friendQuizzes.at(-1)?.questions).not.toEqual(quiz?.questions);
    for (const { questions } of friendQuizzes.slice(-2)) {
      expect(questions.find(({ question }) => /M-Pesa/.test(question))).toMatchObject({
        options: expect.arrayContaining(['2003', '2007', '2010', '2013']),
      });
    }
  });

  describe('against a friend', () => {
    const DAY = 24 * 60 * MINUTE;
    const friend = 'Otieno';
    // Reads only the earned diamonds, for Anne and Ben in this order.
    const diamonds = () => [ANNE, BEN].map((id) => balanceOf(server.world, id).earned);
    beforeEach(() => {
      const { people, accounts } = server.world.state;
      people.follows = [{ by: ANNE, who: BEN }] as typeof people.follows;
      Object.assign(accounts.accounts.find(({ id }) => id === BEN) ?? {}, { name: friend });
    });
    const challenge = () => String(save({ topic: 'Football', stake: 'Free', friend }).share_token);
    // Plays a round with exactly the given score, from 0 to 10. It takes the right answers from
    // the state and moves the others on by one option, so that they are surely wrong: of four
    // options, 3 becomes 0.
    const playRound = (id: number, token: string, right: number) => {
      const quiz = server.world.state.friendQuizzes.find((one) => one.token === token);
      const answers = quiz?.questions.map(({ correct, options }, index) =>
        index < right ? correct : (correct + 1) % options.length,
      );
      return submit(id, token, answers);
    };
    // Takes the first entry, so the tests rely on the newest quiz being listed first.
    const ownQuiz = () => server.list(ANNE, '/api/friend-quiz/mine')[0];

    test('the better first round wins 5 diamonds, once a day, and nobody wins a draw', () => {
      const [anne = 0, ben = 0] = diamonds();
      const meet = (hers: number, his: number) => {
        const token = challenge();
        expect(ownQuiz()).toMatchObject({ kind: 'act', expiry: '48h left' });
        playRound(ANNE, token, hers);
        expect(ownQuiz()).toMatchObject({ kind: 'wait' });
        playRound(BEN, token, his);
        expect(ownQuiz()).toMatchObject({ kind: 'done', state: 'closed' });
        // Ten right answers differ from his earlier round, so this can't pass as a repeated call.
        expect(playRound(BEN, token, 10)).toEqual(refused);
      };
      // The draw pays nothing and doesn't use up the prize of the day, since the next round still
      // pays Ben.
      meet(4, 4);
      expect(diamonds()).toEqual([anne, ben]);
      meet(3, 7);
      expect(diamonds()).toEqual([anne, ben + 5]);
      // Anne wins for the first time but gets nothing, so the limit isn't counted for each winner.
      // A day later the same result pays her.
      meet(9, 7);
      expect(diamonds()).toEqual([anne, ben + 5]);
      server.pass(DAY);
      meet(9, 7);
      expect(diamonds()).toEqual([anne + 5, ben + 5]);
    });

    test('for money holds both stakes, pays the better round, and refunds a draw or an unfinished quiz', () => {
      const { world } = server;
      // Amounts are in cents: 200 covers two stakes of $1.00.
      for (const id of [ANNE, BEN]) addCash(world, id, 'deposit', 200, 'Top-up');
      const cash = () =>
        [ANNE, BEN].map((id) => [potOf(world, id, 'deposit'), potOf(world, id, 'pool')]);
      const stake = '$1.00 each';
      const [[anne = 0, annes = 0] = [], [ben = 0, bens = 0] = []] = cash();
      const paidPlays = Number(ask(BEN, '/api/wallet/info').paid_plays);
      const send = () => String(save({ topic: 'Football', stake, friend }).share_token);
      const quizData = (token: string) => ask(BEN, '/api/friend-quiz/data', { token });

      const token = send();
      // Anne's stake is taken when she sends the quiz, Ben's only when he plays.
      expect(cash()[0]).toEqual([anne - 100, annes]);
      playRound(ANNE, token, 6);
      // The quiz gives its stake in dollars, unlike the pots.
      expect(quizData(token)).toMatchObject({ stake: 1 });
      // Anne has already scored 6, but Ben mustn't learn what he has to beat before his own round.
      expect(ask(BEN, '/api/friend-quiz/results', { token })).toMatchObject({
        avg_score: 0,
        leaderboard: [],
      });
      expect(playRound(BEN, token, 8)).toMatchObject({ score: 8 });
      ask(ANNE, '/api/friend-quiz/mine');
      // Of the 200 staked, 180 go to the winner's pool and not to the deposit from which the
      // stakes came.
      expect(cash()).toEqual([
        [anne - 100, annes],
        [ben - 100, bens + 180],
      ]);

      expect(ask(BEN, '/api/wallet/info').paid_plays).toBe(paidPlays + 1);

      const draw = send();
      for (const id of [ANNE, BEN]) playRound(id, draw, 5);
      // Turned off before the notifications are read: news about her money has to show anyway.
      ask(ANNE, '/settings/notifications', { inapp_quiz_results: false });
      const { notifications } = ask(ANNE, '/api/v1/community/notifications');
      expect(records(notifications)[0]).toMatchObject({
        title: 'A draw',
        body: expect.stringMatching(/5 to 5\. Your \$1\.00 was refunded\.$/),
      });
      const late = send();
      // A negative amount empties Ben's deposit, so he can't pay the stake and his round is
      // refused.
      addCash(world, BEN, 'deposit', -potOf(world, BEN, 'deposit'), 'Spent');
      expect(playRound(BEN, late, 9)).toEqual(refused);
      server.pass(2 * DAY);
      ask(ANNE, '/api/friend-quiz/mine');
      // Only the first quiz has cost Anne anything. The stakes of the draw and of the unfinished
      // quiz are back in her deposit.
      expect(cash()).toEqual([
        [anne - 100, annes],
        [0, bens + 180],
      ]);
    });

    test('for money ends when one of the two is excluded from paid games, and no new one can be sent', () => {
      for (const id of [ANNE, BEN]) addCash(server.world, id, 'deposit', 200, 'Top-up');
      const deposits = () => [ANNE, BEN].map((id) => potOf(server.world, id, 'deposit'));
      const before = deposits();
      const send = (stake: string) => save({ topic: 'Football', stake, friend });
      // The same steps run with Ben excluded and then with Anne, and the reason given depends on
      // which of them it is.
      for (const [who, why] of [
        [BEN, /doesn’t accept challenges/],
        [ANNE, /not to play for money/],
      ] as const) {
        const token = String(send('$1.00 each').share_token);
        ask(who, '/settings/self-exclude', { days: 7 });
        expect(ask(BEN, '/api/friend-quiz/data', { token })).toMatchObject({ state: 'closed' });
        // Anne's stake is back, although nobody has played or closed the quiz by hand.
        expect(deposits()).toEqual(before);
        expect(send('$1.00 each').error).toMatch(why);
        // The exclusion only concerns money, so a free challenge can still be sent.
        expect(send('Free')).toHaveProperty('share_token');
        // Lets Ben's exclusion run out before Anne's turn, as otherwise the next paid challenge
        // would be refused because of him.
        server.pass(7 * DAY);
      }
    });

    test('is listed for the friend too, until both have played', () => {
      const token = challenge();
      // Leaves out quizzes that Ben has made himself.
      const invites = () => server.list(BEN, '/api/friend-quiz/mine').filter((one) => !one.is_mine);
      expect(invites()).toMatchObject([{ token, kind: 'act', expiry: '48h left' }]);
      playRound(BEN, token, 5);
      expect(invites()).toMatchObject([{ kind: 'wait' }]);
      // Matching one entry below also proves that Anne is called only once.
      const calls = server.world.state.notifications.list.filter(
        ({ userId, url }) => userId === ANNE && url === `/friend-quiz-play?token=${token}`,
      );
      expect(calls).toMatchObject([{ title: 'Otieno has played. Now it’s your turn' }]);
      expect(server.list(EVE, '/api/friend-quiz/mine')).toEqual([]);
      const shared = (id: number) => {
        const { data } = ask(id, '/api/v1/community/quizzes', { scope: 'all' });
        return records(record(data).quizzes).map((quiz) => quiz.token);
      };
      expect(shared(ANNE)).toContain(token);
      // Eve isn't part of the challenge, so it must not appear even when she asks for quizzes of
      // scope 'all'.
      expect(shared(EVE)).not.toContain(token);
      playRound(ANNE, token, 5);
      expect(invites()).toEqual([]);
    });

    test('for money can be played only by the two friends, because others could try out the answers', () => {
      for (const id of [ANNE, BEN]) addCash(server.world, id, 'deposit', 200, 'Top-up');
      const token = String(save({ topic: 'Football', stake: '$1.00 each', friend }).share_token);
      for (const id of [EVE, GUEST]) {
        expect(playRound(id, token, 5)).toEqual(refused);
        // Others can still open the quiz, but are told why they can't play it.
        expect(ask(id, '/api/friend-quiz/data', { token }).hindrance).toContain('two friends');
      }
      expect(ask(BEN, '/api/friend-quiz/data', { token }).hindrance).toBeUndefined();

      // The maker has paid, so they are notified even if they have turned such notifications off.
      setSwitches(server.world, ANNE, { notif_battles: false });
      playRound(BEN, token, 5);
      const { notifications } = ask(ANNE, '/api/v1/community/notifications');
      expect(records(notifications)[0]).toMatchObject({
        title: 'Otieno has played. Now it’s your turn',
      });
    });

    describe('for money', () => {
      const cash = () =>
        [ANNE, BEN].map((id) => [
          potOf(server.world, id, 'deposit'),
          potOf(server.world, id, 'pool'),
        ]);
      const send = () =>
        String(save({ topic: 'Football', stake: '$1.00 each', friend }).share_token);
      const close = (token: string) => ask(ANNE, '/api/friend-quiz/close', { token });
      beforeEach(() => {
        for (const id of [ANNE, BEN]) addCash(server.world, id, 'deposit', 200, 'Top-up');
      });

      test('can be closed by its maker before anybody has played, and the stake is refunded', () => {
        const before = cash();
        const token = send();
        // Without this check, a stake that was never taken would look like a refund below.
        expect(cash()).not.toEqual(before);
        close(token);
        expect(ownQuiz()).toMatchObject({ kind: 'done', line: 'Football · $1.00 each · over' });
        expect(cash()).toEqual(before);
        const notice = server.world.state.notifications.list.at(-1);
        expect(notice).toMatchObject({ userId: BEN, body: expect.stringContaining('was closed') });
      });

      // The loser has played before trying to get out. If closing or blocking brought the stake
      // back, a bad round would cost nothing. The first name in each row is the loser, and only
      // close uses the token that getOut receives.
      test.each([
        ['its maker closes it', ANNE, BEN, close],
        ['its maker blocks the friend', ANNE, BEN, () => block(ANNE, BEN)],
        ['the friend blocks its maker', BEN, ANNE, () => block(BEN, ANNE)],
      ])('still counts a bad round if %s', (_, loser, winner, getOut) => {
        const before = cash();
        const token = send();
        playRound(loser, token, 1);
        getOut(token);
        // The other player must still find the challenge and be able to act on it, even after a
        // block.
        expect(server.list(winner, '/api/friend-quiz/mine')).toContainEqual(
          expect.objectContaining({ token, kind: 'act' }),
        );
        expect(playRound(winner, token, 9)).toMatchObject({ score: 9 });
        // The reply was lost, and the phone repeats the call.
        expect(playRound(winner, token, 9)).toMatchObject({ score: 9 });
        expect(ask(loser, '/api/friend-quiz/results', { token })).toMatchObject({ play_count: 2 });
        // Both have paid 100, and the winner has received 180 once, in spite of the repeated call.
        expect(cash()).toEqual(
          before.map(([deposit = 0, pool = 0], index) => [
            deposit - 100,
            pool + ([ANNE, BEN][index] === winner ? 180 : 0),
          ]),
        );
      });

      // Differs from the blocks above in that the one who blocks hasn't played yet, so no result
      // of his is at stake.
      test('is hidden from a friend who blocks its maker before playing', () => {
        const token = send();
        playRound(ANNE, token, 5);
        block(BEN, ANNE);
        expect(ask(BEN, '/api/friend-quiz/data', { token })).toEqual(refused);
      });
    });

    test('ends after 48 hours, and both are notified', () => {
      const before = diamonds();
      const token = challenge();
      playRound(ANNE, token, 5);
      // Two days are the 48 hours that a new challenge shows as its expiry.
      server.pass(2 * DAY);
      expect(playRound(BEN, token, 9)).toEqual(refused);
      // A single round, however good, wins no diamonds.
      expect(diamonds()).toEqual(before);
      const { list: notices } = server.world.state.notifications;
      const endings = notices.filter(({ title }) => title === 'A challenge is over');
      expect(endings).toMatchObject([{ userId: ANNE }, { userId: BEN }]);
    });
  });
});

describe('a dare', () => {
  const send = () =>
    String(ask(ANNE, '/api/dares/send', { dare_id: 9_300, recipient_name: 'Ben' }).token);
  const respond = (id: number, token: string, action: string, more = {}) =>
    ask(id, '/api/dares/respond', { token, action, responder_name: 'B', ...more });
  // Returns how many dares the member has sent and received.
  const lists = (id: number) => {
    const { sent, received } = ask(id, '/api/dares/mine');
    return [list(sent).length, list(received).length];
  };

  test('can be answered once, and is listed for its sender and for members who opened it', () => {
    const token = send();
    // Counted after sending, so the new dare is already among Anne's. Only opening it may change a
    // number after this.
    const before = [ANNE, BEN, EVE].map(lists);
    // Looking at the dare is what puts it on Ben's list. Eve doesn't open it, so her numbers stay
    // the same.
    expect(ask(BEN, '/api/dares/detail', { token })).toMatchObject({ status: 'pending' });
    const [anne, [sent, received = 0] = [], eve] = before;
    expect([ANNE, BEN, EVE].map(lists)).toEqual([anne, [sent, received + 1], eve]);
    // A refused answer must leave the dare pending, or the guest couldn't accept it two lines
    // below.
    expect(respond(BEN, token, 'accept', { proof_b64: 'bm8gcGljdHVyZQ==' })).toEqual(refused);
    expect(respond(ANNE, token, 'accept')).toEqual(refused);
    // Whoever has the token can answer, even after Ben has opened the dare. His own answer then
    // comes too late.
    expect(respond(GUEST, token, 'accept')).toMatchObject({ status: 'completed' });
    expect(respond(BEN, token, 'pass')).toEqual(refused);
    expect(ask(ANNE, '/api/dares/detail', { token })).toMatchObject({
      status: 'completed',
      responder_name: 'B',
      has_proof: false,
    });
  });

  test('can be passed with “pass” or “decline”, and is hidden from members whom its sender blocked', () => {
    for (const action of ['pass', 'decline']) {
      // Each word needs a dare of its own, because a dare takes only one answer.
      expect(respond(BEN, send(), action)).toMatchObject({ status: 'passed' });
    }
    const token = send();
    // The block comes after the dare was sent, so it has to be checked when the dare is opened and
    // answered.
    block(ANNE, EVE);
    expect(ask(EVE, '/api/dares/detail', { token })).toEqual(refused);
    expect(respond(EVE, token, 'accept')).toEqual(refused);
  });
});

describe('a spill', () => {
  // Takes the token from the state, where the newest spill is last. Without a category, the value
  // sent is undefined.
  const create = (category?: string) => {
    ask(ANNE, '/api/spills/create', { prompt: 'Tell me', category });
    return server.world.state.spills.at(-1)?.token ?? '';
  };
  const write = (id: number, token: string, message: string) =>
    ask(id, '/api/spills/:token/send', { message }, token);
  const inbox = (id: number, token: string) => ask(id, '/api/spills/:token/inbox', {}, token);

  test('brings its maker anonymous messages, each once', () => {
    const token = create('honest');
    for (const message of ['I like you', 'I like you', 'Really']) {
      // The repeated message also reports success, so a phone that tries again sees no error.
      expect(write(BEN, token, message)).toEqual({ success: true });
    }
    write(EVE, token, 'I like you');
    const { messages, message_count } = inbox(ANNE, token);
    // Ben's two different messages and Eve's, which has the same words as one of his, make three.
    expect(message_count).toBe(3);
    for (const message of records(messages)) {
      // Comparing the exact keys shows that nothing in the reply points to the sender. The check
      // below does the same for what is stored.
      expect(Object.keys(message).sort()).toEqual(['created', 'id', 'message', 'reaction']);
    }
    expect(Object.keys(server.world.state.spills.at(-1)?.messages[0] ?? {}).sort()).toEqual([
      'at',
      'id',
      'message',
    ]);
    // The next notification comes once she has read this one.
    const title = 'Somebody wrote to you anonymously';
    const news = server.world.state.notifications.list.filter((entry) => entry.title === title);
    expect(news).toMatchObject([{ userId: ANNE, body: 'Tell me', kind: 'spill' }]);
  });

  test('takes the same message from two people without an account', async () => {
    // Needs a real server, because the two senders differ only in a request header. Port 0 lets
    // the system choose a free one.
    const running = await startLocalServer({ port: 0, print() {} });
    const body = JSON.stringify({ params: { message: 'Hi' } });
    // The second call from 'Tecno' is a repetition, so three calls leave two messages.
    for (const phone of ['Nokia', 'Tecno', 'Tecno']) {
      await readBody(
        await send(running, '/api/spills/tell-wanjiku/send', body, '', { 'User-Agent': phone }),
      );
    }
    const [spill] = running.world.state.spills;
    expect(spill?.messages.filter(({ message }) => message === 'Hi')).toHaveLength(2);
    await running.stop();
  });

  test('lets only its maker read messages and react to them', () => {
    const token = create();
    write(GUEST, token, 'Hello');
    const message_id = server.world.state.spills.at(-1)?.messages[0]?.id;
    const react = (id: number, reaction: string | null) =>
      ask(id, '/api/spills/react', { message_id, reaction });
    expect(inbox(BEN, token)).toEqual(refused);
    expect(react(BEN, 'fire')).toEqual(refused);
    expect(react(ANNE, 'poison')).toEqual(refused);
    react(ANNE, 'fire');
    expect(inbox(ANNE, token).messages).toMatchObject([{ reaction: 'fire' }]);
    // Null takes the reaction back.
    react(ANNE, null);
    expect(inbox(ANNE, token).messages).toMatchObject([{ reaction: null }]);
  });

  test('shows who its maker is only if it has a category', () => {
    const open = (token: string) => ask(BEN, '/api/spills/:token', {}, token);
    expect(open(create('roast'))).toHaveProperty('creator_name');
    // toEqual allows no other field, so neither a name nor an id of the maker can slip in.
    expect(open(create())).toEqual({ prompt: 'Tell me' });
  });
});

test('a poll takes one vote from each member, and pays a diamond for it', () => {
  const texts = { question: 'Tea\nor coffee?', option_a: 'Tea', option_b: 'Coffee' };
  // An option of spaces counts as empty.
  expect(ask(ANNE, '/api/polls/create', { ...texts, option_b: ' ' })).toEqual(refused);
  const { poll_id } = ask(ANNE, '/api/polls/create', texts);
  const vote = (id: number, choice: string) => ask(id, '/polls/vote', { poll_id, choice });
  const before = balanceOf(server.world, BEN).total;
  expect(vote(BEN, 'c')).toEqual(refused);
  expect(vote(BEN, 'b')).toEqual({ success: true });
  expect(vote(BEN, 'a')).toEqual(refused);
  // Three calls to vote have paid one diamond: the unknown choice and the second vote earn
  // nothing.
  expect(balanceOf(server.world, BEN).total).toBe(before + 1);
  const seenBy = (id: number) => records(ask(id, '/api/polls').polls)[0];
  expect(seenBy(BEN)).toMatchObject({ votes_a: 0, votes_b: 1, voted: true, user_choice: 'b' });
  // The line break in the question has become a space. Anne sees Ben's vote in the count but not
  // as her own.
  expect(seenBy(ANNE)).toMatchObject({ question: 'Tea or coffee?', votes_b: 1, voted: false });
  block(EVE, ANNE);
  // Eve blocked the maker, so the poll is no longer first on her list, and the next line shows
  // that she can't vote by its id either.
  expect(seenBy(EVE)?.id).not.toBe(poll_id);
  expect(vote(EVE, 'a')).toEqual(refused);

  const { accounts, notifications } = server.world.state;
  // With Ben's vote, these ten make eleven. The single match below means that the tenth vote
  // brings the notification and the eleventh no other.
  const others = accounts.accounts.filter(({ id }) => id > 100).slice(0, 10);
  for (const { id } of others) vote(id, 'a');
  expect(notifications.list.filter(({ title }) => title.includes('in your poll'))).toMatchObject([
    { userId: ANNE, title: '10 votes in your poll', url: `/polls?pollId=${poll_id}` },
  ]);
});

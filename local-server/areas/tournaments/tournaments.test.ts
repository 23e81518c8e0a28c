/** @jest-environment node */

import { balance } from '@/local-server/areas/money';
import { setSwitches } from '@/local-server/areas/preferences/switches';
import { playRound } from '@/local-server/areas/rounds';
import { practiceOf } from '@/local-server/areas/rounds/configs';
import { addCash, cashOf } from '@/local-server/areas/wallet';
import { DAY, HOUR } from '@/local-server/kernel/days';
import { quietWorld } from '@/local-server/testWorld';
import { record, records } from '@/utils/json';

/**
 * Anne is the only member who enters tournaments here. Ben looks on from outside, or is her
 * opponent in a free battle.
 */
const [ANNE, BEN] = [11, 12];

/**
 * The helpers below read this variable when they are called, so they work on the fresh world of
 * the current test, and no money or tournament carries over.
 */
let server: ReturnType<typeof quietWorld>;
beforeEach(() => {
  server = quietWorld();
  addCash(server.world, ANNE, 'deposit', 10_000, 'Top-up');
});

/**
 * The entry fee is given in dollars, while balances are in cents: 50 here takes 5,000 from the
 * wallet.
 */
const choices = {
  name: 'Cup',
  category_id: 1,
  entry_fee: 50,
  difficulty: 'mixed',
  format: 'single_elim',
  max_players: 16,
};
const create = (more = {}) =>
  server.ask(ANNE, '/tournament/create/submit', { ...choices, ...more });
const bracket = (tournament_id: unknown, id = ANNE) =>
  server.ask(id, '/api/tournament/bracket', { tournament_id });
const leave = (id: unknown) =>
  server.ask(ANNE, '/tournament/:id/unregister', {}, { id: String(id) });

test('the maker of a tournament pays its entry fee, which is refunded if they leave before the start', () => {
  const before = cashOf(server.world, ANNE);
  const { tournament_id } = create();
  expect(cashOf(server.world, ANNE)).toBe(before - 5_000);
  const { tournaments } = server.ask(ANNE, '/api/tournaments', { tab: 'upcoming' });
  expect(records(tournaments)[0]).toMatchObject({ id: tournament_id, my_state: 'registered' });
  expect(bracket(tournament_id)).toMatchObject({ state: 'registration', bracket: { rounds: [] } });
  expect(leave(tournament_id)).toEqual({ success: true });
  // Anne held the only seat, because bots join only at the start. Her leaving removed the whole
  // tournament, so a second attempt has to fail, and must not refund her twice.
  expect(leave(tournament_id)).toHaveProperty('error');
  expect(cashOf(server.world, ANNE)).toBe(before);

  // A knockout needs a size that is a power of two. With 7 players, the round count would be
  // log2(7), about 2.8, which the number of played rounds never equals.
  for (const wrongChoice of [{ entry_fee: 500 }, { category_id: 999 }, { max_players: 7 }]) {
    expect(create(wrongChoice)).toHaveProperty('error');
  }
  create();
  // A round counts for only one tournament, so a member would lose the other one without playing
  // it.
  expect(create().error).toMatch(/another General Knowledge tournament/);
  create({ category_id: 2 });
  // The first two entries used up the 10,000 cents from the top-up. A third category is needed to
  // get this error, because the check for a paid entry in the same category comes before the
  // payment.
  expect(create({ category_id: 3 }).error).toMatch(/not enough money .* it costs \$50\.00/);
});

const winnings = () =>
  server.world.state.money
    .filter(({ to, why }) => to === `cash pool ${ANNE}` && why === 'Tournament prize: Cup')
    .reduce((sum, { amount }) => sum + amount, 0);

const noticesOf = (id: number) =>
  records(server.ask(id, '/api/v1/community/notifications').notifications).map(({ title, url }) => [
    title,
    url,
  ]);

// Sixteen players need log2(16) = 4 rounds. A round robin is cut to 8 players, so it has 7 rounds
// of 4 matches. The prizes are 80% of the entry fees, split 50/30/20: 16 × $50 = $800 gives $640,
// and so $320, $192 and $128.
test.each([
  // Bots take the free places, so the prizes are those of a full tournament.
  ['single_elim', [8, 4, 2, 1], [320, 192, 128]],
  ['round_robin', [4, 4, 4, 4, 4, 4, 4], [160, 96, 64]],
])('%s is played to its end, and the pot goes to the first three', (format, lengths, prizes) => {
  const { tournament_id } = create({ format });
  // With the switch off, the notices expected below must still arrive, because this tournament is
  // played for money. The other setting is why Ben sees the winner as “A member”.
  setSwitches(server.world, ANNE, { notif_battles: false, show_leaderboard: false });
  const page = `/tournament-bracket?tournamentId=${tournament_id}`;
  server.pass(3 * DAY);
  for (const [index] of lengths.entries()) {
    expect(bracket(tournament_id)).toMatchObject({ state: 'active', current_round: index + 1 });
    expect(noticesOf(ANNE)).toContainEqual([`Round ${index + 1} of “Cup” is open`, page]);
    expect(leave(tournament_id).error).toMatch(/entry fee can’t be refunded/);
    // The page of the tournament links to the quiz that counts, but only for its players.
    const quizOf = (id: number) => bracket(tournament_id, id).play_quiz_id;
    expect([quizOf(ANNE), quizOf(BEN)]).toEqual([practiceOf('General Knowledge').id, undefined]);
    playRound(server.world, ANNE, 'general', 0, 10);
    expect(quizOf(ANNE)).toBeUndefined();
    server.pass(DAY);
  }
  const { state, ...reply } = bracket(tournament_id, BEN);
  const { rounds, winner } = record(reply.bracket);
  expect(state).toBe('completed');
  expect(records(rounds).map(({ matches }) => records(matches).length)).toEqual(lengths);
  // The IDs are sorted so that a pair gives the same text whichever side each player is on. A
  // repeated pair would make the set smaller than the list.
  const pairs = records(rounds).flatMap(({ matches }) =>
    records(matches).map(({ player1, player2 }) =>
      [record(player1).id, record(player2).id].sort().join(),
    ),
  );
  expect(new Set(pairs).size).toBe(pairs.length);
  // Anne had all answers right, so nobody was better.
  expect(winner).toMatchObject({ id: ANNE, name: 'A member' });
  const { tournaments } = server.ask(ANNE, '/api/tournaments', { tab: 'completed' });
  const row = record(records(tournaments).find(({ id }) => id === tournament_id));
  expect(records(row.prizes).map(({ amount }) => amount)).toEqual(prizes);
  expect(row.my_placement).toBe(1);
  // The prizes are less than the entries paid in, so an empty pot shows that the remainder was
  // booked out too.
  expect(balance(server.world, `pot ${tournament_id}`)).toBe(0);
  const [firstPrize = 0] = prizes;
  expect(winnings()).toBe(firstPrize * 100);
  // The list of open games no longer has the tournament, so the notification opens its page.
  expect(noticesOf(ANNE)).toContainEqual([`You won $${firstPrize}.00`, page]);
});

test('a round counts for a paid tournament before it counts for a free battle', () => {
  const { tournament_id } = create();
  server.pass(3 * DAY - HOUR);
  server.ask(ANNE, '/api/battles/create', { category_id: 1, wager_amount: 0, opponent_id: BEN });
  const [battle] = records(server.ask(BEN, '/api/battles/list').pending_received);
  expect(server.ask(BEN, '/api/battles/accept', { battle_id: battle?.id })).toEqual({
    success: true,
  });
  server.pass(HOUR);
  // This request comes before Anne plays, so that the first round is open by then and her answers
  // can count for it.
  bracket(tournament_id);
  playRound(server.world, ANNE, 'general', 0, 10);
  expect(bracket(tournament_id)).toMatchObject({ has_played: true });
});

test('a player who misses a round is out, and is not notified of later ones', () => {
  const { tournament_id } = create({ format: 'round_robin' });
  server.pass(3 * DAY);
  bracket(tournament_id);
  playRound(server.world, ANNE, 'general', 0, 10);
  // Anne plays only the first round. The first pass closes it and opens the second, which she
  // misses, so she gets two notices. A request follows each day because advanceTournament closes
  // at most one round per call.
  for (let day = 0; day < 7; day += 1) {
    server.pass(DAY);
    bracket(tournament_id);
  }
  expect(bracket(tournament_id)).toMatchObject({ state: 'completed' });
  expect(noticesOf(ANNE).filter(([title]) => /^Round/.test(String(title)))).toHaveLength(2);
  expect(winnings()).toBe(0);
});

test('a tournament that no member plays refunds its entries', () => {
  // The deposit balance is compared, not all her cash, because a refund must go back to where the
  // fee came from.
  const before = balance(server.world, `cash deposit ${ANNE}`);
  const { tournament_id } = create();
  server.pass(3 * DAY);
  expect(bracket(tournament_id)).toMatchObject({ state: 'active' });
  server.pass(DAY);
  // The cancelled tournament is removed from the state, so its page can't be shown, and the notice
  // links to the general page instead.
  expect(bracket(tournament_id)).toHaveProperty('error');
  expect(balance(server.world, `cash deposit ${ANNE}`)).toBe(before);
  expect(noticesOf(ANNE)).toContainEqual(['Nobody played “Cup”', '/tournament']);
});

import { type Id, ifNone, orDefault, post, readRoute } from './route';

/** Tournaments, battles, teams, crash quiz, league and battle pass. */
export const contests = {
  getTournaments: readRoute<[tab?: string]>('/api/tournaments', orDefault('tab', 'upcoming')),

  getTournamentBracket: readRoute<[tournamentId: Id]>('/api/tournament/bracket', 'tournament_id'),
  createTournament: post<
    [
      name: string,
      categoryId: Id,
      entryFee: number,
      difficulty: string,
      format: string,
      maxPlayers: number,
    ]
  >(
    '/tournament/create/submit',
    'name',
    'category_id',
    'entry_fee',
    'difficulty',
    'format',
    'max_players',
  ),
  unregisterTournament: post<[tournamentId: Id]>('/tournament/<tournament id>/unregister'),

  getBattlesList: readRoute('/api/battles/list'),

  getBattleDetail: readRoute<[battleId: Id]>('/api/battles/detail', 'battle_id'),

  createBattle: post<[categoryId: Id, wagerAmount: number, opponentId?: Id]>(
    '/api/battles/create',
    'category_id',
    'wager_amount',
    'opponent_id',
  ),
  acceptBattle: post<[battleId: Id]>('/api/battles/accept', 'battle_id'),
  declineBattle: post<[battleId: Id]>('/api/battles/decline', 'battle_id'),

  getTeamsList: readRoute<[query?: string, page?: number]>(
    '/api/teams/list',
    'query',
    orDefault('page', 1),
  ),
  getMyTeam: readRoute('/api/teams/my-team'),
  getTeamDetail: readRoute<[teamId: Id]>('/api/teams/detail', 'team_id'),
  createTeam: post<
    [
      name: string,
      description: string | undefined,
      isPublic?: boolean,
      requireApproval?: boolean,
      maxMembers?: number,
    ]
  >(
    '/api/teams/create',
    'name',
    'description',
    ifNone('is_public', true),
    ifNone('require_approval', false),
    ifNone('max_members', 20),
  ),
  joinTeam: post<[teamId?: Id, code?: string]>('/api/teams/join', 'team_id', 'code'),

  leaveTeam: post<[teamId: Id]>('/api/teams/leave', 'team_id'),
  kickTeamMember: post<[teamId: Id, userId: Id]>('/api/teams/kick', 'team_id', 'user_id'),
  approveTeamMember: post<[teamId: Id, userId: Id]>('/api/teams/approve', 'team_id', 'user_id'),

  crashAnswer: post<[gameId: Id, answerId: Id]>('/api/crash/answer', 'game_id', 'answer_id'),
  crashCashout: post<[gameId: Id]>('/api/crash/cashout', 'game_id'),
  crashPush: post<[gameId: Id]>('/api/crash/push', 'game_id'),

  getWeeklyLeague: readRoute('/api/weekly-league'),

  getSquadBattles: readRoute('/api/squad-battle/list'),

  purchaseBattlePass: post('/api/battle-pass/purchase'),
  claimBattlePassTier: post<[tierLevel: number]>('/api/battle-pass/tier/claim', 'tier_level'),
};

import { fields, type Id, post, quickPost, readRoute } from './route';

/** Quiz pools with synchronous play and squad pools. */
export const pools = {
  getPools: readRoute<[tier?: number]>('/api/pool/list', 'tier'),
  joinPool: post<[poolId: Id]>('/api/pool/join', 'pool_id'),

  getPoolSyncState: readRoute<[poolId: Id]>('/api/pool/sync-state/<pool id>'),
  submitPoolSyncAnswer: quickPost<[poolId: Id, questionId: Id, answerId: Id]>(
    '/api/pool/sync-answer/<pool id>',
    'question_id',
    'answer_id',
  ),
  getPoolResults: readRoute<[poolId: Id]>('/api/pool/results', 'pool_id'),

  getPoolHistory: readRoute('/api/pool/history'),

  forceStartPool: post<[poolId: Id]>('/api/pool/force-start', 'pool_id'),
  cancelPool: post<[poolId: Id]>('/api/pool/cancel/<pool id>'),

  hostNudgeWinners: post<[poolId: Id]>('/api/pool/host-nudge', 'pool_id'),

  getSquads: readRoute('/api/squads'),

  createSquad: post<[squad: { entry_fee: number; required_members: number; category_id?: Id }]>(
    '/squad/create/submit',
    fields,
  ),
  joinSquadByCode: post<[inviteCode: string]>('/squad/join/<invite code>/submit'),

  getSquadData: readRoute<[squadId: Id]>('/squad/join-code', 'squad_id'),
  startSquad: post<[squadId: Id]>('/squad/<squad id>/start'),
  saveSquadGroup: post<[squadId: Id, groupName: string]>(
    '/squad/<squad id>/save-group',
    'group_name',
  ),
};

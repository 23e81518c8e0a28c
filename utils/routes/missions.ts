import type { Id, None } from './params';

export interface MissionsParams {
  'community-mission': { id: Id };
  'community-mission-create': None;
  /** Opened on a contribution, it waits for its payment. */
  'community-mission-contribute': { missionId: Id; contributionId?: Id };
  'community-mission-release': { missionId: Id; cancel?: boolean };
}

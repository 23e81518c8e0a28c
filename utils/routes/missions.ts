import type { Id, None } from './params';

export interface MissionsParams {
  'community-mission': { id: Id };
  'community-mission-create': None;
  'community-mission-contribute': { missionId: Id };
  'community-mission-release': { missionId: Id; cancel?: boolean };
}

/*
 * The mission screen takes `id`, but contribute and release take `missionId`, so their params
 * aren't interchangeable.
 */
import type { Id, NoParams } from './params';

export interface MissionsParams {
  'community-mission': { id: Id };
  'community-mission-create': NoParams;
  'community-mission-contribute': { missionId: Id };
  'community-mission-release': { missionId: Id; cancel?: boolean };
}

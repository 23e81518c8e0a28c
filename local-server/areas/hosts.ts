import { area } from '../kernel/area';
import { member, type RpcRoutes } from '../kernel/routes';
import type { World } from '../kernel/world';
import { maySee, nameFor } from './people/members';

const SHOWN = 50;
const XP_A_POOL = 20;
const XP_A_PLAYER = 5;

/** What members opened for others to play in, with how many came. */
function hosted(world: World): { hostId: number; players: number }[] {
  const { pools, tournaments } = world.state;
  return [
    ...pools.list.map(({ hostId = 0, seats }) => ({ hostId, seats })),
    ...tournaments.map(({ makerId: hostId, seats }) => ({ hostId, seats })),
  ]
    .filter(({ hostId }) => hostId > 0)
    .map(({ hostId, seats }) => ({
      hostId,
      players: seats.filter(({ userId }) => userId && userId !== hostId).length,
    }));
}

const routes: RpcRoutes = {
  '/api/host-leaderboard': member(({ world, caller }) => {
    const all = hosted(world);
    const hosts = [...new Set(all.map(({ hostId }) => hostId))]
      .filter((id) => maySee(world, id, caller.id))
      .map((id) => {
        const own = all.filter(({ hostId }) => hostId === id);
        const players = own.reduce((total, one) => total + one.players, 0);
        return {
          name: nameFor(world, id, caller.id),
          pools_created: own.length,
          xp: own.length * XP_A_POOL + players * XP_A_PLAYER,
        };
      })
      .sort((one, other) => other.xp - one.xp);
    return { success: true, hosts: hosts.slice(0, SHOWN) };
  }),
};

export default area({ routes });

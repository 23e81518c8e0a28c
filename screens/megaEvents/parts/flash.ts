import { api } from '../../../api/backend';
import { anyId, count, flag, part, recordOf, words } from '../../../api/fields';
import type { Id } from '../../../api/methods/row';
import { requireReply } from '../../../utils/reply';
import { serverNow, serverTime } from '../../../utils/time';
import { momentIn } from './Countdown';

const toSpots = recordOf({
  most: count('max_spots'),
  claimed: count('spots_claimed'),
  percent: count('fill_percentage'),
  isFull: flag('is_full'),
});

type Spots = ReturnType<typeof toSpots>;

const toFlash = recordOf({
  id: anyId('id'),
  name: words('name'),
  tier: words('tier'),
  tierLabel: words('tier_label'),
  multiplier: count('multiplier'),
  slogan: words('banner_text'),
  color: words('theme_color'),
  level: words('requirements.min_level', 'L0'),
  streak: count('requirements.min_streak'),
  spots: part('spots', toSpots),
  stats: part(
    'stats',
    recordOf({
      players: count('participants'),
      attempts: count('attempts'),
      coins: count('total_payouts'),
    }),
  ),
  refusal: ({ eligibility }) => {
    const { can_participate, reason } = (eligibility ?? {}) as Record<string, unknown>;
    return can_participate === false && typeof reason === 'string' ? reason : '';
  },
  left: (wire) =>
    count('time_remaining_seconds')(wire) || count('stats.time_remaining_seconds')(wire),
  startsAt: ({ start_time }) => serverTime(start_time),
});

const toStatus = recordOf({
  isActive: flag('active'),
  flash: part('flash', toFlash),
  upcoming: part('upcoming', toFlash),
});

export type Flash = ReturnType<typeof toFlash>;

/** Returns the current flash challenge, or else the next one. */
export async function readFlash() {
  const { isActive, flash, upcoming } = toStatus(requireReply(await api.getFlashStatus()));
  if (isActive && flash) return { isLive: true, flash, endsAt: momentIn(flash.left) };
  if (!upcoming) return { isLive: false };
  const endsAt = momentIn((upcoming.startsAt - serverNow()) / 1000);
  return { isLive: false, flash: upcoming, endsAt };
}

export const readSpots = async (id: Id): Promise<Spots> =>
  toSpots(requireReply(await api.getFlashSpots(id)));

/*
 * Reads flash challenges and their spots from the backend's replies. `readFlash` chooses between
 * the running challenge and the next one, and turns either one's time into the moment its
 * countdown ends. `readSpots` fetches just the spots, with the same reader that a whole challenge
 * uses. A failed request rejects, so callers have to handle that.
 */
import { api } from '@/api/backend';
import { anyId, flag, nested, numberFrom, recordOf, textFrom } from '@/api/fields';
import type { Id } from '@/api/methods/route';
import { requireReply } from '@/utils/reply';
import { serverNow, serverTime } from '@/utils/time';
import { timeIn } from './Countdown';

const toSpots = recordOf({
  max: numberFrom('max_spots'),
  claimed: numberFrom('spots_claimed'),
  percent: numberFrom('fill_percentage'),
  isFull: flag('is_full'),
});

type Spots = ReturnType<typeof toSpots>;

const toFlash = recordOf({
  id: anyId('id'),
  name: textFrom('name'),
  tier: textFrom('tier'),
  tierLabel: textFrom('tier_label'),
  multiplier: numberFrom('multiplier'),
  slogan: textFrom('banner_text'),
  color: textFrom('theme_color'),
  level: textFrom('requirements.min_level', 'L0'),
  streak: numberFrom('requirements.min_streak'),
  spots: nested('spots', toSpots),
  stats: nested(
    'stats',
    recordOf({
      playerCount: numberFrom('participants'),
      attemptCount: numberFrom('attempts'),
      coins: numberFrom('total_payouts'),
    }),
  ),
  // Empty unless the server says outright that the member can't take part and gives a reason as
  // text.
  refusal: ({ eligibility }) => {
    const { can_participate, reason } = (eligibility ?? {}) as Record<string, unknown>;
    return can_participate === false && typeof reason === 'string' ? reason : '';
  },
  // `||` rather than `??`, so a 0 in the first place also leads to the one in `stats`.
  secondsLeft: (wire) =>
    numberFrom('time_remaining_seconds')(wire) || numberFrom('stats.time_remaining_seconds')(wire),
  startsAt: ({ start_time }) => serverTime(start_time),
});

const toStatus = recordOf({
  isActive: flag('active'),
  flash: nested('flash', toFlash),
  upcoming: nested('upcoming', toFlash),
});

export type Flash = ReturnType<typeof toFlash>;

/** Returns the current flash challenge, or else the next one. */
export async function readFlash() {
  const { isActive, flash, upcoming } = toStatus(requireReply(await api.getFlashStatus()));
  // Both are needed: an active status without a challenge falls through to the upcoming one.
  if (isActive && flash) return { isLive: true, flash, countdownEndsAt: timeIn(flash.secondsLeft) };
  if (!upcoming) return { isLive: false };
  // The difference is in milliseconds but `timeIn` takes seconds: 2,700 becomes 2.7. If the start
  // has passed, there is no countdown.
  const countdownEndsAt = timeIn((upcoming.startsAt - serverNow()) / 1000);
  return { isLive: false, flash: upcoming, countdownEndsAt };
}

export const readSpots = async (id: Id): Promise<Spots> =>
  toSpots(requireReply(await api.getFlashSpots(id)));

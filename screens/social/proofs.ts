import { api } from '@/api/backend';
import { flag, maybeNumberFrom, numberFrom, recordOf, textFrom } from '@/api/fields';
import { rowsIn } from '@/member-frame/data/unwrap';
import { isRecord, records, type Wire } from '@/utils/json';
import { requireReply } from '@/utils/reply';

const toPayout = recordOf({
  name: textFrom('display_name'),
  title: textFrom('challenge_name'),
  /** In US dollars. */
  amount: numberFrom('amount'),
  ago: textFrom('time_ago'),
});

const toWithdrawal = recordOf({
  name: textFrom('display_name'),
  title: textFrom('challenge_name', 'Withdrawal'),
  amount: numberFrom('amount'),
  ago: textFrom('time_ago', 'recently'),
});

const toStats = recordOf({ totalPaid: maybeNumberFrom('total_kes_paid') });

interface Proofs {
  payouts: ReturnType<typeof toPayout>[];
  /** The total of all payouts, in shillings. */
  totalPaid?: number;
}

/** Loads the wall, or else the withdrawals among the latest events. */
export async function readProofs(): Promise<Proofs> {
  const wall = await api
    .getProofWall()
    .then(requireReply<Wire>)
    .catch((): Wire => ({}));
  const payouts = records(wall.videos).map(toPayout);
  if (isRecord(wall.stats)) return { payouts, ...toStats(wall.stats) };
  try {
    const events = rowsIn(await api.getTickerEvents(), 'events');
    const withdrawals = events.filter(({ event_type }) => event_type === 'withdrawal');
    return { payouts: withdrawals.map(toWithdrawal) };
  } catch (error) {
    // If neither reply has a list, throw: an empty wall would wrongly say that nobody was paid.
    if (!wall.videos) throw error;
    return { payouts };
  }
}

const toStory = recordOf({
  name: textFrom('name'),
  story: textFrom('story'),
  earned: textFrom('earned'),
  avatar: textFrom('avatar'),
  verified: flag('verified'),
});

export async function readStories() {
  const { stories }: Wire = requireReply(await api.read('/api/success-stories', { limit: 10 }));
  return records(stories).map(toStory);
}

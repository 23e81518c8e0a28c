/*
 * Answers requests about members: profiles, follower and following lists, suggestions,
 * endorsements and nudge messages. Routes that open another member's data resolve the id through
 * `visibleMember` first, so later steps work with an account that the viewer may see. Follower
 * counts and follower lists both come from `circleOf`, which keeps the number on a profile equal
 * to the total of the list for the same viewer. Follows live in the state of another area and are
 * changed here only through `setFollow`. Endorsements are seeded here and only read by the routes.
 */
import { area } from '@/local-server/kernel/area';
import { choiceParam, idParam, pageOf } from '@/local-server/kernel/params';
import { extraFields } from '@/local-server/kernel/plain';
import { member, Refusal, type RpcRoutes } from '@/local-server/kernel/routes';
import type { Account, World } from '@/local-server/kernel/world';
import { accountById } from './accounts';
import { ranking } from './boards';
import { categoriesOf, type FinishedQuiz, finishedQuizzesOf, winCountIn } from './careers/finished';
import { isBlocked } from './chat/blocks';
import { lookOf } from './coinShop';
import { setFollow, suggestFor } from './people/follows';
import { follows, isHidden, maySee, nameFor } from './people/members';
import { allows } from './preferences/switches';

const PAGE_SIZE = 100;
const SUGGESTION_COUNT = 10;
/**
 * Limits only the names in the reply. The count beside them still covers all endorsements that the
 * viewer may see.
 */
const MAX_ENDORSERS = 3;

/** A member vouches for a skill of another member. */
interface Endorsement {
  /**
   * The member who vouches; `userId` is the one who has the skill.
   */
  by: number;
  userId: number;
  skill: string;
}

declare module '@/local-server/kernel/world' {
  interface State {
    endorsements: Endorsement[];
  }
}

/**
 * Unknown and hidden members end in the same refusal, so a viewer can't find out that a hidden
 * member exists.
 */
function visibleMember(world: World, id: number, viewerId: number): Account {
  const account = accountById(world, id);
  if (!account || isHidden(world, id, viewerId)) {
    throw new Refusal('member_not_found', 'This member is not available.');
  }
  return account;
}

type Role = 'by' | 'who';

/**
 * Returns who follows a member (`by`), or whom the member follows (`who`). Leaves out members that
 * the viewer may not see.
 */
function circleOf(world: World, userId: number, listedRole: Role, viewerId: number): Account[] {
  // The given member is matched on the side opposite to the listed one. For `by`, the member
  // stands in `who`, and the followers are read from `by`.
  const ownRole = listedRole === 'by' ? 'who' : 'by';
  // Follows whose account is gone drop out through the empty array. The list is stored oldest
  // first if new follows are appended, and `reverse` works on the filtered copy, so the state
  // keeps its order.
  return world.state.people.follows
    .filter((entry) => entry[ownRole] === userId && maySee(world, entry[listedRole], viewerId))
    .flatMap((entry) => accountById(world, entry[listedRole]) ?? [])
    .reverse();
}

/**
 * The follower count leaves out followers that this viewer may not see, so two viewers can get
 * different numbers for the same member.
 */
const toPerson = (world: World, account: Account, viewerId: number) => ({
  id: account.id,
  name: account.name,
  follower_count: circleOf(world, account.id, 'by', viewerId).length,
});

/**
 * Builds both list routes, with `name` as the key of the list in the reply. `total` counts the
 * entire circle, while the list holds one page. `is_following` tells whether the caller follows
 * the listed person, not whether the member with this circle does.
 */
const circleRoute = (name: 'followers' | 'following', listedRole: Role) =>
  member(({ world, caller, pathParams }, params) => {
    const { id } = visibleMember(world, Number(pathParams.id), caller.id);
    const people = circleOf(world, id, listedRole, caller.id);
    return {
      success: true,
      total: people.length,
      [name]: pageOf(params, people, PAGE_SIZE).rows.map((account) => ({
        user: toPerson(world, account, caller.id),
        is_following: follows(world, caller.id, account.id),
      })),
    };
  });

/**
 * Returns the subjects in which a member has passed quizzes. The level is the number of passed
 * quizzes.
 */
const skillsIn = (playedQuizzes: readonly FinishedQuiz[]) =>
  categoriesOf(playedQuizzes)
    .map(({ name, quizzes }) => ({ name, level: winCountIn(quizzes) }))
    .filter(({ level }) => level > 0)
    .sort((a, b) => b.level - a.level);

const rpcRoutes: RpcRoutes = {
  '/api/profile/:id': member(({ world, caller, pathParams }) => {
    const account = visibleMember(world, Number(pathParams.id), caller.id);
    // Owners see their own quiz figures whatever their switch says. If this is false, the spread
    // below adds nothing, so the keys are absent instead of zero. The comparison is by object
    // identity, so it needs `accountById` to return the same object that the route gets as
    // `caller`.
    const showsQuizzes = account === caller || allows(world, account.id, 'quiz_history');
    // Secret quizzes stay in the list for their owner only, so the count and the skill levels can
    // be higher on one's own profile than for other viewers.
    const playedQuizzes = finishedQuizzesOf(world, account.id).filter(
      ({ isSecret }) => account === caller || !isSecret,
    );
    // An account outside the ranking gives -1 and no rank. Otherwise the index is raised by one:
    // index 0 is rank 1.
    const index = ranking(world, caller.id).findIndex((player) => player.account === account);
    return {
      success: true,
      ...toPerson(world, account, caller.id),
      handle: account.username && `@${account.username}`,
      rank: index < 0 ? undefined : index + 1,
      ...(showsQuizzes && {
        quiz_count: playedQuizzes.length,
        top_skills: skillsIn(playedQuizzes),
      }),
      ...extraFields({ cosmetics: lookOf(world, account.id) }),
    };
  }),

  // This also works for hidden members, so that they can be unfollowed.
  '/follow/status/:id': member(({ world, caller, pathParams }) => ({
    success: true,
    is_following: follows(world, caller.id, Number(pathParams.id)),
  })),

  '/follow/toggle': member(({ world, caller }, params) => {
    const otherId = idParam(params, 'user_id');
    // The phone sends no wished state, only the member. The new state is the opposite of the
    // stored one, so a repeated request asks for the reverse. `setFollow` runs before the reply,
    // so an error in it can't be reported as a success.
    const isFollowing = !follows(world, caller.id, otherId);
    setFollow(world, caller, otherId, isFollowing);
    return { success: true, is_following: isFollowing };
  }),

  '/follow/suggestions': member(({ world, caller }) => ({
    success: true,
    suggestions: suggestFor(world, caller.id, SUGGESTION_COUNT).map(({ account }) =>
      toPerson(world, account, caller.id),
    ),
  })),

  '/api/followers/:id': circleRoute('followers', 'by'),
  '/api/following/:id': circleRoute('following', 'who'),

  '/api/endorsements/:id': member(({ world, caller, pathParams }) => {
    const { id } = visibleMember(world, Number(pathParams.id), caller.id);
    // A map keeps the order of insertion, so skills appear in the order of their first visible
    // endorsement.
    const bySkill = new Map<string, Endorsement[]>();
    for (const endorsement of world.state.endorsements) {
      // Blocked endorsers are dropped before grouping. They are missing from the count too, and a
      // skill with no other endorser isn't listed.
      if (endorsement.userId !== id || isBlocked(world, endorsement.by, caller.id)) continue;
      bySkill.set(endorsement.skill, [...(bySkill.get(endorsement.skill) ?? []), endorsement]);
    }
    // For member 12, Photography is endorsed by 11, 107, 113 and 106. A viewer with no blocks gets
    // a count of 4 and the names of the first three.
    return {
      success: true,
      endorsements: [...bySkill].map(([name, endorsements]) => ({
        category: { name },
        count: endorsements.length,
        endorsers: endorsements
          .slice(0, MAX_ENDORSERS)
          .map(({ by }) => ({ name: nameFor(world, by, caller.id) })),
      })),
    };
  }),

  /** The reply has no phone number: the member chooses the friend in WhatsApp. */
  '/api/nudge': member(({ world, caller }, params) => {
    const { id, name } = visibleMember(world, idParam(params, 'user_id'), caller.id);
    choiceParam(params, 'message_type', ['comeback']);
    // Being able to see a member isn't enough for a nudge: the caller must also follow them.
    if (!follows(world, caller.id, id)) throw new Refusal('Follow this member first.');
    // Only the part of the name before the first space is used; a name without a space is used in
    // full. The text is encoded below because spaces and punctuation would otherwise break the
    // query of the link.
    const words = `Hi ${name.split(' ')[0]}, we miss you on Brivano! New quizzes are waiting for you.`;
    return { success: true, whatsapp_url: `https://wa.me/?text=${encodeURIComponent(words)}` };
  }),
};

export default area({
  // The order of the rows matters: nothing sorts them later, so it decides which skills come first
  // and which endorsers are named.
  seed: () => ({
    endorsements: [
      { by: 101, userId: 11, skill: 'Cooking' },
      { by: 114, userId: 11, skill: 'Cooking' },
      { by: 12, userId: 11, skill: 'Bargaining' },
      { by: 11, userId: 12, skill: 'Photography' },
      { by: 107, userId: 12, skill: 'Photography' },
      { by: 113, userId: 12, skill: 'Photography' },
      { by: 106, userId: 12, skill: 'Photography' },
      { by: 103, userId: 12, skill: 'Music' },
      { by: 11, userId: 101, skill: 'First aid' },
      { by: 108, userId: 101, skill: 'Hiking' },
      { by: 11, userId: 103, skill: 'Electrical repairs' },
      { by: 109, userId: 103, skill: 'Electrical repairs' },
      { by: 116, userId: 102, skill: 'Tailoring' },
      { by: 12, userId: 107, skill: 'Design' },
    ],
  }),
  rpcRoutes,
});

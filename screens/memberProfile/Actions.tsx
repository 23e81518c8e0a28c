/*
 * Draws the bar with which a member likes, messages or follows another one. A blocked member gets
 * a different bar, with a notice and a button to unblock. Likes and blocks are read by id from the
 * marks and from `useBlock`, whereas following comes with the member and is changed through the
 * action the parent passes in. The parent therefore has to pass a member with the new
 * `isFollowing` for the button to change.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { CommunityPerson } from '@/member-frame/data/people';
import { pressedState } from '@/member-frame/kit/pressed';
import type { Action } from '@/member-frame/kit/useAction';
import { Icon } from '@/platform/Icon';
import { marking, useMark } from '@/services/marks';
import { c, radius, space, type } from '@/theme/tokens';
import { useBlock } from './useBlock';

interface ActionsProps {
  member: CommunityPerson;
  /**
   * While an action is busy, its button is disabled and dimmed, so a second tap can't start it
   * again.
   */
  openingChat: Action<[]>;
  /**
   * This bar passes `true`, to have the button change before the server has answered.
   */
  togglingFollow: Action<[isOptimistic: boolean]>;
}

/** What members can do with another member. Always visible below the page. */
export function Actions({ member, openingChat, togglingFollow }: ActionsProps) {
  const { id, name, isFollowing } = member;
  // A like isn't part of `member`. It is looked up by id, so the heart follows the mark and not
  // the profile.
  const isLiked = Boolean(useMark('favourites', id));
  // Has to stay above the early return below, as hooks must run in the same order on each render.
  const { isBlocked, confirmBlocking } = useBlock(id, name);
  // Replaces the whole bar, so a blocked member can't be liked, messaged or followed from here.
  if (isBlocked) {
    return (
      <View style={styles.bar}>
        <Text style={[type.small, styles.blocked]}>You have blocked {name}.</Text>
        <Pressable
          role="button"
          aria-label={`Unblock ${name}`}
          onPress={confirmBlocking}
          style={[styles.pill, styles.unblock]}
        >
          <Text style={styles.label}>Unblock</Text>
        </Pressable>
      </View>
    );
  }
  // The results of the actions aren't awaited here, as the bar needs just their `busy` flag and
  // the new props.
  return (
    <View style={styles.bar}>
      <Pressable
        role="button"
        aria-label={`${isLiked ? 'Unlike' : 'Like'} ${name}`}
        {...pressedState(isLiked)}
        onPress={() => marking.toggleFavourite(id)}
        style={[styles.like, isLiked && styles.liked]}
      >
        <Icon
          name={isLiked ? 'heart' : 'heart-outline'}
          size={24}
          color={isLiked ? c.white : c.red}
        />
      </Pressable>
      <Pressable
        role="button"
        aria-label={`Message ${name}`}
        disabled={openingChat.busy}
        onPress={() => void openingChat.run()}
        style={[styles.pill, styles.message, openingChat.busy && styles.busy]}
      >
        <Icon name="chatbubble-ellipses" size={19} color={c.white} />
        <Text style={[styles.label, styles.white]}>Message</Text>
      </Pressable>
      <Pressable
        role="button"
        aria-label={`${isFollowing ? 'Unfollow' : 'Follow'} ${name}`}
        {...pressedState(isFollowing)}
        disabled={togglingFollow.busy}
        onPress={() => void togglingFollow.run(true)}
        style={[styles.pill, isFollowing && styles.following, togglingFollow.busy && styles.busy]}
      >
        <Icon
          name={isFollowing ? 'checkmark' : 'person-add'}
          size={18}
          color={isFollowing ? c.greenDark : c.text}
        />
        <Text style={[styles.label, isFollowing && styles.green]}>
          {isFollowing ? 'Following' : 'Follow'}
        </Text>
      </Pressable>
    </View>
  );
}

/**
 * `message` and `unblock` override the `flexGrow` of `pill`, so they must come after it in a style
 * array. In one row, Message grows 100 times as much as Follow: of 101 spare points it takes 100.
 * Unblock doesn't grow, which leaves the rest of the row to the notice.
 */
const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    // Large text needs a second row.
    flexWrap: 'wrap',
    alignItems: 'center',
    gap: space.sm,
    paddingHorizontal: space.md,
    paddingVertical: 10,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: c.border,
    backgroundColor: c.white,
  },
  like: {
    width: 48,
    height: 48,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderColor: c.border,
    borderRadius: 24,
  },
  liked: { borderColor: c.red, backgroundColor: c.red },
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    minHeight: 48,
    flexGrow: 1,
    paddingHorizontal: 10,
    borderWidth: 1,
    borderColor: c.border,
    borderRadius: radius.pill,
  },
  message: { flexGrow: 100, borderColor: c.green, backgroundColor: c.green },
  following: { borderColor: c.green, backgroundColor: c.greenSoft },
  busy: { opacity: 0.6 },
  blocked: { flex: 1 },
  unblock: { flexGrow: 0, paddingHorizontal: space.lg },
  label: { fontSize: 15, fontWeight: '700', color: c.text },
  white: { color: c.white },
  green: { color: c.greenDark },
});

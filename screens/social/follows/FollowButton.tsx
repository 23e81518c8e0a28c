/*
 * Shows whether a member is followed and, when pressed, asks the server for the opposite.
 */
import type { StyleProp, ViewStyle } from 'react-native';
import { Button } from '../../../member-frame/kit';
import { useAction } from '../../../member-frame/kit/useAction';
import { setFollowing } from './follows';

interface FollowButtonProps {
  userId: number;
  name: string;
  isFollowing: boolean;
  /** What it says while the member is not followed. */
  label?: string;
  /**
   * Gets the state that `setFollowing` returned. The button keeps none itself, so the parent must
   * pass it back as isFollowing.
   */
  onChanged: (isFollowing: boolean) => void;
  style?: StyleProp<ViewStyle>;
}

/** Changes once the server has it. */
export function FollowButton(props: FollowButtonProps) {
  const { userId, name, isFollowing, label = 'Follow', onChanged, style } = props;
  // If the request fails, onChanged isn't called and the title stays as it is.
  const { busy, run } = useAction(async () => onChanged(await setFollowing(userId, !isFollowing)));
  const title = isFollowing ? 'Following' : label;
  return (
    <Button
      title={title}
      accessibilityLabel={`${title} ${name}`}
      variant={isFollowing ? 'secondary' : 'primary'}
      busy={busy}
      onPress={() => run()}
      style={style}
    />
  );
}

import type { StyleProp, ViewStyle } from 'react-native';
import { setFollowing } from '@/member-frame/data/follows';
import { Button } from '@/member-frame/kit';
import { useAction } from '@/member-frame/kit/useAction';

interface FollowButtonProps {
  userId: number;
  name: string;
  isFollowing: boolean;
  /** The button's text if the member isn't followed. */
  label?: string;
  onChanged: (isFollowing: boolean) => void;
  style?: StyleProp<ViewStyle>;
}

/** Follows or unfollows a member. The button changes when the server has confirmed it. */
export function FollowButton(props: FollowButtonProps) {
  const { userId, name, isFollowing, label = 'Follow', onChanged, style } = props;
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

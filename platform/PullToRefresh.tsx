import { RefreshControl, type RefreshControlProps } from 'react-native';
import { c } from '@/theme/tokens';

/** The `refreshControl` of a scrolling page or list. */
export function PullToRefresh(props: RefreshControlProps) {
  return <RefreshControl {...props} colors={[c.green]} tintColor={c.green} />;
}

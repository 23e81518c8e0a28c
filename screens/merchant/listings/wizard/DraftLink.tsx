import { StyleSheet, Text } from 'react-native';
import { TextLink } from '../../../../member-frame/kit/forms/TextLink';
import { LiveRegion } from '../../../../platform/LiveRegion';
import { type } from '../../../../theme/tokens';

interface DraftLinkProps {
  /** Undefined while the listing is new. */
  status?: string;
  /** Whether everything is entered that customers need. */
  ready?: boolean;
  busy: boolean;
  saved: boolean;
  onPress: () => void;
}

/** Saves what is entered so far. It says “draft” only if customers can't see the listing yet. */
export function DraftLink({
  status = 'draft',
  ready = true,
  busy,
  saved,
  onPress,
}: DraftLinkProps) {
  const isDraft = status === 'draft';
  const isLive = status === 'active';
  const done = isLive ? 'Saved. Customers see it now.' : 'Saved.';
  return (
    <LiveRegion style={styles.draft}>
      <TextLink
        title={isDraft ? 'Save as draft' : 'Save changes'}
        disabled={busy || (isLive && !ready)}
        onPress={onPress}
      />
      {saved && <Text style={type.small}>{isDraft ? 'Draft saved' : done}</Text>}
    </LiveRegion>
  );
}

const styles = StyleSheet.create({ draft: { alignItems: 'center', marginTop: 6 } });

import { StyleSheet, Text } from 'react-native';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { LiveRegion } from '@/platform/LiveRegion';
import { type } from '@/theme/tokens';

interface DraftLinkProps {
  /** Undefined while the listing is new. */
  status?: string;
  /** Whether everything is entered that customers need. */
  isReady?: boolean;
  busy: boolean;
  isSaved: boolean;
  onPress: () => void;
}

/** Saves what is entered so far. It says “draft” only if customers can't see the listing yet. */
export function DraftLink({
  status = 'draft',
  isReady = true,
  busy,
  isSaved,
  onPress,
}: DraftLinkProps) {
  const isDraft = status === 'draft';
  const isLive = status === 'active';
  const savedText = isLive ? 'Saved. Customers see it now.' : 'Saved.';
  return (
    <LiveRegion style={styles.draft}>
      <TextLink
        title={isDraft ? 'Save as draft' : 'Save changes'}
        disabled={busy || (isLive && !isReady)}
        onPress={onPress}
      />
      {isSaved && <Text style={type.small}>{isDraft ? 'Draft saved' : savedText}</Text>}
    </LiveRegion>
  );
}

const styles = StyleSheet.create({ draft: { alignItems: 'center', marginTop: 6 } });

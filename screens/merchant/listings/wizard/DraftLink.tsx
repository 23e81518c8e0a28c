import { StyleSheet, Text, View } from 'react-native';
import { TextLink } from '../../../../member-frame/kit/forms/TextLink';
import { type } from '../../../../theme/tokens';

interface DraftLinkProps {
  busy: boolean;
  saved: boolean;
  onPress: () => void;
}

export function DraftLink({ busy, saved, onPress }: DraftLinkProps) {
  return (
    <View aria-live="polite" style={styles.draft}>
      <TextLink title="Save as draft" disabled={busy} onPress={onPress} />
      {saved && <Text style={type.small}>Draft saved</Text>}
    </View>
  );
}

const styles = StyleSheet.create({ draft: { alignItems: 'center', marginTop: 6 } });

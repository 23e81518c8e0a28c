/*
 * Shows a row for each social network with the saved username, and turns a row into a text field
 * while it is being edited. The draft and the saving live in the hook passed in as username; saved
 * names come from the loaded data in handles. The row's link either opens the field or saves it.
 */
import { StyleSheet, Text } from 'react-native';
import { type EarnState, PLATFORM_LABEL, type Platform } from '@/member-frame/data/earn';
import { Card, Row } from '@/member-frame/kit';
import { Field } from '@/member-frame/kit/forms/Field';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { c, type } from '@/theme/tokens';
import { Logo } from './Logo';
import type { useUsername } from './useUsername';

interface UsernamesProps {
  handles: EarnState['handles'];
  username: ReturnType<typeof useUsername>;
}

/**
 * The order of the keys in PLATFORM_LABEL is the order of the rows. Object.keys returns plain
 * strings, hence the cast.
 */
const PLATFORMS = Object.keys(PLATFORM_LABEL) as Platform[];

/** The member's usernames on social networks, with which staff check their posts. */
export function Usernames({ handles, username }: UsernamesProps) {
  // There is a single draft, and it names its platform, so at most one row is open at a time. The
  // busy flag is shared as well: during a save, the links of all rows are disabled.
  const { draft, busy, edit, save } = username;
  return (
    <Card>
      {PLATFORMS.map((platform) => {
        const name = `${PLATFORM_LABEL[platform]} username`;
        // An empty string stands for no username, both in the text of the row and as the starting
        // text of the field.
        const savedName = handles[platform] ?? '';
        const isOpen = draft?.platform === platform;
        // An open row says 'Save'; a closed one says 'Edit' if a name is saved and 'Add' if not.
        // For screen readers the network's name is added, since the bare word would be the same in
        // several rows.
        const action = isOpen ? 'Save' : savedName ? 'Edit' : 'Add';
        return (
          <Row key={platform} style={styles.row}>
            <Logo platform={platform} color={c.muted} />
            {isOpen ? (
              <Field
                label={name}
                unlabelled
                autoFocus
                autoCapitalize="none"
                autoCorrect={false}
                placeholder="username"
                maxLength={60}
                editable={!busy}
                value={draft.username}
                onChangeText={(text) => edit({ platform, username: text })}
                onSubmitEditing={save}
                style={styles.field}
              />
            ) : (
              <Text style={[type.body, styles.name, !savedName && styles.none]}>
                {savedName ? `@${savedName}` : `${PLATFORM_LABEL[platform]}: not added`}
              </Text>
            )}
            <TextLink
              title={action}
              accessibilityLabel={`${action} ${name}`}
              disabled={busy}
              onPress={isOpen ? save : () => edit({ platform, username: savedName })}
            />
          </Row>
        );
      })}
    </Card>
  );
}

const styles = StyleSheet.create({
  row: { gap: 10, minHeight: 44 },
  field: { flex: 1, marginTop: 0 },
  name: { flex: 1, minWidth: 0 },
  none: { color: c.muted },
});

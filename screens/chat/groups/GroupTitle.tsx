/*
 * Shows the name of a group and, for those who may edit it, turns it into a text field on a press.
 * The draft decides which of the two is on the screen. Saving sends the trimmed draft, then
 * updates the shown title and starts a refresh of the chats.
 */
import { useState } from 'react';
import { ActivityIndicator, Pressable, StyleSheet, Text, View } from 'react-native';
import { renameGroup } from '@/api/chat';
import { Input } from '@/member-frame/kit';
import { useAction } from '@/member-frame/kit/useAction';
import { Icon } from '@/platform/Icon';
import { readChats } from '@/screens/chat/inbox/chats';
import { c } from '@/theme/tokens';

interface GroupTitleProps {
  conversationId: string;
  /** The name that the previous page showed. */
  savedTitle: string;
  mayEdit: boolean;
}

export function GroupTitle({ conversationId, savedTitle, mayEdit }: GroupTitleProps) {
  // The prop only gives the first value. After a rename the title lives here, and a later change
  // of `savedTitle` has no effect while this stays mounted.
  const [title, setTitle] = useState(savedTitle);
  // Undefined means that nobody is editing. An empty string is still a draft, so clearing the
  // field doesn't close it.
  const [draft, setDraft] = useState<string>();
  const rename = async () => {
    const name = draft?.trim();
    // A blank or unchanged name sends nothing and just closes the field: with the title "Chama",
    // the draft " Chama " is trimmed to the same name.
    if (name && name !== title) {
      // Must come first: if it rejects, the lines below are skipped, so the old title stays and
      // the field keeps the draft for another try.
      await renameGroup(conversationId, name);
      setTitle(name);
      // Not awaited, so the field closes without waiting for the chats to load.
      void readChats();
    }
    setDraft(undefined);
  };
  const { run: save, busy } = useAction(rename, { alert: 'Could not rename' });

  if (draft !== undefined) {
    return (
      <View style={styles.row}>
        <Input
          autoFocus
          value={draft}
          onChangeText={setDraft}
          onSubmitEditing={save}
          aria-label="Group name"
          maxLength={120}
          style={styles.input}
        />
        <Pressable
          role="button"
          aria-label="Save name"
          aria-busy={busy}
          disabled={busy}
          onPress={save}
          style={styles.save}
        >
          {busy ? (
            <ActivityIndicator size={18} color={c.white} />
          ) : (
            <Icon name="checkmark" size={22} color={c.white} />
          )}
        </Pressable>
      </View>
    );
  }
  const titleText = (
    <Text numberOfLines={2} style={styles.title}>
      {title}
    </Text>
  );
  if (!mayEdit) return <View style={styles.row}>{titleText}</View>;
  return (
    <Pressable
      role="button"
      aria-label="Rename group"
      onPress={() => setDraft(title)}
      style={styles.row}
    >
      {titleText}
      <Icon name="pencil" size={17} color={c.muted} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    minHeight: 48,
    marginTop: 10,
  },
  title: { flexShrink: 1, fontSize: 22, fontWeight: '800', textAlign: 'center', color: c.text },
  input: {
    flex: 1,
    height: 46,
    borderBottomWidth: 2,
    borderBottomColor: c.green,
    fontSize: 19,
    fontWeight: '700',
  },
  save: {
    width: 46,
    height: 46,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 23,
    backgroundColor: c.green,
  },
});

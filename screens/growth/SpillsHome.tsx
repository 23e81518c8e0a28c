import { Pressable, StyleSheet, Text } from 'react-native';
import {
  createSpill,
  readSpills,
  type Spill,
  shareSpill,
  spillOnce,
} from '@/member-frame/data/spills';
import { Button, Card, Heading } from '@/member-frame/kit';
import { Chips } from '@/member-frame/kit/Chips';
import { Field } from '@/member-frame/kit/forms/Field';
import { useForm } from '@/member-frame/kit/forms/useForm';
import { List } from '@/member-frame/kit/List';
import { Headline } from '@/member-frame/kit/mint/Headline';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { afterSuccess } from '@/member-frame/kit/useAsync';
import { useCached } from '@/member-frame/kit/useCached';
import { colors, mintType } from '@/theme/colors';
import { space } from '@/theme/tokens';
import { MAX_LENGTHS } from '@/utils/maxLengths';
import { pluralize } from '@/utils/pluralize';
import type { ScreenProps } from '@/utils/routes';

const FIRST_CATEGORY = { key: 'honest', label: 'Honest', prompt: 'Tell me something honestly...' };

const CATEGORIES = [
  FIRST_CATEGORY,
  { key: 'crush', label: 'Crush', prompt: 'Do you have a crush on me?' },
  { key: 'confess', label: 'Confess', prompt: 'Confess something to me...' },
  { key: 'roast', label: 'Roast', prompt: 'Roast me, I can take it' },
  { key: 'bestie', label: 'Bestie', prompt: 'What makes us besties?' },
];

/** Creates links for anonymous messages from friends, and lists the member's links. */
export default function SpillsHomeScreen({
  onNavigate: go,
  onBack,
}: Pick<ScreenProps, 'onNavigate' | 'onBack'>) {
  const load = useCached('spills', readSpills, []);
  return (
    <MintPage onBack={onBack} backLabel="‹ Back" scroll={false}>
      <List
        load={load}
        rows={load.data}
        keyOf={({ id }) => id}
        header={
          <>
            <Headline
              symbol="🫣"
              title={'Get anonymous messages\nfrom your friends'}
              text="Create a link, share it, and see what people really think"
            />
            <CreateForm onCreated={() => afterSuccess(load.refresh)} />
            {load.data && load.data.length > 0 && <Heading style={styles.title}>My Spills</Heading>}
          </>
        }
        empty={<Text style={styles.none}>No spills yet — create your first one above!</Text>}
      >
        {(spill) => (
          <SpillRow spill={spill} onPress={() => go('spills-inbox', { token: spill.token })} />
        )}
      </List>
    </MintPage>
  );
}

function CreateForm({ onCreated }: { onCreated: () => void }) {
  const form = useForm({
    name: 'spill',
    initial: { category: FIRST_CATEGORY.key, prompt: FIRST_CATEGORY.prompt },
    send: createSpill,
    alert: 'Error',
    failure: 'Could not create your link',
    once: { ...spillOnce, awayButton: 'Share it' },
    onDone: (spill) => void shareSpill(spill).then(onCreated),
  });
  const { category, prompt } = form.values;
  const hasPrompt = prompt.trim() !== '';
  return (
    <>
      <Chips
        value={category}
        options={CATEGORIES}
        onChange={(key) => {
          const newCategory = CATEGORIES.find((one) => one.key === key) ?? FIRST_CATEGORY;
          const isOwnPrompt = hasPrompt && !CATEGORIES.some((one) => one.prompt === prompt);
          form.change({ category: key, prompt: isOwnPrompt ? prompt : newCategory.prompt });
        }}
      />
      <Card>
        <Field
          label="Your prompt"
          unlabelled
          placeholder="Type your prompt..."
          multiline
          maxLength={MAX_LENGTHS.line}
          style={styles.field}
          {...form.text('prompt')}
        />
      </Card>
      <Button
        title="Create & Share"
        busy={form.busy}
        onPress={() => {
          if (hasPrompt) form.submit();
        }}
        style={styles.create}
      />
    </>
  );
}

function SpillRow({ spill, onPress }: { spill: Spill; onPress: () => void }) {
  const { prompt, messageCount, category } = spill;
  const summary = [pluralize(messageCount, 'message'), category].filter(Boolean).join(' · ');
  return (
    <Card style={styles.row}>
      <Pressable
        role="button"
        aria-label={`${prompt}, ${summary}`}
        onPress={onPress}
        style={({ pressed }) => [styles.words, pressed && styles.pressed]}
      >
        <Text numberOfLines={2} style={styles.prompt}>
          {prompt}
        </Text>
        <Text style={styles.line}>{summary}</Text>
      </Pressable>
      <Button
        title="Share"
        variant="secondary"
        accessibilityLabel={`Share ${prompt}`}
        onPress={() => void shareSpill(spill)}
      />
    </Card>
  );
}

const styles = StyleSheet.create({
  title: { ...mintType.h2, marginBottom: space.sm },
  none: { paddingVertical: space.lg, fontSize: 15, textAlign: 'center', color: colors.text2 },
  field: { marginTop: 0 },
  create: { marginBottom: space.lg },
  row: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  words: { flex: 1, minWidth: 0, minHeight: 46, justifyContent: 'center' },
  pressed: { opacity: 0.7 },
  prompt: { fontSize: 16, fontWeight: '600', lineHeight: 22, color: colors.text1 },
  line: { marginTop: 2, fontSize: 13, color: colors.text2 },
});

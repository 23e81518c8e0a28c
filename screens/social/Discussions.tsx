/*
 * Lists discussions under a choice of tabs and leads to a single thread or to the form for a new
 * one. The chosen tab is the only state held here: changing it makes useCached load again, and the
 * rows of the previous tab stay until the new ones arrive. Cards receive their discussion and a
 * press handler, so navigation stays in the screen.
 */
import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { Button, Card, Row } from '@/member-frame/kit';
import { List } from '@/member-frame/kit/List';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { useCached } from '@/member-frame/kit/useCached';
import { useLastDefined } from '@/member-frame/kit/useLastDefined';
import { colors } from '@/theme/colors';
import { logAndThrow } from '@/utils/failure';
import { pluralize } from '@/utils/pluralize';
import type { ScreenProps } from '@/utils/routes';
import { type Discussion, listDiscussions, TABS, type Tab } from './discussions/records';
import { Tag } from './discussions/Tag';

type Props = Pick<ScreenProps, 'onNavigate' | 'onBack'>;

/** Questions from members, which others answer. */
export default function DiscussionsScreen({ onNavigate, onBack }: Props) {
  // Plain component state, so each new mount starts on the hot tab.
  const [tab, setTab] = useState<Tab>('hot');
  // The tab is in the dependency list because the loader closes over it; without it, a switch
  // would leave the old tab's discussions in place.
  const load = useCached(
    'discussions',
    () => listDiscussions(tab).catch(logAndThrow('Discussions load error:')),
    [tab],
  );
  // While load.data is undefined, the last rows remain, so the list doesn't empty itself between
  // tabs. An empty array is defined and does replace them, which lets the empty text show.
  const rows = useLastDefined(load.data);
  return (
    <MintPage
      title="Discussions"
      onBack={onBack}
      right={<Button title="+ New" onPress={() => onNavigate('new-discussion')} />}
      scroll={false}
    >
      <List
        load={load}
        rows={rows}
        steady
        keyOf={({ id }) => id}
        filters={{ value: tab, options: TABS, onChange: setTab }}
        empty={{ emoji: '💬', title: 'No discussions yet. Start the first one!' }}
      >
        {(discussion) => (
          <DiscussionCard
            discussion={discussion}
            onPress={() => onNavigate('discussion-thread', { threadId: discussion.id })}
          />
        )}
      </List>
    </MintPage>
  );
}

/**
 * A solved discussion gets a green border and also passes the fact to its tag.
 */
function DiscussionCard({ discussion, onPress }: { discussion: Discussion; onPress: () => void }) {
  // The time can be an empty string; the card then leaves out the dot along with it.
  const { title, tag, tagColor, time, replyCount, votes, isSolved } = discussion;
  return (
    <Card onPress={onPress} style={[styles.card, isSolved && styles.solved]}>
      <Row style={styles.line}>
        <Tag tag={tag} color={tagColor} isSolved={isSolved} />
        {time !== '' && <Text style={styles.small}>{`· ${time}`}</Text>}
      </Row>
      <Text numberOfLines={3} style={styles.title}>
        {title}
      </Text>
      <Row style={styles.line}>
        <Text style={styles.small}>{`💬 ${pluralize(replyCount, 'reply', 'replies')}`}</Text>
        <Text style={styles.small}>{`▲ ${votes}`}</Text>
      </Row>
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { gap: 8 },
  solved: { borderWidth: 1, borderColor: colors.greenBorder },
  line: { flexWrap: 'wrap', gap: 8 },
  title: { fontSize: 16, lineHeight: 22, fontWeight: '700', color: colors.text1 },
  small: { fontSize: 13, color: colors.text2 },
});

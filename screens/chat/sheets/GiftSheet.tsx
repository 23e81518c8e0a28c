/*
 * Shows a search field above a strip of gifts and hands the tapped gift to `onPick`. The typed
 * text is held in `GiftSheet` and passed to `Gifts`, which waits for a pause in typing and then
 * loads the matches. The strip's place is taken by a loading state, an error or a note when there
 * are no cards to show. Nothing is sent or paid for here.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { GiftCard } from '@/member-frame/cards/GiftCard';
import { type CommunityGift, listGifts } from '@/member-frame/data/gifts';
import { toMemberText } from '@/member-frame/kit/errorText';
import { LoadingState } from '@/member-frame/kit/LoadingState';
import { SearchField } from '@/member-frame/kit/SearchField';
import { Sheet } from '@/member-frame/kit/Sheet';
import { Strip } from '@/member-frame/kit/Strip';
import { useAsync, useDebounced } from '@/member-frame/kit/useAsync';
import { Icon } from '@/platform/Icon';
import { LiveRegionText } from '@/platform/LiveRegion';
import { c } from '@/theme/tokens';

/**
 * The limit sent with each request, with or without a search. The "View All Gifts" row leads to
 * the rest.
 */
const MAX_GIFTS = 12;
/**
 * Milliseconds without typing before a search starts. Typing "r", "ro", "ros" 100 ms apart causes
 * one request, for "ros".
 */
const PAUSE_MS = 280;
/**
 * Used for the loading state and as the least height of the body, so the rows below stay in place
 * when a short note replaces the loading state.
 */
const RAIL_HEIGHT = 176;

interface GiftSheetProps {
  visible: boolean;
  recipientName: string;
  onClose: () => void;
  onPick: (gift: CommunityGift) => void;
  onViewAll: () => void;
}

/** Shows a few gifts to choose from in a chat. The member pays on the next page. */
export function GiftSheet(props: GiftSheetProps) {
  const { visible, recipientName, onClose, onPick, onViewAll } = props;
  // Held above `Gifts`, so the text outlives a closed sheet for as long as the parent keeps
  // `GiftSheet` mounted.
  const [query, setQuery] = useState('');
  return (
    <Sheet
      open={visible}
      onClose={onClose}
      title={`Send a Gift to ${recipientName}`}
      oneLine
      hint="Show you care with a special gift"
      withCross
      scroll
    >
      <SearchField value={query} onChange={setQuery} placeholder="Search gifts" />
      <Gifts query={query} onPick={onPick} />
      <Pressable
        role="button"
        aria-label="View all gifts"
        onPress={onViewAll}
        style={({ pressed }) => [styles.all, pressed && styles.pressed]}
      >
        <Icon name="gift" size={20} color={c.green} />
        <Text style={styles.allLabel}>View All Gifts</Text>
        <Icon name="chevron-forward" size={18} color={c.muted} />
      </Pressable>
    </Sheet>
  );
}

/**
 * Mounted only while the sheet is open, so closing the sheet cancels a search that hasn't started.
 */
function Gifts({ query, onPick }: { query: string; onPick: GiftSheetProps['onPick'] }) {
  // `q` lags behind `query`. The request and the "No gift matches" note both use `q`, so the note
  // names the text that was really searched for and not what is still being typed.
  const q = useDebounced(query, PAUSE_MS);
  const { data, loading, error } = useAsync(() => listGifts({ q, limit: MAX_GIFTS }), [q]);
  // `data` is undefined until the first answer, hence the defaults. The notice is shown below the
  // strip whenever the loaded data has one, even if no gift matched.
  const { gifts = [], pricingNotice } = data ?? {};
  return (
    <>
      <View style={styles.body}>
        {loading ? (
          <LoadingState height={RAIL_HEIGHT} />
        ) : error ? (
          <LiveRegionText urgent style={styles.note}>
            {toMemberText(error)}
          </LiveRegionText>
        ) : gifts.length === 0 ? (
          <Text style={styles.note}>
            {q ? `No gift matches “${q}”.` : 'There are no gifts to send right now.'}
          </Text>
        ) : (
          <Strip gap={10}>
            {gifts.map((gift) => (
              <GiftCard
                key={gift.id}
                gift={gift}
                onPress={() => onPick(gift)}
                style={styles.card}
              />
            ))}
          </Strip>
        )}
      </View>
      {pricingNotice ? <Text style={styles.notice}>{pricingNotice}</Text> : null}
    </>
  );
}

const styles = StyleSheet.create({
  body: { minHeight: RAIL_HEIGHT, justifyContent: 'center', marginTop: 12 },
  note: { fontSize: 14.5, lineHeight: 20, textAlign: 'center', color: c.muted },
  card: { width: 116 },
  notice: { marginTop: 10, fontSize: 12.5, lineHeight: 17, color: c.muted },
  all: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 50, marginTop: 8 },
  allLabel: { flex: 1, fontSize: 15.5, fontWeight: '600', color: c.text },
  pressed: { opacity: 0.7 },
});

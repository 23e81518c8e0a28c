/*
 * Lists the gifts in two columns, with a search and category filters, and passes the chosen one on
 * to the page that sends it. Search text and category decide what is requested, and the search
 * waits for a pause in typing. While a new reply is on its way, the last gifts and categories stay
 * in use, so the list doesn't go blank between searches. The recipient in the params isn't used
 * here, only handed on.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { GiftCard } from '@/member-frame/cards/GiftCard';
import { listGifts } from '@/member-frame/data/gifts';
import { Heading, Screen } from '@/member-frame/kit';
import { toMemberText } from '@/member-frame/kit/errorText';
import { List } from '@/member-frame/kit/List';
import { useDebounced } from '@/member-frame/kit/useAsync';
import { useCached } from '@/member-frame/kit/useCached';
import { useLastDefined } from '@/member-frame/kit/useLastDefined';
import { space, type } from '@/theme/tokens';
import type { ScreenParams, ScreenProps } from '@/utils/routes';

type GiftsProps = Pick<ScreenProps, 'params' | 'onNavigate' | 'onBack'>;

/**
 * The page asks for one batch and has no paging, so further matches are reached by searching or
 * filtering.
 */
const MAX_ROWS = 60;
const PAUSE_MS = 280;
/**
 * The key equals the initial category, so this filter is the one selected at first.
 */
const ALL = { key: '', label: 'All' };

/** Lists all gifts that can be sent in a chat. The member pays on the next page. */
export default function CommunityGifts({ params, onNavigate, onBack }: GiftsProps) {
  const [search, setSearch] = useState('');
  const [category, setCategory] = useState('');
  // Typing waits 280 ms for a pause, but clearing the search uses a delay of 0, so the full list
  // isn't held back.
  const q = useDebounced(search, search ? PAUSE_MS : 0);
  const load = useCached('gifts', () => listGifts({ q, category, limit: MAX_ROWS }), [q, category]);
  // The gifts are undefined until the first reply, which lets the list tell loading from an empty
  // result.
  const { gifts, categories = [], pricingNotice } = useLastDefined(load.data) ?? {};
  // The reply to a search may contain no categories.
  const lastCategories = useLastDefined(categories.length > 0 ? categories : undefined) ?? [];
  const recipient = params as ScreenParams['community-gifts'];
  // A press passes the whole gift and its id. The next page can show the gift at once, and can
  // load it by the id if the object is missing.
  return (
    <Screen title="All Gifts" onBack={onBack} scroll={false}>
      <List
        load={load}
        rows={gifts}
        steady
        columns={2}
        keyOf={({ id }) => id}
        header={
          <View style={styles.head}>
            <Heading style={[type.h2, styles.centre]}>Send a thoughtful gift in chat</Heading>
            <Text style={[type.small, styles.centre]}>Make someone’s day with a special gift.</Text>
          </View>
        }
        search={{ value: search, onChange: setSearch, placeholder: 'Search gifts' }}
        filters={{ value: category, options: [ALL, ...lastCategories], onChange: setCategory }}
        failure={{ text: toMemberText(load.error) }}
        empty={{
          icon: 'gift-outline',
          title: q ? `No gift matches “${q}”.` : 'No gifts in this category yet.',
        }}
        footer={pricingNotice ? <Text style={styles.notice}>{pricingNotice}</Text> : undefined}
      >
        {(gift) => (
          <GiftCard
            gift={gift}
            style={styles.card}
            onPress={() =>
              onNavigate('community-gift-send', { ...recipient, gift, giftId: gift.id })
            }
          />
        )}
      </List>
    </Screen>
  );
}

const styles = StyleSheet.create({
  head: { gap: 4, marginBottom: space.md },
  centre: { textAlign: 'center' },
  notice: { ...type.small, marginTop: space.sm, textAlign: 'center' },
  card: { marginBottom: space.md },
});

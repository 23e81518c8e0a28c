/*
 * Shows the interests as a grid of coloured tiles that can be narrowed by typing, with an
 * invitation to the Explore page below. The interests and a few people load separately, so the
 * tiles don't wait for the faces. Typing filters the loaded interests on the device, without a
 * request. Pressing a tile opens the search with its label, which the search page uses as its
 * first query.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { Faces, facesFrom } from '@/member-frame/cards/Faces';
import { type CommunityInterest, listInterests } from '@/member-frame/data/interests';
import { type CommunityPerson, findPeople } from '@/member-frame/data/people';
import { LoadingState, Screen } from '@/member-frame/kit';
import { withReason } from '@/member-frame/kit/errorText';
import { useHasRoom, useMetrics, usePageSpaces } from '@/member-frame/kit/metrics';
import { Problem } from '@/member-frame/kit/Problem';
import { SearchBar } from '@/member-frame/kit/SearchBar';
import { Strip } from '@/member-frame/kit/Strip';
import { TabChip } from '@/member-frame/kit/TabChip';
import { useCached } from '@/member-frame/kit/useCached';
import { Icon } from '@/platform/Icon';
import { c, colorNamed, radius } from '@/theme/tokens';
import { pluralize } from '@/utils/pluralize';
import type { ScreenProps } from '@/utils/routes';
import { PageHeading } from './parts/PageHeading';

/** All tabs show the same list so far. */
const TABS = ['All', 'Trending', 'Nearby', 'Events', 'Bazelo Members'];

/** Lists all interests. Each one opens the members who share it. */
export default function CommunityInterests({ onNavigate: go }: Pick<ScreenProps, 'onNavigate'>) {
  const [searchText, setSearchText] = useState('');
  const [tab, setTab] = useState('All');
  const { gutter, gap } = useMetrics();
  const interests = useCached('interests', listInterests, []);
  // These six people only decorate the page. The tiles and the invitation share their faces, and
  // the invitation also uses the total.
  const people = useCached('people', () => findPeople({ limit: 6 }), []);
  const faces = people.data?.people ?? [];
  const query = searchText.trim().toLowerCase();
  // Finds the text anywhere in the label, whatever its case: " Tra " becomes "tra" and matches
  // "Travel". A blank search matches every interest. Until the interests have loaded there are no
  // matches, so the grid stays empty below the loading state or the error.
  const matches = (interests.data ?? []).filter(({ label }) => label.toLowerCase().includes(query));

  return (
    <Screen bodyStyle={usePageSpaces()}>
      <PageHeading
        title="Explore"
        accent="Interests"
        description="Find people who share your interests. Chat, join activities and be part of the Brivano community."
      />
      <SearchBar
        value={searchText}
        onChangeText={setSearchText}
        placeholder="Search interests (e.g. travel, gaming, business)"
        onFilter={() => go('community-filters')}
      />
      <Strip role="tablist" gap={gap} gutter={gutter} style={styles.tabs}>
        {TABS.map((label) => (
          <TabChip key={label} label={label} isOn={label === tab} onPress={() => setTab(label)} />
        ))}
      </Strip>
      {interests.loading && <LoadingState />}
      {interests.error && (
        <Problem
          text={withReason('Could not load interests.', interests.error)}
          onRetry={interests.reload}
        />
      )}
      <View style={styles.grid}>
        {matches.map((interest, index) => (
          <Tile
            key={interest.id}
            interest={interest}
            faces={facesFrom(faces, index)}
            onPress={() => go('community-search', { interest: interest.label })}
          />
        ))}
      </View>
      <Invitation
        faces={faces}
        total={people.data?.total ?? 0}
        onPress={() => go('community-explore')}
      />
    </Screen>
  );
}

interface TileProps {
  interest: CommunityInterest;
  /**
   * Picked from the page's shared people by the tile's position. They don't show who has this
   * interest; only the member count belongs to it.
   */
  faces: CommunityPerson[];
  onPress: () => void;
}

function Tile({ interest, faces, onPress }: TileProps) {
  // The tint is the name of a colour, which colorNamed turns into the background below.
  const { label, emoji, tint, members } = interest;
  // Without room for 280, the tile takes the full row, because emoji, label and faces would be
  // cramped in half of it.
  const hasRoom = useHasRoom(280);
  return (
    <Pressable
      role="button"
      aria-label={`${label}, ${pluralize(members, 'member')}`}
      onPress={onPress}
      style={({ pressed }) => [
        styles.tile,
        !hasRoom && styles.wide,
        { backgroundColor: colorNamed(tint) },
        pressed && styles.pressed,
      ]}
    >
      <Text style={styles.emoji}>{emoji}</Text>
      <View style={styles.words}>
        <Text numberOfLines={2} style={styles.label}>
          {label}
        </Text>
        <Text style={styles.count}>{pluralize(members, 'member')}</Text>
        <Faces people={faces} size={22} overlap={8} />
      </View>
      <Icon name="chevron-forward" size={16} color={c.muted} style={styles.chevron} />
    </Pressable>
  );
}

interface InvitationProps {
  faces: CommunityPerson[];
  /**
   * Everyone the search found, not just the people in faces. It is 0 until they have loaded.
   */
  total: number;
  onPress: () => void;
}

function Invitation({ faces, total, onPress }: InvitationProps) {
  // Counts the people beyond the three faces shown. With 6 faces and a total of 250, the badge
  // says +247. With 2 faces and a total of 2, the result is 0 and there is no badge, as is also
  // the case before anything has loaded. The Faces element below always gets three places, and
  // those without a person are undefined.
  const moreCount = total - Math.min(faces.length, 3);
  return (
    <View style={styles.banner}>
      <View style={styles.crowd}>
        <Faces people={[faces[0], faces[1], faces[2]]} size={44} overlap={12} />
        {moreCount > 0 && (
          <Text allowFontScaling={false} style={styles.others}>
            +{moreCount}
          </Text>
        )}
      </View>
      <Text style={styles.join}>Join the conversation</Text>
      <Text style={styles.real}>Meet real people. Build real connections.</Text>
      <Pressable
        role="button"
        aria-label="Explore now"
        onPress={onPress}
        style={({ pressed }) => [styles.button, pressed && styles.pressed]}
      >
        <Text style={styles.buttonLabel}>Explore Now</Text>
        <Icon name="chevron-forward" size={16} color={c.greenDark} />
      </Pressable>
    </View>
  );
}

/**
 * Two tiles fit in a row, because twice 45% leaves space for the gap of 10, but a third doesn't. A
 * last tile on its own grows to the full width. The badge in others imitates a face: its height
 * and line height of 44 match the size given to Faces, half of that is its radius, and its margin
 * of -12 matches the overlap. Change these together with the props in Invitation.
 */
const styles = StyleSheet.create({
  tabs: { marginVertical: 14 },
  grid: { flexDirection: 'row', flexWrap: 'wrap', gap: 10 },
  tile: {
    flexGrow: 1,
    flexBasis: '45%',
    flexDirection: 'row',
    alignItems: 'center',
    gap: 7,
    minHeight: 98,
    padding: 10,
    borderRadius: 16,
  },
  wide: { flexBasis: '100%' },
  pressed: { opacity: 0.85 },
  emoji: { fontSize: 25 },
  chevron: { position: 'absolute', right: 8, bottom: 14 },
  words: { flex: 1, gap: 4 },
  label: { fontSize: 14, letterSpacing: -0.2, fontWeight: '800', color: c.text },
  count: { fontSize: 12, color: c.textSoft },
  banner: { marginTop: 18, padding: 20, borderRadius: 20, backgroundColor: c.green },
  crowd: { flexDirection: 'row', alignItems: 'center', marginBottom: 14 },
  others: {
    minWidth: 44,
    height: 44,
    marginLeft: -12,
    paddingHorizontal: 8,
    borderRadius: 22,
    overflow: 'hidden',
    fontSize: 14,
    lineHeight: 44,
    fontWeight: '800',
    textAlign: 'center',
    color: c.greenDark,
    backgroundColor: c.white,
  },
  join: { fontSize: 20, fontWeight: '800', color: c.white },
  real: { marginTop: 2, marginBottom: 14, fontSize: 14, color: c.white },
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'flex-start',
    gap: 4,
    minHeight: 44,
    paddingHorizontal: 18,
    borderRadius: radius.pill,
    backgroundColor: c.white,
  },
  buttonLabel: { fontSize: 15, fontWeight: '700', color: c.greenDark },
});

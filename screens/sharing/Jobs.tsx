/*
 * Shows a searchable list of open positions with one position expanded at a time. Typed text goes
 * through a debounce before it reaches the cached request, and the loaded rows pass through
 * `useLastDefined` to the list. The screen alone holds the expanded id; a card only gets `isOpen`
 * and reports presses, so opening one card closes the one before.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { listJobs, type OpenPosition } from '@/member-frame/data/shareLists';
import { Badge } from '@/member-frame/kit';
import { BeginningInSight } from '@/member-frame/kit/BeginningInSight';
import { List } from '@/member-frame/kit/List';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { useDebounced } from '@/member-frame/kit/useAsync';
import { useCached } from '@/member-frame/kit/useCached';
import { useLastDefined } from '@/member-frame/kit/useLastDefined';
import { Icon } from '@/platform/Icon';
import { colors, mintType } from '@/theme/colors';
import { radius } from '@/theme/tokens';
import { number } from '@/utils/json';
import type { ScreenProps } from '@/utils/routes';

type JobsProps = Pick<ScreenProps, 'params' | 'onBack'>;

/**
 * Milliseconds handed to `useDebounced` for the search text.
 */
const PAUSE_MS = 350;

/** Lists the open positions at Brivano itself. */
export default function CommunityJobsScreen({ params, onBack }: JobsProps) {
  const [search, setSearch] = useState('');
  // The route can name the job that starts expanded, as `community-jobs?id=12` does. `params.id`
  // counts only on the first render, so later params don't move the expansion. Pressing the
  // expanded card sets 0, which stands for "none" and relies on no job having that id.
  const [openId, setOpenId] = useState(number(params.id));
  const q = useDebounced(search, PAUSE_MS);
  // The request closes over `q`, so `q` has to be in the dependency list. Depending on `search`
  // instead would bypass the pause.
  const load = useCached('jobs', () => listJobs({ q }), [q]);
  const jobs = useLastDefined(load.data);
  return (
    <MintPage title="Open Positions" onBack={onBack} scroll={false}>
      <List
        load={load}
        rows={jobs}
        steady
        keyOf={({ id }) => id}
        search={{ value: search, onChange: setSearch, placeholder: 'Search roles' }}
        failure={{ icon: 'cloud-offline-outline', text: 'Could not load open positions.' }}
        empty={{
          icon: 'briefcase-outline',
          title: q ? 'No roles match that search' : 'No open positions right now',
          hint: 'Check back — new roles are posted here.',
        }}
      >
        {(job) => (
          <>
            <BeginningInSight isOpen={job.id === openId} />
            <JobCard
              job={job}
              isOpen={job.id === openId}
              onPress={() => setOpenId(job.id === openId ? 0 : job.id)}
            />
          </>
        )}
      </List>
    </MintPage>
  );
}

interface JobCardProps {
  job: OpenPosition;
  isOpen: boolean;
  onPress: () => void;
}

/**
 * A collapsed card cuts `about` to two lines, and `undefined` lifts that limit when it is open.
 * The badge starts at two openings, as a single one needs no count. Filtering the employer and
 * department before joining them avoids a stray dot when one is missing.
 */
function JobCard({ job, isOpen, onPress }: JobCardProps) {
  const { name, employer, department, about, openings } = job;
  return (
    <Pressable
      role="button"
      aria-expanded={isOpen}
      onPress={onPress}
      style={({ pressed }) => [styles.card, isOpen && styles.open, pressed && styles.pressed]}
    >
      <View style={styles.head}>
        <Text style={styles.name}>{name}</Text>
        {openings > 1 && <Badge label={`${openings} openings`} />}
      </View>
      <View style={styles.at}>
        <Icon name="business-outline" size={15} color={colors.text3} />
        <Text style={styles.small}>{[employer, department].filter(Boolean).join(' · ')}</Text>
      </View>
      {about ? (
        <Text numberOfLines={isOpen ? undefined : 2} style={styles.about}>
          {about}
        </Text>
      ) : null}
    </Pressable>
  );
}

/**
 * `open` sets just the border colour and follows `card` in the style array, so it overrides the
 * default border without changing the card's size.
 */
const styles = StyleSheet.create({
  card: {
    gap: 8,
    marginBottom: 12,
    padding: 14,
    borderWidth: 1,
    borderColor: colors.border,
    borderRadius: radius.md,
    backgroundColor: colors.bg2,
  },
  open: { borderColor: colors.green },
  pressed: { opacity: 0.85 },
  head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 8 },
  name: { ...mintType.name, flexGrow: 1, flexShrink: 1 },
  at: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  small: { flex: 1, fontSize: 13, color: colors.text2 },
  about: mintType.body,
});

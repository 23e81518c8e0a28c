/*
 * Shows the member's own clips in the hub, filtered by state. The chosen filter lives in the
 * parent's selection, not here: a chip calls onChoose, and the new selection comes back as a prop
 * and picks the matches. The grid is exported because the overview tab shows its short list of
 * clips with it as well.
 */
import { StyleSheet, View } from 'react-native';
import type { Clip } from '@/member-frame/data/clips';
import { Card, EmptyState } from '@/member-frame/kit';
import { Chips } from '@/member-frame/kit/Chips';
import { ListRow } from '@/member-frame/kit/ListRow';
import { Loaded } from '@/member-frame/kit/Loaded';
import { ClipCard } from '@/screens/studio/cards/ClipCard';
import { CLIP_FILTERS, clipsIn, type ViewProps } from './views';

export default function ClipsView({ hub, selection, onChoose, onNavigate }: ViewProps) {
  return (
    <>
      <Card>
        <ListRow
          last
          icon="film-outline"
          title="All my clips"
          text="Post, delete, or prove where you shared one"
          onPress={() => onNavigate('studio-my-clips')}
        />
      </Card>
      <Loaded load={hub.clips} failure="Could not load your clips.">
        {(clips) => {
          // The clips for the chosen filter. The chip labels below count over the full list
          // instead, so their numbers do not change when another filter is chosen.
          const matches = clipsIn(clips, selection.clips);
          return (
            <>
              <Chips
                value={selection.clips}
                options={CLIP_FILTERS.map(({ key, label }) => ({
                  key,
                  label: `${label} (${clipsIn(clips, key).length})`,
                }))}
                onChange={(filter) => onChoose({ clips: filter })}
              />
              {matches.length === 0 ? (
                <EmptyState
                  title="Nothing here yet"
                  hint={
                    selection.clips === 'draft'
                      ? 'No drafts saved. Recording happens in the Android app.'
                      : 'Nothing in this state right now.'
                  }
                />
              ) : (
                <ClipGrid withState clips={matches} code={hub.code} onNavigate={onNavigate} />
              )}
            </>
          );
        }}
      </Loaded>
    </>
  );
}

interface ClipGridProps extends Pick<ViewProps, 'onNavigate'> {
  clips: readonly Clip[];
  code: string;
  /**
   * Passed on to the cards. The overview tab leaves it out, since its clips are all published.
   */
  withState?: boolean;
}

/**
 * Lays the cards out in wrapping rows. A press hands the whole clip to the 'studio-clip' screen,
 * not just its id.
 */
export function ClipGrid({ clips, code, withState, onNavigate }: ClipGridProps) {
  return (
    <View style={styles.grid}>
      {clips.map((clip) => (
        <ClipCard
          key={clip.id}
          clip={clip}
          code={code}
          withState={withState}
          onPress={() => onNavigate('studio-clip', { clip })}
        />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  grid: { flexDirection: 'row', flexWrap: 'wrap', gap: 10, marginBottom: 20 },
});

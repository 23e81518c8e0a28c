/*
 * Draws the submissions of a topic as a grid of covers with a count above it. Async unwraps the
 * load and passes the list on, which is then dealt out to two columns of tiles. Each tile gets its
 * height and press handler from here, so Tile itself only formats what it is given. Opening a clip
 * is left to the parent.
 */
import { StyleSheet, Text, View } from 'react-native';
import { mediaSource } from '@/api/media';
import { type Clip, countWithDecimal } from '@/member-frame/data/clips';
import type { Submission } from '@/member-frame/data/clipTopics';
import { Async, EmptyState } from '@/member-frame/kit';
import { MaybeButton } from '@/member-frame/kit/MaybeButton';
import { LetterDisc } from '@/member-frame/kit/mint/LetterDisc';
import type { AsyncState } from '@/member-frame/kit/useAsync';
import { Picture } from '@/platform/Picture';
import { coverChip } from '@/screens/studio/cards/WideCover';
import { colors } from '@/theme/colors';
import { radius } from '@/theme/tokens';
import { pluralize } from '@/utils/pluralize';

interface SubmissionsProps {
  load: AsyncState<Submission[]>;
  onOpen: (clip: Clip) => void;
}

/** The clips that creators have made about a topic, in two columns of uneven tiles. */
export function Submissions({ load, onOpen }: SubmissionsProps) {
  return (
    <Async load={load}>
      {(submissions) => {
        // The list is also empty before the first request, because the parent's loader returns an
        // empty list until the tab has been opened.
        if (submissions.length === 0) {
          return <EmptyState emoji="🎥" title="No submissions yet. Be the first to record!" />;
        }
        // Dealt out by odd and even index, so the server's order reads across the rows. Of five
        // submissions, 0, 2 and 4 go left and 1 and 3 go right. This evens out the number of
        // tiles, not the height of the columns.
        const columns = [0, 1].map((side) => submissions.filter((_, index) => index % 2 === side));
        // A clip without an id gets a key from its place in the column and no press handler, as
        // there is nothing to open. The index starts again in each column, so tiles without a
        // height of their own run 150, 170, 190 down both sides.
        return (
          <>
            <View style={styles.head}>
              <Text style={styles.count}>{pluralize(submissions.length, 'submission')}</Text>
              <Text style={styles.small}>Most viewed ▾</Text>
            </View>
            <View style={styles.columns}>
              {columns.map((column, side) => (
                <View key={side === 0 ? 'left' : 'right'} style={styles.column}>
                  {column.map((submission, index) => (
                    <Tile
                      key={submission.clip.id || `place ${index}`}
                      submission={submission}
                      height={submission.height || heightAt(index)}
                      onPress={submission.clip.id ? () => onOpen(submission.clip) : undefined}
                    />
                  ))}
                </View>
              ))}
            </View>
          </>
        );
      }}
    </Async>
  );
}

/** Returns 150, 170, 190, 210, 160, 180, 200, and then the same again. */
export const heightAt = (index: number): number => 150 + ((index * 20) % 70);

interface TileProps {
  submission: Submission;
  /**
   * The height of the cover only. The title and the creator's line come below it and add to the
   * tile.
   */
  height: number;
  onPress?: () => void;
}

function Tile({ submission, height, onPress }: TileProps) {
  const { clip, title, creator, initial, plays, likes } = submission;
  // A filled plays value wins over the clip's own view count. Without one, 12,345 views become
  // "12.3K". The same text goes on the cover and into the spoken label, so both say the same
  // number.
  const playsText = plays || countWithDecimal(clip.views);
  // If likes is undefined the heart stands alone, while a count of 0 is still formatted and shown.
  return (
    <MaybeButton
      label={`${title}, ${creator}, ${playsText} views`}
      onPress={onPress}
      pressedOpacity={0.75}
    >
      <View style={{ height }}>
        <Picture
          source={mediaSource(clip.cover_url)}
          style={styles.picture}
          fallback={
            <Text allowFontScaling={false} style={styles.emoji}>
              {clip.emoji || '🎥'}
            </Text>
          }
        />
        <Text style={[coverChip, styles.plays]}>{`▶ ${playsText}`}</Text>
      </View>
      <Text numberOfLines={2} style={styles.title}>
        {title}
      </Text>
      <View style={styles.line}>
        <LetterDisc name={creator} symbol={initial} color={colors.greenVal} size={20} />
        <Text numberOfLines={1} style={styles.creator}>
          {creator}
        </Text>
        <Text style={styles.small}>
          {likes === undefined ? '❤' : `❤ ${countWithDecimal(likes)}`}
        </Text>
      </View>
    </MaybeButton>
  );
}

/**
 * The picture can fill its parent because the tile sets a fixed height around it. In a browser,
 * flex items don't shrink below their content unless minWidth is 0, so without it a long creator
 * name could push a column wider than its half.
 */
const styles = StyleSheet.create({
  head: { flexDirection: 'row', justifyContent: 'space-between', marginBottom: 12 },
  count: { fontSize: 15, fontWeight: '800', color: colors.text1 },
  small: { fontSize: 13, color: colors.text2 },
  columns: { flexDirection: 'row', gap: 12 },
  column: { flex: 1, minWidth: 0, gap: 16 },
  picture: {
    width: '100%',
    height: '100%',
    borderRadius: radius.sm,
    backgroundColor: colors.bg3,
  },
  emoji: { fontSize: 40 },
  plays: { bottom: 8, left: 8 },
  title: { marginTop: 6, fontSize: 14, fontWeight: '700', color: colors.text1 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 6, marginTop: 4 },
  creator: { flex: 1, minWidth: 0, fontSize: 13, color: colors.text2 },
});

/*
 * Draws a stack of upload cards above the tabs. The jobs come from the `uploadJobs` store, and the
 * buttons pass a job's `clipId` to `uploadManager`. The cards keep no state of their own, so what
 * they show follows from the job they are given.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { LiveRegion } from '@/platform/LiveRegion';
import { isShown, type UploadJob, uploadJobs } from '@/services/videos/uploadJobs';
import { uploadManager } from '@/services/videos/uploads';
import { colors } from '@/theme/colors';
import { useStore } from '@/utils/store';

/**
 * The title is also read out as the name of the progress bar and as part of the dismiss button's
 * label. The `Record` type makes a new status fail the type check until it has an entry here.
 */
const TITLES: Record<UploadJob['status'], string> = {
  queued: 'Queued',
  reading: 'Preparing video...',
  uploading: 'Uploading clip...',
  done: '',
  failed: 'Upload failed',
};

/**
 * Replaces the job's own error text, but only if the job has failed and its `wait` is set.
 */
const CONNECTION_LOST = 'The connection was lost. The upload will continue automatically.';

/** The height of the tabs, with some space above them. */
const TAB_BAR = 70;

/** One card for each upload of this member that has not finished. */
export default function UploadCards({ owner }: { owner: number | undefined }) {
  // `UploadProgressBar` tests the same two conditions before it mounts this component. Keep them
  // alike, or it could mount an empty stack or leave out cards that belong here.
  const jobs = useStore(uploadJobs).filter((job) => job.owner === owner && isShown(job));
  // The inset comes on top of the height of the tabs: with an inset of 34, the stack ends 104
  // above the bottom of its parent.
  const { bottom } = useSafeAreaInsets();
  return (
    <View style={[styles.stack, { bottom: bottom + TAB_BAR }]}>
      {jobs.map((job) => (
        <UploadCard key={job.id} {...job} />
      ))}
    </View>
  );
}

function UploadCard(job: UploadJob) {
  // `progress` must be a percentage from 0 to 100, as it is used unchanged for both the bar's
  // width and `aria-valuenow`. Without a `sizeMB`, the whole line with the file name is left out.
  // `Boolean` is needed there because React would render a bare 0 as text.
  const { clipId, filename, status, progress, sizeMB, error, wait } = job;
  // Besides the colours and the icon, this makes the live region urgent and adds the button to try
  // again. The dismiss button is there in every status.
  const hasFailed = status === 'failed';
  const title = TITLES[status];
  return (
    <View style={[styles.card, { borderColor: hasFailed ? colors.redBorder : colors.greenBorder }]}>
      <View style={styles.row}>
        <Text aria-hidden style={styles.icon}>
          {hasFailed ? '❌' : '🎥'}
        </Text>
        <LiveRegion urgent={hasFailed} style={styles.words}>
          <Text style={styles.title}>{title}</Text>
          {Boolean(sizeMB) && (
            <Text numberOfLines={1} ellipsizeMode="middle" style={styles.file}>
              {filename} ({sizeMB} MB)
            </Text>
          )}
          {error && <Text style={styles.error}>{hasFailed && wait ? CONNECTION_LOST : error}</Text>}
        </LiveRegion>
        <View style={styles.buttons}>
          {hasFailed && (
            <Pressable
              role="button"
              aria-label={`Try again: ${filename}`}
              onPress={() => void uploadManager.retry(clipId)}
              style={styles.again}
            >
              <Text style={styles.retry}>Try again</Text>
            </Pressable>
          )}
          <Pressable
            role="button"
            aria-label={`Dismiss: ${title}`}
            onPress={() => uploadManager.dismiss(clipId)}
            style={styles.close}
          >
            <Text style={styles.cross}>✕</Text>
          </Pressable>
        </View>
      </View>
      <View
        role="progressbar"
        aria-label={title}
        aria-valuemin={0}
        aria-valuemax={100}
        aria-valuenow={progress}
        style={styles.track}
      >
        <View
          style={{
            width: `${progress}%`,
            height: 3,
            backgroundColor: hasFailed ? colors.red : colors.green,
          }}
        />
      </View>
    </View>
  );
}

/**
 * `box-none` lets touches between the cards reach the screen below, while the cards still take
 * theirs. The side offsets of 12 and the `maxWidth` of 616 mean that the stack stops growing at a
 * width of 640. The negative margin of `buttons` cancels the right padding of `words`, so change
 * the two together.
 */
const styles = StyleSheet.create({
  stack: {
    position: 'absolute',
    right: 12,
    left: 12,
    maxWidth: 616,
    marginHorizontal: 'auto',
    gap: 8,
    pointerEvents: 'box-none',
  },
  card: {
    overflow: 'hidden',
    borderWidth: 1,
    borderRadius: 14,
    backgroundColor: colors.bg1,
    boxShadow: '0 4px 14px rgba(11,31,22,0.18)',
  },
  // In large text, the buttons go below the words.
  row: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'flex-end',
    paddingLeft: 14,
  },
  icon: { fontSize: 20 },
  words: { flexGrow: 1, flexBasis: 142, gap: 2, paddingVertical: 10, paddingHorizontal: 12 },
  // Beside the words, the buttons need no extra space.
  buttons: { flexDirection: 'row', marginLeft: -12 },
  title: { fontSize: 14, fontWeight: '700', color: colors.text1 },
  file: { fontSize: 12, color: colors.text2 },
  error: { fontSize: 12, color: colors.red },
  again: { minHeight: 48, justifyContent: 'center', paddingLeft: 8 },
  retry: { fontSize: 14, fontWeight: '700', color: colors.greenVal },
  close: { width: 48, minHeight: 48, alignItems: 'center', justifyContent: 'center' },
  cross: { fontSize: 16, color: colors.text2 },
  track: { height: 3, backgroundColor: colors.track },
});

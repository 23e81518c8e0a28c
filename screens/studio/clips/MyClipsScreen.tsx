/*
 * Lists the member's clips under a filter, with unsaved recordings above them. Clips come from a
 * cached load and are copied locally, so that a card's edit or deletion shows at once without
 * loading again. The filter and the links being typed are held here, in a form draft, and handed
 * down to the cards. Kept videos, running saves and upload jobs come from shared stores, and a
 * finished upload makes the list refresh.
 */
import { useEffect } from 'react';
import { Text } from 'react-native';
import { type Clip, readMyClips } from '@/member-frame/data/clips';
import { Button } from '@/member-frame/kit';
import { useFormDraft } from '@/member-frame/kit/forms/useFormDraft';
import { List } from '@/member-frame/kit/List';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { useCached } from '@/member-frame/kit/useCached';
import { useEffectWhen } from '@/member-frame/kit/useEffectWhen';
import { useLocalCopy } from '@/member-frame/kit/useLocalCopy';
import { editorParamsOf, savingName, topicNameOf } from '@/screens/studio/editClip';
import { UnsavedRecording } from '@/screens/studio/UnsavedRecording';
import { inFlight } from '@/services/inFlight';
import { unfinishedWork } from '@/services/unfinishedWork';
import { isGrowing } from '@/services/videos/growingVideo';
import { discardVideo, isUnsaved, useKeptVideos } from '@/services/videos/keptVideos';
import { uploadJobs } from '@/services/videos/uploadJobs';
import { colors } from '@/theme/colors';
import { pluralize } from '@/utils/pluralize';
import type { ScreenProps } from '@/utils/routes';
import { useStore } from '@/utils/store';
import { ClipCard } from './ClipCard';

/**
 * The last two are compared with a clip's state as they stand, so they must match its values.
 */
type Filter = 'all' | 'draft' | 'published';

const EMPTY_TITLES: Record<Filter, string> = {
  all: 'No clips yet',
  draft: 'No drafts',
  published: 'No posted clips',
};

interface PageState {
  filter: Filter;
  /** The links that the member is typing, by clip id. */
  links: Readonly<Record<number, string>>;
}

/** The member's own clips, and recordings that aren't saved yet. */
export default function MyClipsScreen({
  onNavigate,
  onBack,
}: Pick<ScreenProps, 'onNavigate' | 'onBack'>) {
  const load = useCached('my-clips', () => readMyClips(), []);
  // Until the first load there are no clips, and the empty list keeps the counts and filters below
  // working.
  const [clips = [], changeClips] = useLocalCopy(load.data);
  const [{ filter, links }, change] = useFormDraft<PageState>('chosen', () => ({
    filter: 'all',
    links: {},
  }));
  const namesInFlight = useStore(inFlight.names);
  // A recording is offered here only if it isn't saved, isn't still growing and has no save under
  // way. Without the last test, a recording would stay open to editing or discarding while its
  // clip is being saved.
  const recordings = useKeptVideos().filter(
    (video) => isUnsaved(video) && !isGrowing(video) && !namesInFlight.has(savingName(video.id)),
  );

  // Another tab may have added recordings, or saved them as clips.
  useEffect(() => void unfinishedWork.read(), []);

  // Takes the first finished job, or undefined while none is finished. The refresh hangs on this
  // id, as the server's list can differ once a video has arrived.
  const uploadedId = useStore(uploadJobs, (jobs) => jobs.find((job) => job.status === 'done')?.id);
  useEffectWhen(uploadedId, load.refresh);

  // Merges only the given fields into the clip with this id, and leaves the others as they are. If
  // nothing is loaded, the copy stays undefined.
  const updateClip = (id: number, changes: Partial<Clip>) =>
    changeClips((previous) =>
      previous?.map((clip) => (clip.id === id ? { ...clip, ...changes } : clip)),
    );
  const removeClip = (id: number) =>
    changeClips((previous) => previous?.filter((clip) => clip.id !== id));
  // Counts are taken from all the clips, not from the filtered rows, so they don't change with the
  // filter. With two drafts and one posted clip, the labels read All (3), Drafts (2) and Posted
  // (1).
  const clipsIn = (state: Filter) => clips.filter((clip) => clip.state === state);
  const options = [
    { key: 'all' as const, label: `All (${clips.length})` },
    { key: 'draft' as const, label: `Drafts (${clipsIn('draft').length})` },
    { key: 'published' as const, label: `Posted (${clipsIn('published').length})` },
  ];

  // The clip count and the filters wait for load.data, so no "0 clips" appears while loading. A
  // typed link is stored under its clip's id, on top of the previous links, so that typing for one
  // clip keeps what was typed for the others.
  return (
    <MintPage
      title="My Clips"
      onBack={onBack}
      scroll={false}
      right={
        load.data && <Text style={{ color: colors.text2 }}>{pluralize(clips.length, 'clip')}</Text>
      }
    >
      <List
        load={load}
        rows={filter === 'all' ? clips : clipsIn(filter)}
        keyOf={({ id }) => id}
        header={recordings.map((video) => (
          <UnsavedRecording
            key={video.id}
            seconds={video.seconds}
            topicName={topicNameOf(video.topic)}
            prepareEditor={() => editorParamsOf(video)}
            onEdit={(params) => onNavigate('studio-edit-clip', params)}
            onDiscard={() => discardVideo(video)}
          />
        ))}
        filters={
          load.data && {
            value: filter,
            onChange: (newFilter) => change({ filter: newFilter }),
            options,
          }
        }
        empty={{
          emoji: '🎥',
          title: EMPTY_TITLES[filter],
          hint: 'Record your first clip in the Creator Studio!',
          action: <Button title="🔴 Record a Clip" onPress={() => onNavigate('studio-record')} />,
        }}
      >
        {(clip) => (
          <ClipCard
            clip={clip}
            link={links[clip.id] ?? ''}
            onLink={(link) =>
              change((previous) => ({ ...previous, links: { ...previous.links, [clip.id]: link } }))
            }
            onChange={(changes) => updateClip(clip.id, changes)}
            onDeleted={() => removeClip(clip.id)}
            onNavigate={onNavigate}
          />
        )}
      </List>
    </MintPage>
  );
}

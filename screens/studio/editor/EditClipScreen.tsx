/*
 * Edits either a new clip from a recording or one that is already saved. `EditClipScreen` settles
 * which clip to work on, and `Editor` then holds the one `Edit` that `Stage` shows, `Panel`
 * changes and `useSaving` saves or downloads. Apart from the form draft, the edit is stored with
 * the recording on the phone, both after a pause and on leaving. A falsy clip id means a new clip,
 * and `params.recording` names the recording it comes from.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { type Clip, readMyClips, toClip } from '@/member-frame/data/clips';
import { Async, Button } from '@/member-frame/kit';
import { useFormDraft } from '@/member-frame/kit/forms/useFormDraft';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { pressedState } from '@/member-frame/kit/pressed';
import { useAsync } from '@/member-frame/kit/useAsync';
import { useEffectWhen } from '@/member-frame/kit/useEffectWhen';
import { Icon, type IconName } from '@/platform/Icon';
import { useClipVideo } from '@/screens/studio/clipVideo';
import { useOwnCode } from '@/screens/studio/ownCode';
import { changeVideo, keptVideos } from '@/services/videos/keptVideos';
import { colors } from '@/theme/colors';
import { number, record, text } from '@/utils/json';
import type { ScreenProps } from '@/utils/routes';
import { type Edit, firstEdit } from './edit';
import { Panel, type Tool } from './Panel';
import { Stage } from './Stage';
import { useSaving } from './useSaving';

/** For a recording whose length isn't known. */
const UNKNOWN_SECONDS = 21;

/** Changes are stored with the recording after a pause of this length. */
const SAVE_DELAY_MS = 500;

/**
 * The order here is the order in the toolbar. Each name is the button's text and also picks the
 * panel to open.
 */
const TOOLS: { name: Tool; icon: IconName }[] = [
  { name: 'Trim', icon: 'cut-outline' },
  { name: 'Text', icon: 'text' },
  { name: 'Music', icon: 'musical-notes-outline' },
  { name: 'Effects', icon: 'sparkles' },
  { name: 'Caption', icon: 'chatbox-ellipses-outline' },
  { name: 'Cover', icon: 'image-outline' },
];

/** These tools change the video itself, and the phone no longer has the video of a saved clip. */
const RECORDING_TOOLS: readonly Tool[] = ['Trim', 'Effects'];

interface EditClipScreenProps extends Pick<ScreenProps, 'params' | 'onBack'> {
  onSaved: () => void;
}

/** Returns the complete clip. Some lists leave out fields, and saving would then delete them. */
async function readCompleteClip(data: unknown): Promise<Clip> {
  // A clip without an id is returned as it is, without a request. A saved one is replaced by its
  // match in the member's own clips, or kept as passed if there is no match.
  const clip = toClip(data);
  return (clip.id && (await readMyClips()).find(({ id }) => id === clip.id)) || clip;
}

/** Makes a clip from a recording, or changes the details of a saved one. */
export default function EditClipScreen(props: EditClipScreenProps) {
  const { clip: data } = props.params;
  const clip = toClip(data);
  // Hooks can't be called conditionally, so this runs for a new clip too.
  const load = useAsync(() => readCompleteClip(data), [data], { neverAgain: true });
  if (!clip.id) return <Editor {...props} clip={clip} />;
  // `Editor` builds its first edit from `clip`, so it isn't rendered before the complete clip is
  // there.
  if (load.data) return <Editor {...props} clip={load.data} />;
  return (
    <MintPage title="Update clip" onBack={props.onBack}>
      <Async load={load}>{() => null}</Async>
    </MintPage>
  );
}

function Editor({ clip, params, onBack, onSaved }: EditClipScreenProps & { clip: Clip }) {
  // Only `undefined` falls back to the clip. A topic has its title in `name` and a clip in
  // `topic_name`, so the label tries both.
  const topic = params.topic === undefined ? clip : record(params.topic);
  const label = text(topic.name) || text(topic.topic_name) || clip.caption || 'Untitled';
  // Rounds before the fallback: 12.6 seconds become 13, while 0.4 round to 0 and so count as
  // unknown, which gives 21.
  const length = Math.round(clip.duration || number(params.duration)) || UNKNOWN_SECONDS;
  const savedVideoUri = useClipVideo(clip);
  const videoUri = text(params.videoUri) || savedVideoUri;
  const { code, codeReply } = useOwnCode();
  // Searches again on each call, so that `keepEdit` sees the recording as it is now, including its
  // `clipId`.
  const findRecording = () => keptVideos().find(({ id }) => id === params.recording);
  // The edit stored with the recording is spread last, so its values win, and fields it lacks keep
  // those of the first edit. Without a recording, the spread adds nothing.
  const [edit, changeEdit, forget] = useFormDraft<Edit>('edit', () => ({
    ...firstEdit(clip, length),
    ...findRecording()?.edit,
  }));
  const keepEdit = () => {
    const video = findRecording();
    // A recording that already belongs to a clip isn't changed, and without a recording there is
    // nowhere to store the edit.
    if (video && !video.clipId) void changeVideo(video, { edit });
  };
  // The cleanup below is created once, on mount. Calling `keepEdit` there directly would store the
  // edit of the first render, while the effect event sees the latest one.
  const keepOnLeave = useEffectEvent(keepEdit);
  // Catches a change made less than `SAVE_DELAY_MS` before the member leaves.
  useEffect(() => () => keepOnLeave(), []);
  // Android can close the app at any time.
  useEffectWhen(edit, keepEdit, SAVE_DELAY_MS);
  const [openTool, setOpenTool] = useState<Tool>();
  const { busy, isProcessing, save, download } = useSaving({
    clip,
    topic: params.topic,
    label,
    length,
    videoUri,
    recordingId: number(params.recording),
    code: codeReply,
    // The draft is dropped before the parent hears of the save. The draft's name is the same for
    // every clip, so this edit mustn't linger under it.
    onSaved: () => {
      forget();
      onSaved();
    },
  });
  const busyTitle = isProcessing ? 'Processing...' : 'Saving...';

  return (
    <MintPage
      title={clip.id ? 'Update clip' : 'Edit clip'}
      onBack={onBack}
      footer={
        <View style={styles.actions}>
          <Button
            title="Download"
            variant="secondary"
            disabled={busy}
            onPress={() => download(edit)}
            style={styles.action}
          />
          <Button
            title={busy ? busyTitle : 'Save'}
            busy={busy}
            onPress={() => void save(edit)}
            style={styles.action}
          />
        </View>
      }
    >
      <Stage
        videoUri={videoUri}
        label={label}
        length={length}
        code={code}
        edit={edit}
        isSmall={Boolean(openTool)}
      />
      <View role="toolbar" style={styles.tools}>
        {TOOLS.map(({ name, icon }) => {
          // Pressing the open tool closes it again, which also gives `Stage` its full height back.
          const isOpen = openTool === name;
          // Only a saved clip has an id above 0, so a new clip can use all the tools.
          const isDisabled = clip.id > 0 && RECORDING_TOOLS.includes(name);
          const ink = isOpen ? colors.greenVal : colors.text2;
          return (
            <Pressable
              key={name}
              role="button"
              {...pressedState(isOpen)}
              aria-disabled={isDisabled}
              disabled={isDisabled}
              onPress={() => setOpenTool(isOpen ? undefined : name)}
              style={[styles.tool, isDisabled && styles.off]}
            >
              <Icon name={icon} size={21} color={ink} />
              <Text
                numberOfLines={1}
                maxFontSizeMultiplier={1.1}
                style={{ fontSize: 12, color: ink }}
              >
                {name}
              </Text>
            </Pressable>
          );
        })}
      </View>
      {openTool && <Panel tool={openTool} edit={edit} length={length} onChange={changeEdit} />}
    </MintPage>
  );
}

/**
 * `minWidth: 0` lets the tools share a narrow screen equally, whatever the length of their names.
 */
const styles = StyleSheet.create({
  tools: { flexDirection: 'row', marginVertical: 10 },
  tool: { flex: 1, minWidth: 0, minHeight: 52, alignItems: 'center', justifyContent: 'center' },
  off: { opacity: 0.35 },
  actions: { flexDirection: 'row', gap: 10 },
  action: { flex: 1 },
});

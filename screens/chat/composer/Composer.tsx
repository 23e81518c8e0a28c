/*
 * Gathers all that a member can send to a chat: text, stickers, picked files, voice notes and
 * shared items. Text goes through `conversation.send`, stickers through `useSendSticker`, and both
 * picked files and voice notes through `addFiles`. The phase from `useRecording` decides what the
 * field shows: the input, the recording's controls, or both while the microphone is held. "Send
 * message" and the microphone share one place, so each text that is sent has to be reported to the
 * recording, which then ignores a quick second tap there.
 */
import { useState } from 'react';
import { ActivityIndicator, Pressable, StyleSheet, useWindowDimensions, View } from 'react-native';
import type { Sticker } from '@/member-frame/data/stickers';
import { usePageWidth } from '@/member-frame/kit/Column';
import { showFailure } from '@/member-frame/kit/showFailure';
import { GrowingInput } from '@/platform/GrowingInput';
import { Icon, type IconName } from '@/platform/Icon';
import { keepsKeyboard } from '@/platform/keepsKeyboard';
import { textStyles } from '@/screens/chat/look';
import { AttachSheet } from '@/screens/chat/sheets/AttachSheet';
import { StickerTray } from '@/screens/chat/stickers/StickerTray';
import type { Peer } from '@/screens/chat/thread/usePeer';
import type { OpenConversation, Upload } from '@/services/chat/conversation';
import { useMessageDraft } from '@/services/chat/draft';
import { addFiles } from '@/services/chat/sendFiles';
import { isSendingFiles } from '@/services/chat/unsent';
import { inFlight } from '@/services/inFlight';
import { c } from '@/theme/tokens';
import { MAX_LENGTHS } from '@/utils/maxLengths';
import type { Navigate } from '@/utils/routes';
import { useStore } from '@/utils/store';
import { chooseFiles, choosePhotos } from './picking';
import { Recording } from './Recording';
import { ReplyBar } from './ReplyBar';
import { type OpenSheet, ShareSheets } from './ShareSheets';
import { useRecording } from './useRecording';
import { useSendSticker } from './useSendSticker';

/** The width that the buttons need, and the average width of a letter. */
const BUTTONS_WIDTH = 222;
/**
 * Multiplied by the font scale to estimate how many letters fit. On a page 390 wide at scale 1,
 * that is (390 - 222) / 7.6, or about 22 letters; at scale 1.5 it is under 15.
 */
const LETTER_WIDTH = 7.6;

/** The finger may slide away from the microphone while the member speaks. In points. */
const ANYWHERE = 10_000;

interface ComposerProps {
  /**
   * Its `id` may be empty. Stickers and sharing then do nothing or aren't offered.
   */
  conversation: OpenConversation;
  /**
   * Its `id` may be undefined, which also hides the share button.
   */
  peer: Peer;
  onNavigate: Navigate;
}

/**
 * The field in which the member writes. Its text is stored only here, so that typing doesn't render
 * the whole chat.
 */
export function Composer({ conversation, peer, onNavigate }: ComposerProps) {
  const width = usePageWidth();
  const { fontScale } = useWindowDimensions();
  // `draft` is the text of this render. `readText` is for code that continues after an `await`,
  // when `draft` may be out of date.
  const { draft, setDraft, readText } = useMessageDraft(conversation);
  const replyTo = useStore(conversation, (state) => state.replyTo);
  const [isTrayOpen, setTrayOpen] = useState(false);
  // One value for all the sheets, so two can't be open at once. `ShareSheets` moves it from
  // 'share' to 'gift' by itself.
  const [openSheet, setOpenSheet] = useState<OpenSheet>();
  const isUploading = useStore(inFlight.names, (names) => isSendingFiles(conversation.id, names));
  // The hook remembers a sticker whose reply was lost, so it has to live here and not in the tray,
  // which closes before the sticker is sent.
  const pushSticker = useSendSticker(conversation);
  // A voice note is a batch of one file. `send` is false if the touch was cancelled or the screen
  // closed, and is passed on so that the note isn't sent without the member's wish.
  const recording = useRecording((note, send) => void addFiles(conversation, [note], send));
  const isRecording = recording.phase !== 'idle';
  // True for 'free' and 'paused'. The input and the microphone are then removed. In 'held' both
  // must stay mounted, because the finger is still on the microphone.
  const isHandsFree = isRecording && recording.phase !== 'held';
  // Disabling the microphone during a recording would end the press, and send an unfinished note.
  const isMicrophoneOff = isUploading && !isRecording;
  // A draft of only spaces counts as empty, so the microphone stays. The field itself keeps the
  // spaces.
  const text = draft.trim();
  // False during a recording whatever the draft holds, because the microphone is mounted only
  // while this is false, and removing it would end the press.
  const canSend = text !== '' && !isRecording;
  // Sharing needs one known recipient and an existing conversation, as both ids are passed to the
  // share pages.
  const canShare = !peer.isGroup && peer.id !== undefined && conversation.id !== '';

  // Typed text and emoji from the tray both come through here, so both are reported as typing.
  const changeDraft = (newDraft: string) => {
    setDraft(newDraft);
    conversation.reportTyping();
  };
  const send = () => {
    // The keyboard can submit an empty field, although the button is hidden then.
    if (!text) return;
    setTrayOpen(false);
    setDraft('');
    // The empty draft brings the microphone back under the finger. Without this call, the second
    // half of a double tap would start a recording.
    recording.reportSend();
    // `text` was fixed when this render began, so clearing the draft above doesn't change what is
    // sent.
    void conversation.send(text);
  };
  // Runs one picker and sends its files as one batch. The draft becomes the caption if it is still
  // the text that was there when the picker opened.
  const attach = async (pick: () => Promise<Upload[]>) => {
    // Fails if the phone has no room for the app's copy.
    const files = await pick().catch((error) => {
      showFailure('Could not attach', error);
      // A failure continues as an empty pick, so the check below ends both this and a cancelled
      // pick, and the draft stays.
      return [];
    });
    if (files.length === 0) return;
    // Slow phones need seconds to prepare photos. A text that the member has changed meanwhile may
    // be unfinished, so it stays in its field.
    const caption = readText() === text ? text : '';
    // Only the first file carries the caption, so it isn't repeated. With the draft "Hello" and
    // three photos, the captions are "Hello", none and none.
    const uploads = files.map((file, index) => (index === 0 ? { ...file, caption } : file));
    await addFiles(conversation, uploads, true, () => {
      // Checked again, because the member may have typed something new since the caption was
      // taken. That text must not be lost.
      if (readText() === caption) setDraft('');
    });
  };
  const sendSticker = async (sticker: Sticker) => {
    // Without a conversation there is nowhere to send it. The tray stays open.
    if (!conversation.id) return;
    setTrayOpen(false);
    await pushSticker(sticker);
  };

  // While the microphone is held, `Recording` and the invisible input are both mounted.
  // Hands-free, `Recording` has the field to itself and offers its own send button.
  return (
    <View style={styles.composer}>
      <StickerTray
        visible={isTrayOpen && !isRecording}
        onEmoji={(emoji) => changeDraft(draft + emoji)}
        onSticker={(sticker) => void sendSticker(sticker)}
        onCreate={() => {
          setTrayOpen(false);
          // The page gets the conversation and the peer as parameters, so that it knows for which
          // chat the sticker is made.
          onNavigate('community-sticker-create', {
            conversationId: conversation.id,
            peerName: peer.title,
            peerAvatar: peer.avatar,
            peerUserId: peer.id,
          });
        }}
      />
      {replyTo && (
        <ReplyBar preview={replyTo.preview} onCancel={() => conversation.setReplyTo(undefined)} />
      )}
      <View style={styles.row}>
        <RoundButton
          label="Attach a photo or file"
          icon="add"
          busy={isUploading}
          onPress={() => setOpenSheet('attach')}
        />
        <View style={styles.field}>
          {isRecording && <Recording recording={recording} />}
          {!isHandsFree && (
            <>
              <GrowingInput
                aria-label="Message input"
                placeholder={placeholderFor(
                  peer.title,
                  (width - BUTTONS_WIDTH) / (LETTER_WIDTH * fontScale),
                )}
                placeholderTextColor={c.muted}
                value={draft}
                onChangeText={changeDraft}
                onSubmitEditing={send}
                multiline
                maxLength={MAX_LENGTHS.message}
                // Without the field, the keyboard would close at once, and move a message under the
                // finger. Phone browsers then select its text, which ends the recording.
                style={[styles.input, isRecording && styles.invisible]}
              />
              {!isRecording && (
                <>
                  <InnerButton
                    label="Emoji"
                    icon={isTrayOpen ? 'happy' : 'happy-outline'}
                    color={isTrayOpen ? c.green : c.muted}
                    onPress={() => setTrayOpen(!isTrayOpen)}
                  />
                  {canShare && (
                    <InnerButton
                      label={`Share something with ${peer.title}`}
                      icon="gift-outline"
                      color={c.muted}
                      onPress={() => setOpenSheet('share')}
                    />
                  )}
                </>
              )}
              {/* Stays mounted, because a quick tap on a new button would be ignored. */}
              <View {...keepsKeyboard} style={!canSend && styles.hidden}>
                <InnerButton label="Send message" icon="send" color={c.green} onPress={send} />
              </View>
              {!canSend && (
                <Pressable
                  role="button"
                  aria-label="Hold to record a voice note, or tap to record hands-free"
                  disabled={isMicrophoneOff}
                  onPressIn={recording.pressIn}
                  onPressOut={recording.pressOut}
                  onTouchCancel={recording.pressCut}
                  onPress={recording.tap}
                  // Without it, a long press opens a phone browser's menu, which ends the recording.
                  onLongPress={recording.longPress}
                  pressRetentionOffset={ANYWHERE}
                  style={[styles.inner, isMicrophoneOff && styles.off]}
                >
                  <Icon name="mic" size={23} color={isRecording ? c.red : c.green} />
                </Pressable>
              )}
            </>
          )}
        </View>
      </View>
      <AttachSheet
        visible={openSheet === 'attach'}
        onClose={() => setOpenSheet(undefined)}
        onPhoto={() => void attach(choosePhotos)}
        onFile={() => void attach(chooseFiles)}
      />
      {canShare && (
        <ShareSheets
          openSheet={openSheet}
          setOpenSheet={setOpenSheet}
          peer={peer}
          conversationId={conversation.id}
          onNavigate={onNavigate}
        />
      )}
    </View>
  );
}

/**
 * Returns the longest placeholder that fits on one line of `maxLetters` letters. A longer one would
 * make the empty field grow.
 */
function placeholderFor(title: string, maxLetters: number): string {
  // The part before the first space, or the whole title if it has none.
  const [firstName] = title.split(' ');
  // The longer text comes first, as `find` takes the first that fits. For "Book Club" the two have
  // 20 and 15 letters: 22 letters of room give the full title, and 17 give "Message Book...".
  const placeholder = [`Message ${title}...`, `Message ${firstName}...`].find(
    ({ length }) => length <= maxLetters,
  );
  // Used without measuring, even where it is too long as well.
  return placeholder ?? 'Message...';
}

/**
 * `label` is read by screen readers. The buttons show just an icon, so it is their only name.
 */
interface ButtonProps {
  label: string;
  icon: IconName;
  onPress: () => void;
}

/**
 * While `busy`, a spinner takes the icon's place and presses are ignored, so a second batch can't
 * be started from here during an upload. The button keeps its size.
 */
function RoundButton({ label, icon, busy, onPress }: ButtonProps & { busy: boolean }) {
  return (
    <Pressable
      role="button"
      aria-label={label}
      aria-busy={busy}
      disabled={busy}
      onPress={onPress}
      style={styles.round}
    >
      {busy ? (
        <ActivityIndicator size="small" color={c.green} />
      ) : (
        <Icon name={icon} size={26} color={c.green} />
      )}
    </Pressable>
  );
}

/**
 * Smaller than `RoundButton`, without a background of its own, since it sits inside the field. The
 * microphone uses the same `inner` style, so it lines up with "Send message" when they change
 * places.
 */
function InnerButton({ label, icon, color, onPress }: ButtonProps & { color: string }) {
  return (
    <Pressable role="button" aria-label={label} onPress={onPress} style={styles.inner}>
      <Icon name={icon} size={23} color={color} />
    </Pressable>
  );
}

/**
 * `round`, `field` and `inner` share the height 46, so that one line of text lines up with its
 * buttons; `flex-end` keeps them at the bottom when the input grows, up to 80. `invisible` takes
 * the input out of the layout but leaves it mounted and focused, which `display: 'none'` in
 * `hidden` might not.
 */
const styles = StyleSheet.create({
  composer: {
    flexShrink: 1,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: c.border,
    backgroundColor: c.white,
  },
  row: { flexDirection: 'row', alignItems: 'flex-end', gap: 8, padding: 8 },
  round: {
    width: 46,
    height: 46,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 23,
    backgroundColor: c.greenSoft,
  },
  field: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'flex-end',
    minHeight: 46,
    paddingHorizontal: 6,
    borderRadius: 23,
    backgroundColor: c.chip,
  },
  input: {
    ...textStyles.composerText,
    flex: 1,
    maxHeight: 80,
    paddingHorizontal: 10,
    paddingVertical: 13,
    color: c.text,
  },
  invisible: { position: 'absolute', opacity: 0 },
  hidden: { display: 'none' },
  inner: { width: 40, height: 46, alignItems: 'center', justifyContent: 'center' },
  off: { opacity: 0.4 },
});

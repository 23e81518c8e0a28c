/*
 * Draws the controls of the open tool. `Panel` looks up the title and the body in `PANELS`, and
 * passes the edit on to that body. The bodies keep no state: they draw what `edit` says, send only
 * the changed fields to `onChange`, and show the result once the parent has merged it and renders
 * again.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Button, Card, Chip, Heading, Toggle } from '@/member-frame/kit';
import { Field } from '@/member-frame/kit/forms/Field';
import { colors, mintType } from '@/theme/colors';
import { clock, type Edit, FRAMES, frameTime, NO_EFFECT } from './edit';

/**
 * Each name needs an entry in `PANELS`, where `Panel` looks it up.
 */
export type Tool = 'Trim' | 'Text' | 'Music' | 'Effects' | 'Caption' | 'Cover';

/**
 * `NO_EFFECT` is a choice like the others, and the only way to remove an effect.
 */
const EFFECTS = [NO_EFFECT, 'Warm', 'Cool', 'Vintage', 'B&W', 'Vivid', 'Moody', 'Cinematic'];

/**
 * The edit stores a track by its name, so names must be unique. `length` is only text for the
 * label.
 */
const TRACKS = [
  { name: 'Trending Beat #1', artist: 'Brivano Audio', length: '0:30' },
  { name: 'Chill Lo-fi', artist: 'Brivano Audio', length: '0:45' },
  { name: 'Upbeat Pop', artist: 'Brivano Audio', length: '0:35' },
  { name: 'Afro Vibes', artist: 'Brivano Audio', length: '0:40' },
];

interface ToolProps {
  edit: Edit;
  /**
   * The clip's length in seconds, and the upper limit for `end`.
   */
  length: number;
  onChange: (changes: Partial<Edit>) => void;
}

export function Panel({ tool, ...props }: ToolProps & { tool: Tool }) {
  // `Body` has a capital letter because JSX would take a lower-case name for a built-in element.
  const { title, Body } = PANELS[tool];
  return (
    <Card>
      <Heading style={styles.title}>{title}</Heading>
      <Body {...props} />
    </Card>
  );
}

/**
 * Keeps `start` at 0 or more, `end` at `length` or less, and at least one second between them.
 * With start 3 and end 4, 'Start +1s' gives min(3, 4) = 3 and 'End -1s' gives max(4, 3) = 4, so
 * neither moves. At the end of a clip of 21 seconds, 'End +1s' gives min(21, 22) = 21.
 */
function Trim({ edit: { start, end }, length, onChange }: ToolProps) {
  const steps = [
    { title: 'Start -1s', change: { start: Math.max(0, start - 1) } },
    { title: 'Start +1s', change: { start: Math.min(end - 1, start + 1) } },
    { title: 'End -1s', change: { end: Math.max(start + 1, end - 1) } },
    { title: 'End +1s', change: { end: Math.min(length, end + 1) } },
  ];
  // The three flex values add up to `length`, so the bar is to scale: start 3 and end 10 of 21
  // seconds give parts of 3, 7 and 11.
  return (
    <>
      <View style={styles.range}>
        <Text style={styles.time}>{clock(start)}</Text>
        <View style={styles.track}>
          <View style={{ flex: start }} />
          <View style={[styles.kept, { flex: end - start }]} />
          <View style={{ flex: length - end }} />
        </View>
        <Text style={styles.time}>{clock(end)}</Text>
      </View>
      <View style={styles.steps}>
        {steps.map(({ title, change }) => (
          <Button
            key={title}
            title={title}
            variant="secondary"
            onPress={() => onChange(change)}
            style={styles.step}
          />
        ))}
      </View>
    </>
  );
}

/**
 * An empty text also takes the overlay off the stage.
 */
function TextOverlay({ edit, onChange }: ToolProps) {
  return (
    <Field
      label="Text"
      placeholder="Type your text..."
      value={edit.text}
      onChangeText={(text) => onChange({ text })}
    />
  );
}

const Choices = ({ children }: { children: ReactNode }) => (
  <View style={styles.choices}>{children}</View>
);

/**
 * Pressing the selected track stores an empty name, so no separate chip for silence is needed.
 */
function Music({ edit, onChange }: ToolProps) {
  return (
    <Choices>
      {TRACKS.map(({ name, artist, length }) => (
        <Chip
          key={name}
          label={`${name}\n${artist} · ${length}`}
          selected={edit.music === name}
          onPress={() => onChange({ music: edit.music === name ? '' : name })}
        />
      ))}
    </Choices>
  );
}

/**
 * Unlike in `Music`, pressing the selected chip doesn't clear it, so one effect is always set.
 */
function Effects({ edit, onChange }: ToolProps) {
  return (
    <Choices>
      {EFFECTS.map((effect) => (
        <Chip
          key={effect}
          label={effect}
          selected={edit.effect === effect}
          onPress={() => onChange({ effect })}
        />
      ))}
    </Choices>
  );
}

/**
 * Changes nothing but the flag. Both the word and the switch are drawn from it, so they agree.
 */
function Caption({ edit: { captionOn }, onChange }: ToolProps) {
  return (
    <View style={styles.range}>
      <Text style={styles.text}>Auto-generate captions from your audio</Text>
      <Text style={styles.time}>{captionOn ? 'ON' : 'OFF'}</Text>
      <Toggle
        accessibilityLabel="Auto-caption"
        value={captionOn}
        onChange={(isOn) => onChange({ captionOn: isOn })}
      />
    </View>
  );
}

/**
 * Stores the frame rather than its time, which depends on `length`. In a very short clip, several
 * chips can show the same rounded time, so the key and the selection go by frame too.
 */
function Cover({ edit, length, onChange }: ToolProps) {
  return (
    <Choices>
      {FRAMES.map((frame) => (
        <Chip
          key={frame}
          label={clock(Math.round(frameTime(frame, length)))}
          selected={edit.coverFrame === frame}
          onPress={() => onChange({ coverFrame: frame })}
        />
      ))}
    </Choices>
  );
}

/**
 * Can stand below `Panel`, which reads it only while rendering, when the whole module has run.
 */
const PANELS = {
  Trim: { title: 'Trim clip', Body: Trim },
  Text: { title: 'Add text overlay', Body: TextOverlay },
  Music: { title: 'Add music', Body: Music },
  Effects: { title: 'Effects', Body: Effects },
  Caption: { title: 'Auto-caption', Body: Caption },
  Cover: { title: 'Select cover frame', Body: Cover },
};

/**
 * `overflow: 'hidden'` cuts the green part to the rounded ends of the track.
 */
const styles = StyleSheet.create({
  title: { marginBottom: 10, fontSize: 16, fontWeight: '800', color: colors.text1 },
  range: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  time: { fontSize: 14, fontWeight: '700', color: colors.text1 },
  text: { ...mintType.body, flex: 1 },
  track: {
    flex: 1,
    flexDirection: 'row',
    height: 8,
    overflow: 'hidden',
    borderRadius: 4,
    backgroundColor: colors.track,
  },
  kept: { backgroundColor: colors.green },
  steps: { flexDirection: 'row', flexWrap: 'wrap', gap: 8, marginTop: 12 },
  step: { flexGrow: 1, flexBasis: 120 },
  choices: { flexDirection: 'row', flexWrap: 'wrap' },
});

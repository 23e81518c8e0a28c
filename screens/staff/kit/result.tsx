/*
 * Provides three independent building blocks for a result page: a headline with its state, a
 * record number to copy, and a list of steps. They hold no state, so a page shows progress by
 * passing new props. Each takes care that what is shown by icon or colour is either spoken in
 * words or hidden from screen readers as decoration.
 */
import type { ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { Card } from '@/member-frame/kit/Card';
import { copyText } from '@/member-frame/kit/copy';
import { Disc } from '@/member-frame/kit/Disc';
import { Heading } from '@/member-frame/kit/Heading';
import { Icon, type IconName } from '@/platform/Icon';
import { c, space, type } from '@/theme/tokens';

/** Components for the pages that show the result of a task. */

interface HeroProps {
  icon: IconName;
  title: string;
  /** A pill with the new state. */
  status: ReactNode;
}

/**
 * The icon is hidden from screen readers because the title and status carry the meaning. The title
 * stops growing at 1.3 times its size, so 26 becomes at most 33.8 even with larger system text.
 */
export function Hero({ icon, title, status }: HeroProps) {
  return (
    <View style={styles.hero}>
      <Disc aria-hidden size={76}>
        <Icon name={icon} size={38} color={c.green} />
      </Disc>
      <Heading level={1} maxFontSizeMultiplier={1.3} style={styles.heading}>
        {title}
      </Heading>
      <View>{status}</View>
    </View>
  );
}

/** The number of a record, which can be copied. */
export function CopyId({ label, value }: { label: string; value: string }) {
  // The "#" is only for display: a value of 1042 shows as "#1042" but is copied and spoken as
  // "1042". Callers therefore pass the value without it.
  return (
    <Pressable
      role="button"
      aria-label={`Copy ${label} ${value}`}
      onPress={() => copyText(value, 'Copied', `${label} ${value} copied.`)}
      style={({ pressed }) => [styles.id, pressed && styles.pressed]}
    >
      <Text style={type.small}>
        {`${label} `}
        <Text style={styles.code}>{`#${value}`}</Text>
      </Text>
      <Icon name="copy-outline" size={16} color={c.green} />
    </Pressable>
  );
}

/**
 * `title` also serves as the React key, so it must be unique within one timeline.
 */
interface TimelineStep {
  title: string;
  done: boolean;
  text?: string;
}

/**
 * `accessible` joins a step into one element, and its label puts the state of the icon into words.
 * `filter(Boolean)` drops a missing text, so a finished step "Paid" is read as "Paid, done",
 * without a trailing comma.
 */
export function Timeline({ steps }: { steps: readonly TimelineStep[] }) {
  return (
    <Card style={styles.steps}>
      {steps.map(({ title, done, text }) => (
        <View
          key={title}
          accessible
          aria-label={[title, done ? 'done' : 'not yet', text].filter(Boolean).join(', ')}
          style={styles.step}
        >
          <Icon
            name={done ? 'checkmark-circle' : 'ellipse-outline'}
            size={22}
            color={done ? c.green : c.muted}
          />
          <View style={styles.words}>
            <Text style={styles.title}>{title}</Text>
            {text && <Text style={type.small}>{text}</Text>}
          </View>
        </View>
      ))}
    </Card>
  );
}

const styles = StyleSheet.create({
  hero: { alignItems: 'center', gap: space.sm, marginBottom: space.lg },
  heading: { fontSize: 26, fontWeight: '800', textAlign: 'center', color: c.text },
  id: {
    flexDirection: 'row',
    alignSelf: 'flex-start',
    alignItems: 'center',
    gap: 6,
    minHeight: 44,
    marginBottom: -space.sm,
  },
  pressed: { opacity: 0.6 },
  code: { fontWeight: '700', color: c.text },
  steps: { gap: space.md },
  step: { flexDirection: 'row', gap: 12 },
  words: { flex: 1 },
  title: { fontSize: 15, lineHeight: 22, fontWeight: '700', color: c.text },
});

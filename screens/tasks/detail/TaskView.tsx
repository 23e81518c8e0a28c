/*
 * Lays out the page of a task: a head with marks, name and share buttons, then the brief, the
 * requirements and the poster. TaskView chooses one or two columns by the width of the page, and
 * hands detail, diamonds and applying on to Requirements unchanged. Head builds the message that
 * its share buttons send. No state is kept here.
 */
import { StyleSheet, Text, View } from 'react-native';
import { referralLink } from '@/member-frame/data/shareLinks';
import type { TaskDetail, TaskPage } from '@/member-frame/data/tasks/page';
import { Button, Heading } from '@/member-frame/kit';
import { usePageWidth } from '@/member-frame/kit/Column';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { offerOnWhatsApp, offerToShare } from '@/member-frame/kit/share';
import { colors } from '@/theme/colors';
import type { ScreenProps } from '@/utils/routes';
import { Brief } from './Brief';
import { Poster } from './Poster';
import { Requirements } from './Requirements';
import type { Applying } from './useApplying';

/** From this width, the requirements are shown next to the brief. */
export const WIDE = 900;

interface TaskViewProps extends Pick<ScreenProps, 'onNavigate'> {
  detail: TaskDetail;
  /** Undefined until they are loaded. */
  diamonds: number | undefined;
  applying: Applying;
}

export function TaskView({ detail, diamonds, applying, onNavigate }: TaskViewProps) {
  const { task } = detail;
  // Below WIDE the column styles are false, which React Native ignores, so the same views stack as
  // brief, requirements, poster. From 900 the side column is fixed at 344 and the brief takes the
  // rest. Both layouts use one tree of views, so turning or resizing the screen does not remount
  // the children and lose their state.
  const isWide = usePageWidth() >= WIDE;
  return (
    <View style={styles.page}>
      <Head task={task} onNavigate={onNavigate} />
      <View style={isWide && styles.columns}>
        <View style={isWide && styles.main}>
          <Brief task={task} onNavigate={onNavigate} />
        </View>
        <View style={isWide && styles.side}>
          <Requirements
            detail={detail}
            diamonds={diamonds}
            applying={applying}
            onNavigate={onNavigate}
          />
          <Poster task={task} />
        </View>
      </View>
    </View>
  );
}

/**
 * The keys are the values of task.tier, so a new tier needs an ink here. L0 and L1 share one.
 */
const TIER_INKS = {
  L0: colors.greenVal,
  L1: colors.greenVal,
  L2: colors.purpleSub,
  L3: colors.goldVal,
} as const;

/**
 * The reference pads the id to at least four digits: 42 becomes "BRV-T-0042", and 12345 stays as
 * it is. An empty category is filtered out first, so that no " · " stands before the reference.
 */
function Head({ task, onNavigate }: { task: TaskPage } & Pick<ScreenProps, 'onNavigate'>) {
  const { id, name } = task;
  // Share and WhatsApp send this same text: the name, a line break and the link. For id 42 the
  // link is made from the path "/tasks/42".
  const message = `${name}\n${referralLink(`/tasks/${id}`)}`;
  return (
    <View style={styles.head}>
      <View style={styles.marks}>
        <StatusPill tone={TIER_INKS[task.tier]} dot={false} label={task.tierLabel} />
        <Text style={styles.mark}>
          {[task.category, `Reference BRV-T-${String(id).padStart(4, '0')}`]
            .filter(Boolean)
            .join(' · ')}
        </Text>
      </View>
      <Heading level={1} style={styles.title}>
        {name}
      </Heading>
      {task.summary !== '' && <Text style={styles.lead}>{task.summary}</Text>}
      <View style={styles.actions}>
        <Button
          title="Record & Share"
          icon="videocam-outline"
          onPress={() => onNavigate('studio-record', { taskId: id, taskName: name })}
          style={styles.action}
        />
        <Button
          title="Share"
          icon="share-social-outline"
          variant="secondary"
          onPress={() => void offerToShare({ message })}
          style={styles.action}
        />
        <Button
          title="WhatsApp"
          icon="logo-whatsapp"
          variant="secondary"
          onPress={() => void offerOnWhatsApp(message)}
          style={styles.action}
        />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { width: '100%', maxWidth: 1240, alignSelf: 'center' },
  columns: { flexDirection: 'row', gap: 36 },
  main: { flex: 1 },
  side: { width: 344 },
  head: { gap: 10, marginBottom: 18 },
  marks: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 8 },
  mark: { flexShrink: 1, fontSize: 13, color: colors.text3 },
  title: { fontSize: 25, lineHeight: 31, fontWeight: '800', color: colors.text1 },
  lead: { fontSize: 15, lineHeight: 22, color: colors.text2 },
  actions: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  action: { flexGrow: 1 },
});

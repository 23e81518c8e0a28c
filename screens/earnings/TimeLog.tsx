/*
 * Draws a week of time entries from a fixed list inside SamplePage, with no request and no state.
 * The same list feeds both the three figures at the top and the cards below, so changing an entry
 * changes both. Hours are added up by totalHours, once for all entries and once for the approved
 * ones.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Card } from '@/member-frame/kit';
import { Figures } from '@/member-frame/kit/mint/Figures';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { colors } from '@/theme/colors';
import type { ScreenProps } from '@/utils/routes';
import { SamplePage, SampleTitle } from './sample/SamplePage';

/**
 * The const assertion keeps each status as a literal, so STATUS_COLORS can be indexed with it and
 * a status without a colour fails type checking. Task names serve as the card keys and must stay
 * unique; dates repeat, so they could not do that job.
 */
const ENTRIES = [
  { date: '25 Jun', task: 'UI Wireframes — Mobile App', hours: 3.5, status: 'logged' },
  { date: '25 Jun', task: 'Blog Article — 800 words', hours: 1.5, status: 'logged' },
  { date: '24 Jun', task: 'Brand Identity Package', hours: 4, status: 'approved' },
  { date: '24 Jun', task: 'Data Annotation Batch #7', hours: 2, status: 'approved' },
  { date: '23 Jun', task: 'Social Media Pack — 5 posts', hours: 2.5, status: 'pending' },
  { date: '22 Jun', task: 'SEO Blog Article — 500 words', hours: 1, status: 'approved' },
] as const;

const STATUS_COLORS = { logged: colors.text2, approved: colors.greenVal, pending: colors.goldVal };

/**
 * Starting from 0 makes an empty list total 0 instead of throwing, which matters when the approved
 * filter finds nothing.
 */
const totalHours = (entries: readonly { hours: number }[]): number =>
  entries.reduce((sum, { hours }) => sum + hours, 0);

export default function TimeLogScreen({ onBack }: Pick<ScreenProps, 'onBack'>) {
  // These entries add up to 3.5 + 1.5 + 4 + 2 + 2.5 + 1 = 14.5 hours.
  const total = totalHours(ENTRIES);
  // The approved entries give 4 + 2 + 1 = 7. The third figure is the remainder, 14.5 - 7 = 7.5, so
  // it takes in entries with status logged as well as pending ones.
  const approved = totalHours(ENTRIES.filter(({ status }) => status === 'approved'));
  return (
    <SamplePage title="Time Log" backLabel="‹ Back" onBack={onBack}>
      <Figures
        figures={[
          { label: 'Total Logged', value: `${total}h` },
          { label: 'Approved', value: `${approved}h`, color: colors.greenVal },
          { label: 'Pending', value: `${(total - approved).toFixed(1)}h`, color: colors.goldVal },
        ]}
      />
      <SampleTitle title="This Week" />
      {ENTRIES.map(({ date, task, hours, status }) => (
        <Card key={task} style={styles.entry}>
          <StatusPill label={date} dot={false} />
          <View style={styles.words}>
            <Text numberOfLines={1} style={styles.task}>
              {task}
            </Text>
            <Text style={[styles.status, { color: STATUS_COLORS[status] }]}>{status}</Text>
          </View>
          <Text style={[styles.hours, status === 'approved' && { color: colors.greenVal }]}>
            {`${hours}h`}
          </Text>
        </Card>
      ))}
    </SamplePage>
  );
}

const styles = StyleSheet.create({
  entry: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  words: { flex: 1, minWidth: 0 },
  task: { fontSize: 15, fontWeight: '600', color: colors.text1 },
  status: { marginTop: 2, fontSize: 13 },
  hours: { fontSize: 16, fontWeight: '800', color: colors.text1 },
});

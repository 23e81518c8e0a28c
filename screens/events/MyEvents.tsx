/*
 * Lists the member's events under three tabs, with a row of figures above them. All three lists
 * are read in one go and cached, and the selected tab only picks which of them fills the rows. The
 * figures count the same lists, so they don't depend on the tab. Each event is drawn by EventRow,
 * which is told whether it stands in the past list.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { type EventInfo, listEvents } from '@/member-frame/data/events';
import { Heading, Screen } from '@/member-frame/kit';
import { List } from '@/member-frame/kit/List';
import { TabChip } from '@/member-frame/kit/TabChip';
import { useCached } from '@/member-frame/kit/useCached';
import { FitText } from '@/platform/FitText';
import { Icon, type IconName } from '@/platform/Icon';
import { c, radius, space, type } from '@/theme/tokens';
import type { ScreenProps } from '@/utils/routes';
import { EventRow } from './EventRow';

/**
 * These names serve as the labels on the chips and as the keys of Lists, so renaming one means
 * renaming it in `readLists` and in the checks for 'Past' as well.
 */
const TABS = ['Upcoming', 'Interested', 'Past'] as const;

type Tab = (typeof TABS)[number];
type Lists = Record<Tab, EventInfo[]>;

/** Lists the events that the member is going to, is interested in or has attended. */
export default function CommunityMyEvents({ onNavigate }: Pick<ScreenProps, 'onNavigate'>) {
  // Changing the tab reads nothing new. The tab is also part of each row's key, so event 7 is
  // 'Upcoming-7' in one list and 'Interested-7' in another, and React does not carry a row over
  // between them.
  const [tab, setTab] = useState<Tab>('Upcoming');
  const load = useCached('my events', readLists, []);
  // Undefined until the first read is done, which is why the rows and counts below use optional
  // access.
  const lists = load.data;
  return (
    <Screen scroll={false}>
      <List
        load={load}
        rows={lists?.[tab]}
        keyOf={({ id }) => `${tab}-${id}`}
        empty={{
          icon: 'calendar-outline',
          title: 'Nothing here yet',
          hint:
            tab === 'Past'
              ? 'Events you attend will appear here afterwards.'
              : 'Events you mark interested will show up here.',
        }}
        header={
          <View style={styles.header}>
            <View style={styles.heading}>
              <Heading level={1} style={styles.title}>
                My Events
              </Heading>
              <Text style={styles.about}>Your events. Your people. A more connected you.</Text>
            </View>
            <View style={styles.figures}>
              <Figure
                icon="calendar"
                count={lists?.Upcoming.length}
                label="Upcoming"
                note="Events you’re going to"
              />
              <Figure icon="heart" count={0} label="Contributed" note="Events you helped with" />
              <Figure
                icon="time"
                count={lists?.Past.length}
                label="Past"
                note="Events you attended"
              />
            </View>
            <View role="tablist" style={styles.tabs}>
              {TABS.map((name) => (
                <TabChip key={name} label={name} isOn={name === tab} onPress={() => setTab(name)} />
              ))}
            </View>
          </View>
        }
      >
        {(event) => <EventRow event={event} isPast={tab === 'Past'} onNavigate={onNavigate} />}
      </List>
    </Screen>
  );
}

/**
 * Takes nothing from the component, which fits the empty dependency list it is used with. If one
 * of the three reads fails, they all count as failed, so the page does not show some lists without
 * the others.
 */
async function readLists(): Promise<Lists> {
  // The scopes are not named like the tabs: 'mine' fills Upcoming.
  const read = (scope: 'mine' | 'interested' | 'past') => listEvents(scope, 30);
  // Results arrive in the order of the calls, whichever finishes first, so the names on the left
  // must stay in step with the calls.
  const [Upcoming, Interested, Past] = await Promise.all([
    read('mine'),
    read('interested'),
    read('past'),
  ]);
  return { Upcoming, Interested, Past };
}

interface FigureProps {
  icon: IconName;
  /** Undefined until it has loaded. */
  count: number | undefined;
  label: string;
  note: string;
}

/**
 * Grouped as one accessible element, so a screen reader speaks a single sentence, such as "3
 * Upcoming. Events you’re going to", and doesn't stop at the icon, number and words in turn.
 */
function Figure({ icon, count, label, note }: FigureProps) {
  // Uses `??` and not `||`, so a loaded count of 0 is shown as 0 and the dash is kept for a count
  // that is still unknown.
  const value = count ?? '–';
  return (
    <View accessible aria-label={`${value} ${label}. ${note}`} style={styles.figure}>
      <Icon name={icon} size={20} color={c.green} />
      <Text style={styles.count}>{value}</Text>
      <FitText size={13} maxFontSizeMultiplier={1.1} style={styles.label}>
        {label}
      </FitText>
      <Text numberOfLines={2} style={[type.tiny, styles.centred]}>
        {note}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  header: { gap: space.md, marginBottom: space.md },
  heading: { gap: 2 },
  title: { fontSize: 30, fontWeight: '800', letterSpacing: -0.8, color: c.text },
  about: { fontSize: 15, lineHeight: 21, color: c.textSoft },
  figures: {
    flexDirection: 'row',
    paddingVertical: space.md,
    borderWidth: 1,
    borderColor: c.border,
    borderRadius: radius.md,
    backgroundColor: c.card,
  },
  figure: { flex: 1, alignItems: 'center', gap: 2, paddingHorizontal: 6 },
  count: { fontSize: 22, fontWeight: '800', color: c.text },
  label: { fontWeight: '700', textAlign: 'center', color: c.text },
  centred: { textAlign: 'center' },
  tabs: { flexDirection: 'row', flexWrap: 'wrap', gap: space.sm },
});

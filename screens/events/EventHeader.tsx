/*
 * Draws the top of an event page: a bar with a back button, a title, a subtitle and an optional
 * share button, and the row of event tabs beneath it. It keeps no state of its own. The caller
 * says which tab is active and supplies the handlers for going back, sharing and navigating.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { Heading } from '@/member-frame/kit/Heading';
import { Icon } from '@/platform/Icon';
import { c, space, type } from '@/theme/tokens';
import type { Navigate } from '@/utils/routes';
import { type EventTab, EventTabs } from './EventTabs';

interface EventHeaderProps {
  title: string;
  subtitle: string;
  activeTab: EventTab;
  eventId: number;
  onBack: () => void;
  onNavigate: Navigate;
  /**
   * Leaving this out removes the share button, and the title and subtitle take up the freed width.
   */
  onShare?: () => void;
}

/** The header of an event's other pages, with tabs to switch between them. */
export function EventHeader(props: EventHeaderProps) {
  // After the four named props are taken out, `tabs` holds activeTab, eventId and onNavigate,
  // which is what EventTabs needs. A prop added to the interface but not named here would be
  // passed on to the tabs too.
  const { title, subtitle, onBack, onShare, ...tabs } = props;
  return (
    <View style={styles.header}>
      <View style={styles.bar}>
        <Pressable role="button" aria-label="Go back" onPress={onBack} style={styles.button}>
          <Icon name="arrow-back" size={24} color={c.text} />
        </Pressable>
        <View style={styles.words}>
          <Heading level={1} numberOfLines={1} style={styles.title}>
            {title}
          </Heading>
          <Text numberOfLines={1} style={type.small}>
            {subtitle}
          </Text>
        </View>
        {onShare && (
          <Pressable role="button" aria-label="Share event" onPress={onShare} style={styles.button}>
            <Icon name="share-social-outline" size={22} color={c.text} />
          </Pressable>
        )}
      </View>
      <EventTabs {...tabs} />
    </View>
  );
}

const styles = StyleSheet.create({
  header: { backgroundColor: c.white },
  bar: { flexDirection: 'row', alignItems: 'center', gap: space.xs, paddingHorizontal: 10 },
  button: { width: 44, height: 52, alignItems: 'center', justifyContent: 'center' },
  words: { flex: 1, gap: 1 },
  title: { fontSize: 18, fontWeight: '800', color: c.text },
});

/*
 * Lists the study rooms, each as a card that either enters the room or joins it. The list comes
 * from the cache, and each room's own membership flag decides what a press does. Joining goes
 * through one action shared by all cards, which refreshes the list afterwards so that the card
 * changes from “Join” to “Enter”. A card's icon and colour come from its position in the list and
 * not from the room.
 */
import { StyleSheet, Text, View } from 'react-native';
import { api } from '@/api/backend';
import { Button, Card } from '@/member-frame/kit';
import { List } from '@/member-frame/kit/List';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { NOTHING_DONE } from '@/member-frame/kit/once';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { useAction } from '@/member-frame/kit/useAction';
import { useCached } from '@/member-frame/kit/useCached';
import { bvAlert } from '@/services/alert';
import { colors } from '@/theme/colors';
import { tintOf } from '@/theme/palettes';
import { logAndThrow } from '@/utils/failure';
import { pluralize } from '@/utils/pluralize';
import { requireSuccess } from '@/utils/reply';
import type { ScreenProps } from '@/utils/routes';
import { listStudyRooms, type StudyRoom } from './studyRooms/records';

type Props = Pick<ScreenProps, 'onNavigate' | 'onBack'>;

/**
 * Five icons and four colours are each repeated by position. The card at index 6 gets icon 1 and
 * colour 2, and the same pair comes back after 20 cards. A room's look can therefore change when
 * the order does.
 */
const ICONS = ['💻', '💡', '🍔', '🎵', '📚'];
const COLORS = [colors.blueVal, colors.greenVal, colors.cyan, colors.goldVal] as const;

/** Rooms in which members study together. */
export default function StudyRoomsScreen({ onNavigate, onBack }: Props) {
  const load = useCached(
    'study-rooms',
    () => listStudyRooms().catch(logAndThrow('Study rooms error:')),
    [],
  );
  // The request needs just the id. The name is an argument too because `describe` receives the
  // same arguments and mentions the room by name.
  const joinRoom = (id: number, _name: string) => api.joinStudyRoom(id).then(requireSuccess);
  // Unlike a page for a single room, this action serves the whole list, so the id has to come with
  // each run.
  const joining = useAction(joinRoom, {
    alert: 'Error',
    failure: 'Could not join room',
    once: {
      name: 'place in a study room',
      describe: (_, name) => [`your place in “${name}”`, 'booked'],
      // Loads the list again and looks for this room with the member flag set. A room that is gone
      // from the list counts as not joined.
      check: async (id) =>
        (await listStudyRooms()).some((room) => room.id === id && room.isMember)
          ? { success: true }
          : NOTHING_DONE,
    },
    // A join doesn't open the room. The member stays on the list and enters with another press,
    // once the refreshed card offers it.
    onDone: () => {
      load.refresh();
      bvAlert('Joined!', 'You are now a member of this study room.');
    },
  });
  // A press reads the flag of the room as last loaded: members navigate with the room's id, others
  // start a join.
  return (
    <MintPage
      title="Study Rooms"
      onBack={onBack}
      right={<Button title="+ New" onPress={() => onNavigate('create-study-room')} />}
      scroll={false}
    >
      <List
        load={load}
        rows={load.data}
        keyOf={({ id }) => id}
        empty={{ emoji: '📚', title: 'No study rooms available yet. Create one!' }}
      >
        {(room, index) => (
          <RoomCard
            room={room}
            index={index}
            onPress={() =>
              room.isMember
                ? onNavigate('study-room-detail', { room_id: room.id })
                : void joining.run(room.id, room.name)
            }
          />
        )}
      </List>
    </MintPage>
  );
}

interface RoomCardProps {
  room: StudyRoom;
  index: number;
  onPress: () => void;
}

/**
 * The whole card is one press target, and the pill is just a label. `action` feeds both the pill
 * and the accessibility label, so that what is read aloud matches what is shown.
 */
function RoomCard({ room, index, onPress }: RoomCardProps) {
  const { name, memberCount, isMember } = room;
  // The remainder keeps the index within the list. The fallback satisfies the type checker, which
  // may treat an indexed element as possibly undefined.
  const color = COLORS[index % COLORS.length] ?? colors.blueVal;
  // Rooms with at least one member get a green border and a green count. An empty room keeps the
  // plain look, though it still shows one dot.
  const hasMembers = memberCount > 0;
  const memberText = pluralize(memberCount, 'member');
  const action = isMember ? 'Enter' : 'Join';
  return (
    <Card
      onPress={onPress}
      accessibilityLabel={`${name}, ${memberText}, ${action}`}
      style={[styles.card, hasMembers && styles.alive]}
    >
      <View style={[styles.icon, { backgroundColor: tintOf(color) }]}>
        <Text allowFontScaling={false} style={styles.emoji}>
          {ICONS[index % ICONS.length]}
        </Text>
      </View>
      <View style={styles.words}>
        <Text numberOfLines={2} style={styles.name}>
          {name}
        </Text>
        <View style={styles.line}>
          <Faces count={memberCount} color={color} />
          <Text style={[styles.members, hasMembers && styles.aliveText]}>{memberText}</Text>
        </View>
      </View>
      <View>
        <StatusPill tone={isMember ? 'full' : 'good'} label={action} dot={false} />
      </View>
    </Card>
  );
}

/** One dot for each member, but at least one and at most three. */
function Faces({ count, color }: { count: number; color: string }) {
  // A count of 0 is raised to 1, 2 gives two dots, and 8 also ends at three because `slice` stops
  // at the end of the list. The first dot has the card's own colour, so a gold or cyan card can
  // show the same colour twice.
  const dots = [color, colors.goldVal, colors.cyan].slice(0, Math.max(1, count));
  return (
    <View style={styles.faces}>
      {dots.map((backgroundColor, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: two may have the same colour
        <View key={index} style={[styles.face, index > 0 && styles.over, { backgroundColor }]} />
      ))}
    </View>
  );
}

/**
 * Each dot after the first moves 6 to the left over its neighbour, so three dots of 16 take up 36
 * and not 48. The border in a background colour keeps the overlapping dots distinguishable.
 */
const styles = StyleSheet.create({
  card: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  alive: { borderWidth: 1, borderColor: colors.greenBorder },
  icon: { width: 46, height: 46, alignItems: 'center', justifyContent: 'center', borderRadius: 14 },
  emoji: { fontSize: 22 },
  words: { flex: 1, minWidth: 0, gap: 4 },
  name: { fontSize: 16, lineHeight: 21, fontWeight: '700', color: colors.text1 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  members: { flexShrink: 1, fontSize: 13, color: colors.text3 },
  aliveText: { color: colors.greenVal },
  faces: { flexDirection: 'row' },
  face: { width: 16, height: 16, borderWidth: 2, borderColor: colors.bg1, borderRadius: 8 },
  over: { marginLeft: -6 },
});

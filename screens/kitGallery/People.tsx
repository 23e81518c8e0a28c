/*
 * Shows search bars, chips, avatars, person cards and rows in one "Community" section, fed with
 * fixed sample people instead of a server reply. Two module-level samples, one with full details
 * and one with long texts and few fields, go through the same components, so both extremes can be
 * compared on one screen. The component holds just the search text and the chosen tab; its other
 * press handlers do nothing.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Faces } from '@/member-frame/cards/Faces';
import { PersonAvatar } from '@/member-frame/cards/PersonAvatar';
import { PersonCard } from '@/member-frame/cards/PersonCard';
import { PersonRow, SmallPerson } from '@/member-frame/cards/PersonRow';
import { toPerson } from '@/member-frame/data/people';
import { Row, Section } from '@/member-frame/kit';
import { DemoNote } from '@/member-frame/kit/DemoNote';
import { LinkedText } from '@/member-frame/kit/LinkedText';
import { PhotoButton } from '@/member-frame/kit/PhotoButton';
import { Pill } from '@/member-frame/kit/Pill';
import { SearchBar } from '@/member-frame/kit/SearchBar';
import { SectionHead } from '@/member-frame/kit/SectionHead';
import { TabChip } from '@/member-frame/kit/TabChip';
import { space, type } from '@/theme/tokens';
import { LONG } from './examples';

/**
 * Built by `toPerson`, like the sparse sample below, so the cards get the shape that function
 * returns and not a hand-written one.
 */
const FAITH = toPerson({
  id: 101,
  name: 'Faith Njeri',
  age: 27,
  city: 'Nairobi',
  username: 'faith',
  photo: '/local/person-101.jpg',
  interests: ['Hiking', 'Fitness', 'Books', 'Music'],
  online: true,
  verified: true,
});
/**
 * Has no age, username, photo or status flags, so it shows how the cards cope with absent details.
 * `LONG` in the name, the city and one interest puts pressure on wrapping and cutting off.
 */
const SOMEBODY = toPerson({ id: 1, name: LONG, interests: [LONG, 'Music'], city: LONG });

export function People() {
  // Both search bars share this text, so typing in one also changes the other.
  const [query, setQuery] = useState('');
  // Must start as one of the chip labels, because a chip is on when its label equals this value.
  // The badge is `index * 3`, so "Chats" gets 0 and "Requests" gets 3: one zero and one real
  // count.
  const [tab, setTab] = useState('Chats');
  const noop = () => {};
  return (
    <Section title="Community">
      <View style={styles.stack}>
        <SearchBar value={query} onChangeText={setQuery} placeholder="Search" onFilter={noop} />
        <SearchBar value={query} onChangeText={setQuery} placeholder="Search all" clearable />
        <SectionHead title="Upcoming Events" sub="Near you" onSeeAll={noop} />
        <Row style={styles.wrap}>
          {['Chats', 'Requests'].map((label, index) => (
            <TabChip
              key={label}
              label={label}
              icon="chatbubble-outline"
              isOn={label === tab}
              badge={index * 3}
              onPress={() => setTab(label)}
            />
          ))}
          <Pill label="Plain" />
          <Pill label="Green" tint="tintGreen" />
        </Row>
        <Row style={styles.wrap}>
          <PersonAvatar name="wanjiku" size={44} />
          <PersonAvatar name="Karura hike" size={44} isTopic />
          <PersonAvatar name="Faith" size={44} uri={FAITH.photo} />
          <PersonAvatar name=" " size={44} uri="/no-such-picture.png" />
          <SmallPerson person={FAITH} onPress={noop} />
          <SmallPerson person={SOMEBODY} onPress={noop} />
          <Faces people={[FAITH, SOMEBODY, undefined]} size={44} overlap={12} moreCount={12} />
          <PhotoButton icon="arrow-back" label="Go back" onPress={noop} />
        </Row>
        <Row style={styles.wrap}>
          <PersonCard person={FAITH} onPress={noop} width={150} />
          <PersonCard person={SOMEBODY} onPress={noop} width={150} />
        </Row>
        <PersonRow person={FAITH} action="Follow" onAction={noop} onPress={noop} />
        <PersonRow person={SOMEBODY} action="Follow" onAction={noop} onPress={noop} />
        <LinkedText text="Meet at www.example.com/karura, then tell us." style={type.body} />
        <DemoNote />
      </View>
    </Section>
  );
}

const styles = StyleSheet.create({
  stack: { gap: space.md },
  wrap: { flexWrap: 'wrap', gap: space.sm },
});

/*
 * Explains the app in three numbered steps on a tinted card, with arrows between the steps and a
 * motto below. The content is fixed, so the component needs no props and loads nothing.
 */
import { Fragment } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Disc } from '@/member-frame/kit/Disc';
import { Gem } from '@/member-frame/kit/Gem';
import { Heading } from '@/member-frame/kit/Heading';
import { Icon, type IconName } from '@/platform/Icon';
import { c, radius } from '@/theme/tokens';

/**
 * The order matters: the number on each step is its position in this list plus one. Titles are
 * used as React keys and must differ. 'gem' selects the `Gem` component, and other values are
 * passed to `Icon`.
 */
const STEPS: [icon: IconName | 'gem', title: string, text: string][] = [
  ['person-add', 'Join free', 'Create your account in seconds.'],
  ['gem', 'Get Diamonds', 'Receive free starter Diamonds.'],
  ['pricetag', 'Redeem & save', 'Use them for discounts at real shops.'],
];

export function HowItWorks() {
  // An arrow and its step are siblings in the row, so a keyed `Fragment` holds the pair together.
  // The arrow comes before each step except the first, which makes two arrows for three steps.
  return (
    <View style={styles.card}>
      <Heading style={styles.title}>How Brivano works</Heading>
      <View style={styles.steps}>
        {STEPS.map(([icon, title, text], index) => (
          <Fragment key={title}>
            {index > 0 && (
              <View style={styles.chevron}>
                <Icon name="chevron-forward" size={15} color={c.green} />
              </View>
            )}
            <View style={styles.step}>
              <Disc size={52} background={c.white}>
                {icon === 'gem' ? (
                  <Gem size={22} />
                ) : (
                  <Icon name={icon} size={22} color={c.green} />
                )}
                <Disc size={20} background={c.green} style={styles.number}>
                  <Text style={styles.digit}>{index + 1}</Text>
                </Disc>
              </Disc>
              <Text style={styles.name}>{title}</Text>
              <Text style={styles.text}>{text}</Text>
            </View>
          </Fragment>
        ))}
      </View>
      <View style={styles.foot}>
        <Text style={styles.motto}>Good people. Great perks.</Text>
        <Icon name="heart" size={13} color={c.green} />
      </View>
    </View>
  );
}

/**
 * The height of `chevron` equals the size of the large disc, 52, so the arrows line up with the
 * middle of the discs and not with the texts below. `number` is positioned absolutely, so the
 * small disc overlaps the edge of the large one without moving the icon. Change the disc size and
 * `chevron` together.
 */
const styles = StyleSheet.create({
  card: {
    marginTop: 24,
    paddingHorizontal: 10,
    paddingVertical: 18,
    borderRadius: radius.lg,
    backgroundColor: c.greenSoft,
  },
  title: { fontSize: 18, fontWeight: '800', textAlign: 'center', color: c.text },
  steps: { flexDirection: 'row', marginTop: 16 },
  chevron: { height: 52, justifyContent: 'center' },
  step: { flex: 1, alignItems: 'center', paddingHorizontal: 2 },
  number: { position: 'absolute', top: -2, left: -4 },
  digit: { fontSize: 11, fontWeight: '800', color: c.white },
  name: { marginTop: 10, fontSize: 13, fontWeight: '700', textAlign: 'center', color: c.text },
  text: { marginTop: 4, fontSize: 12, lineHeight: 16, textAlign: 'center', color: c.textSoft },
  foot: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    marginTop: 18,
  },
  motto: { fontSize: 13, fontStyle: 'italic', fontWeight: '600', color: c.greenDark },
});

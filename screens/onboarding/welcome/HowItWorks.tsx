import { Fragment } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Gem } from '../../../member-frame/kit/Gem';
import { Icon, type IconName } from '../../../platform/Icon';
import { c, radius } from '../../../theme/tokens';

const STEPS: [icon: IconName | 'gem', title: string, text: string][] = [
  ['person-add', 'Join free', 'Create your account in seconds.'],
  ['gem', 'Get Diamonds', 'Receive free starter Diamonds.'],
  ['pricetag', 'Redeem & save', 'Use them for discounts at real shops.'],
];

export function HowItWorks() {
  return (
    <View style={styles.card}>
      <Text style={styles.title} role="heading">
        How Brivano works
      </Text>
      <View style={styles.steps}>
        {STEPS.map(([icon, title, text], at) => (
          <Fragment key={title}>
            {at > 0 && (
              <View style={styles.chevron}>
                <Icon name="chevron-forward" size={15} color={c.green} />
              </View>
            )}
            <View style={styles.step}>
              <View style={styles.disc}>
                {icon === 'gem' ? (
                  <Gem size={22} />
                ) : (
                  <Icon name={icon} size={22} color={c.green} />
                )}
                <View style={styles.number}>
                  <Text style={styles.digit}>{at + 1}</Text>
                </View>
              </View>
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
  disc: {
    width: 52,
    height: 52,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 26,
    backgroundColor: c.white,
  },
  number: {
    position: 'absolute',
    top: -2,
    left: -4,
    width: 20,
    height: 20,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 10,
    backgroundColor: c.green,
  },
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

/*
 * Lays out the text and contact details of a member's own profile: the bio, an email row, a
 * wrapping grid of icon facts and the social links. Values from the account are preferred, and the
 * community record fills in for some of them, above all while the account is still undefined.
 * Facts with no value leave no gap, and an address on the synthetic domain is held back.
 */
import { StyleSheet, Text, View } from 'react-native';
import { SocialLinks } from '@/member-frame/cards/SocialLinks';
import type { CommunityMe } from '@/member-frame/data/ownProfile';
import { Icon, type IconName } from '@/platform/Icon';
import { SYNTHETIC_EMAIL_DOMAIN } from '@/platform/settings';
import type { MeProfile } from '@/services/me';
import { c } from '@/theme/tokens';
import { localPhone } from '@/utils/phone';

interface AboutProps {
  me: CommunityMe;
  account: MeProfile | undefined;
}

/** The member's own text, and the facts that are known. */
export function About({ me, account }: AboutProps) {
  // Once the account is there its email wins even when it is empty; me.email counts only while the
  // account is undefined.
  const email = account ? account.email : (me.email ?? '');
  const username = me.username?.replace(/^@/, '');
  // The order here is the order on screen, and each icon name doubles as the React key, so no two
  // facts may share an icon. An empty or undefined value removes its row; an age of 0 counts as
  // unknown.
  const facts: [IconName, string | undefined][] = [
    ['at', account?.handle || (username && `@${username}`)],
    ['call', localPhone(account?.phone ?? '')],
    ['location', me.location],
    ['briefcase', me.work],
    ['school', me.education],
    ['hourglass-outline', me.age ? `${me.age} years` : ''],
  ];
  return (
    <View style={styles.about}>
      {me.bio ? <Text style={styles.bio}>{me.bio}</Text> : null}
      {email.includes('@') && !isInvented(email) && (
        <View style={styles.fact}>
          <Icon name="mail" size={15} color={c.green} />
          <Text numberOfLines={1} style={styles.value}>
            {email}
          </Text>
        </View>
      )}
      <View style={styles.facts}>
        {facts.map(
          ([icon, value]) =>
            Boolean(value) && (
              <View key={icon} style={[styles.fact, styles.half]}>
                <Icon name={icon} size={15} color={c.green} />
                <Text numberOfLines={2} style={styles.value}>
                  {value}
                </Text>
              </View>
            ),
        )}
      </View>
      {account && <SocialLinks socials={account.socials} />}
    </View>
  );
}

/** Whether the backend made up this address for a member without one. */
function isInvented(email: string): boolean {
  return email.toLowerCase().endsWith(`@${SYNTHETIC_EMAIL_DOMAIN.toLowerCase()}`);
}

/**
 * The facts use rowGap and not gap, because two halves of 50% already fill a row and a gap between
 * them would push the second one down. The space between columns comes from paddingRight instead.
 */
const styles = StyleSheet.create({
  about: { gap: 10 },
  bio: { fontSize: 15, lineHeight: 22, color: c.textSoft },
  facts: { flexDirection: 'row', flexWrap: 'wrap', rowGap: 10 },
  fact: { flexDirection: 'row', alignItems: 'center', gap: 5 },
  // A long text gets its own line before it wraps.
  half: { minWidth: '50%', maxWidth: '100%', paddingRight: 8 },
  value: { flexShrink: 1, fontSize: 12.5, lineHeight: 17, color: c.text },
});

/*
 * Shows a certificate, either loaded for a quiz category or made up from the route params for an
 * achievement. The loader first settles on a category code and sends a request only if it has one;
 * otherwise the params supply the facts. The reply and the params are merged with the reply first,
 * and the same merge feeds both the drawn certificate and the share text, so the two agree. A
 * failed load replaces the page with an explanation, a way back and a retry.
 */
import { StyleSheet, Text, View } from 'react-native';
import { api } from '@/api/backend';
import { readQuizCategories } from '@/member-frame/data/quizEconomy';
import { Async, Button, Card, EmptyState, Heading, Row } from '@/member-frame/kit';
import { toMemberText } from '@/member-frame/kit/errorText';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { offerToShare } from '@/member-frame/kit/share';
import { useAsync } from '@/member-frame/kit/useAsync';
import { PUBLIC_WEB_ORIGIN } from '@/platform/settings';
import { bvAlert } from '@/services/alert';
import { colors, mintType } from '@/theme/colors';
import { radius, space } from '@/theme/tokens';
import { longDate } from '@/utils/dates';
import { firstFilled, text, toNumericId, type Wire } from '@/utils/json';
import { requireSuccessOr } from '@/utils/reply';
import type { RouteParams, ScreenProps } from '@/utils/routes';
import { toPathSegment } from '@/utils/url';

type Props = Pick<ScreenProps, 'params' | 'onBack'>;

/**
 * Shared by the category lookup and the certificate request, so the member reads the same text
 * whichever of the two fails.
 */
const FAILED = 'Could not load certificate';

/** Returns the code of a category. The passport only has its id, but certificates need the code. */
async function categoryCodeOf(id: number): Promise<string> {
  // The comparison is strict, so the ID must already be a number. That is why the screen converts
  // the param first.
  const category = (await readQuizCategories()).find((one) => one.id === id);
  // An unknown ID must fail here. Without a code, the loader would take the path for achievements
  // and hide the real cause.
  if (!category) throw new Error(FAILED);
  return category.code;
}

/** The certificate for a quiz category, or for the achievement in the params. */
export default function CertificateScreen({ params, onBack }: Props) {
  // Both params are converted outside the loader, so that its dependency list compares plain
  // values and the certificate reloads only when one of them changes.
  const id = toNumericId(params.categoryId);
  const categoryCode = text(params.categoryCode);
  const load = useAsync<Wire>(async () => {
    // A code in the params wins and saves the lookup. With only a category ID, the categories are
    // read first; with neither, the code stays falsy and no request is sent.
    const code = categoryCode || (id && (await categoryCodeOf(id)));
    // The category goes before the achievement. If the params hold both, the certificate is still
    // requested, and the achievement only fills in for one the reply lacks.
    if (code) return requireSuccessOr(await api.getSkillCertificate(code), FAILED);
    // Reached, for example, from the passport's footer button when no skill has a badge: it then
    // passes an undefined category ID. The text tells the member what to do, as nothing has really
    // gone wrong.
    if (!params.achievement)
      throw new Error('Earn a badge first. Its certificate then appears here.');
    // An empty object still counts as loaded data, unlike undefined, so the page draws a
    // certificate from the params alone.
    return {};
  }, [id, categoryCode, params.achievement]);
  // Returning early leaves out the footer too, so there is nothing to download or share without a
  // certificate.
  if (load.error) {
    return (
      <MintPage backLabel="Certificate" onBack={onBack}>
        <EmptyState
          icon="ribbon-outline"
          title="Certificate Unavailable"
          hint={toMemberText(load.error)}
          action={
            <>
              <Button title="Back to Passport" onPress={onBack} />
              <Button title="Try again" variant="secondary" onPress={load.reload} />
            </>
          }
        />
      </MintPage>
    );
  }
  // Stays empty until the load has finished, which keeps the footer buttons away until there are
  // facts to share.
  const facts = load.data && factsOf(load.data, params);
  // Quiz figures are passed only with a reply marked as a success. A certificate made from the
  // params has none, and would otherwise show a win rate with no number before the percent sign.
  return (
    <MintPage
      backLabel="Certificate"
      onBack={onBack}
      footer={
        facts && (
          <Row style={styles.buttons}>
            <Button
              title="Download"
              variant="secondary"
              onPress={() =>
                bvAlert('Download', 'Certificate download will be available in the next update.')
              }
              style={styles.grow}
            />
            <Button title="Share" onPress={() => shareCertificate(facts)} style={styles.grow} />
          </Row>
        )
      }
    >
      <Async load={load} loadingText="Loading certificate...">
        {(certificate) => (
          <Certificate
            facts={factsOf(certificate, params)}
            figures={
              certificate.success === true && [
                ['Quizzes', text(certificate.total_attempts)],
                ['Win Rate', `${text(certificate.win_rate)}%`],
                ['Badges', text(certificate.badge_count)],
              ]
            }
          />
        )}
      </Async>
    </MintPage>
  );
}

/**
 * These names are also keys of the styles below, so each needs a style of the same name. "as
 * const" lets TypeScript check that lookup.
 */
const CORNERS = ['topLeft', 'topRight', 'bottomLeft', 'bottomRight'] as const;

type Facts = ReturnType<typeof factsOf>;

function factsOf(certificate: Wire, params: RouteParams) {
  // For each fact the reply goes first, then the params. With an empty reply and only the
  // achievement "Quiz Master" in the params, the name is "Member", the skill is "Quiz Master", and
  // the date and ID are blank. Converting to text lets the code below compare the ID with an empty
  // string.
  return {
    name: text(firstFilled(certificate.user_name, params.userName, 'Member')),
    skill: text(firstFilled(certificate.achievement, params.achievement)),
    date: text(firstFilled(certificate.date_issued, params.date)),
    verifyId: text(firstFilled(certificate.cert_id, params.verifyId)),
  };
}

function shareCertificate({ skill, verifyId }: Facts): void {
  // Without an ID the url is empty, so no link to a bare "/verify/" is shared. The ID is converted
  // for use in the path, but appears unchanged in the message, where people read it.
  offerToShare({
    message: `I earned a Verified Skill Certificate on Brivano!\n\nAchievement: ${skill}\nVerify: ${verifyId}`,
    url: verifyId && `${PUBLIC_WEB_ORIGIN}/verify/${toPathSegment(verifyId)}`,
  });
}

/**
 * Only draws what it is given. When figures is false, the row of numbers is left out.
 */
function Certificate({ facts, figures }: { facts: Facts; figures: false | [string, string][] }) {
  const { name, skill, date, verifyId } = facts;
  // A date that longDate gives no text for is shown as it came. Each figure is one accessible
  // element, so a screen reader says "Badges: 3" and not two loose texts. The last card drops the
  // scheme from the web address to keep it short, and can be selected so that the ID can be
  // copied.
  return (
    <>
      <Heading style={styles.page}>Verified Skill</Heading>
      <View style={styles.paper}>
        <View style={styles.bar} />
        {CORNERS.map((corner) => (
          <View key={corner} style={[styles.mark, styles[corner]]} />
        ))}
        <Text style={styles.caption}>PLENDO · VERIFIED SKILL</Text>
        <Text style={styles.title}>Certificate of Achievement</Text>
        <Text style={styles.small}>This is to certify that</Text>
        <Text style={styles.name}>{name}</Text>
        <Text style={[styles.small, styles.centre]}>has successfully demonstrated mastery in</Text>
        <Text style={styles.skill}>{skill}</Text>
        {figures && (
          <Row style={styles.figures}>
            {figures.map(([label, value]) => (
              <View key={label} accessible aria-label={`${label}: ${value}`} style={styles.figure}>
                <Text style={styles.value}>{value}</Text>
                <Text style={styles.small}>{label}</Text>
              </View>
            ))}
          </Row>
        )}
        <Row style={styles.foot}>
          <View style={styles.grow}>
            <Text style={styles.fact}>{longDate(date) || date}</Text>
            <Text style={styles.small}>Date Issued</Text>
          </View>
          <View style={styles.right}>
            <Text style={styles.fact}>{verifyId}</Text>
            <Text style={styles.small}>Verify ID</Text>
          </View>
        </Row>
      </View>
      {verifyId !== '' && (
        <Card>
          <Text selectable style={styles.small}>
            {`Verify this certificate at ${PUBLIC_WEB_ORIGIN.replace(/^\w+:\/\//, '')}/verify/${verifyId}`}
          </Text>
        </Card>
      )}
    </>
  );
}

/**
 * Each corner mark is an 18-point square with two of its borders drawn, which makes an L. The
 * upper marks sit at 14 and the lower ones at 8, because the bar takes up the top 6 points: 6 + 8
 * = 14. A higher bar needs the upper marks moved down as well.
 */
const styles = StyleSheet.create({
  buttons: { gap: space.sm },
  grow: { flex: 1 },
  page: { marginBottom: space.md, fontSize: 20, fontWeight: '800', color: colors.text1 },
  paper: {
    alignItems: 'center',
    gap: space.sm,
    marginBottom: space.md,
    padding: space.lg,
    borderWidth: 2,
    borderColor: colors.goldBorder,
    borderRadius: radius.sm,
    overflow: 'hidden',
    backgroundColor: '#FFFDF6',
  },
  bar: { position: 'absolute', top: 0, right: 0, left: 0, height: 6, backgroundColor: colors.gold },
  mark: { position: 'absolute', width: 18, height: 18, borderColor: colors.gold },
  topLeft: { top: 14, left: 8, borderTopWidth: 2, borderLeftWidth: 2 },
  topRight: { top: 14, right: 8, borderTopWidth: 2, borderRightWidth: 2 },
  bottomLeft: { bottom: 8, left: 8, borderBottomWidth: 2, borderLeftWidth: 2 },
  bottomRight: { right: 8, bottom: 8, borderRightWidth: 2, borderBottomWidth: 2 },
  caption: {
    marginTop: 6,
    fontSize: 11,
    fontWeight: '800',
    letterSpacing: 1,
    color: colors.goldVal,
  },
  title: { ...mintType.h1, textAlign: 'center' },
  small: { fontSize: 13, lineHeight: 19, color: colors.text2 },
  name: { fontSize: 24, fontWeight: '700', textAlign: 'center', color: colors.text1 },
  skill: {
    paddingHorizontal: space.lg,
    paddingVertical: 10,
    borderRadius: radius.sm,
    overflow: 'hidden',
    fontSize: 17,
    fontWeight: '700',
    textAlign: 'center',
    color: colors.btnInk,
    backgroundColor: colors.text1,
  },
  figures: { alignSelf: 'stretch', marginTop: space.sm },
  figure: { flex: 1, alignItems: 'center' },
  value: { fontSize: 19, fontWeight: '800', color: colors.text1 },
  foot: { alignSelf: 'stretch', alignItems: 'flex-end', gap: space.sm, marginTop: space.md },
  centre: { textAlign: 'center' },
  right: { flex: 1, alignItems: 'flex-end' },
  fact: { fontSize: 13, fontWeight: '700', color: colors.text1 },
});

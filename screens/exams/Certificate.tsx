/*
 * Shows the certificate of one exam, or a short explanation when there is none yet. One load
 * fetches the exam and then the member's name, and `Async` passes both to the render function,
 * which picks the branch. The certificate code becomes one public link, and that same string is
 * displayed, copied and shared. An expired certificate keeps its details and link, but changes its
 * label and tone and offers the way back to the exam.
 */
import { StyleSheet, Text } from 'react-native';
import { agentRepository } from '@/member-frame/data/agents';
import { memberRepository } from '@/member-frame/data/members';
import { Async, Button, Heading, Screen } from '@/member-frame/kit';
import { useCopied } from '@/member-frame/kit/copy';
import { ValueRow } from '@/member-frame/kit/ListRow';
import { offerToShare } from '@/member-frame/kit/share';
import { useAsync } from '@/member-frame/kit/useAsync';
import { PUBLIC_WEB_ORIGIN } from '@/platform/settings';
import { c, radius, space, type } from '@/theme/tokens';
import { longDate } from '@/utils/dates';
import type { ScreenProps } from '@/utils/routes';
import { serverNow, serverTime } from '@/utils/time';
import { courseIdIn, examIdIn } from './params';
import { Note, TextCard } from './TextCard';

type Props = Pick<ScreenProps, 'params' | 'onNavigate' | 'onBack'>;

/**
 * In milliseconds, so 2.5 seconds. It goes to `useCopied`, whose `copied` flag switches the copy
 * button's title to "Link copied".
 */
const COPIED_MS = 2500;

/** The certificate of a passed exam, with a link where anyone can check it. */
export default function V1Certificate({ params, onNavigate: go, onBack }: Props) {
  // Despite its name this is the exam's id: it is what `examInfo` is asked for and what the exam
  // page receives as `certificationId`.
  const certId = examIdIn(params);
  const courseId = courseIdIn(params);
  const { copied, copy } = useCopied(COPIED_MS);
  const load = useAsync(async () => {
    const exam = await agentRepository.examInfo(certId);
    // The second handler turns a failed profile request into an empty name, so the certificate
    // still opens without it. The exam request above has no such handler, so its failure fails the
    // whole load.
    const holderName = await memberRepository.me().then(
      ({ name }) => name,
      () => '',
    );
    return { exam, holderName };
  }, [certId]);

  // Used by two branches, the one without a certificate and the expired one. It passes the course
  // id along so that the exam page can still offer the way back to the course.
  const examButton = (
    <Button
      title="See the exam"
      variant="diamond"
      onPress={() => go('community-exam-intro', { certificationId: certId, courseId })}
    />
  );

  return (
    <Screen title="Certificate" onBack={onBack}>
      <Async load={load}>
        {({ exam, holderName }) => {
          const { certificateCode: code, certificateExpiresAt: expiresAt, passedScore } = exam;
          // Both a pass and a code are required. A pass whose code is absent gets the same card as
          // no pass, and everything below can rely on `code` being a non-empty string.
          if (!exam.hasPassed || !code) {
            return (
              <>
                <TextCard
                  title="No certificate yet"
                  text="A certificate exists once you have passed the exam."
                />
                {examButton}
              </>
            );
          }
          const link = `${PUBLIC_WEB_ORIGIN}/c/${code}`;
          // Compared with the server's time, so a phone with a wrong clock does not decide the
          // label. The test is strict: at the exact moment of expiry the certificate still counts
          // as valid. It is worked out on render, not by a timer.
          const hasExpired = serverTime(expiresAt) < serverNow();
          const message = `${holderName || 'I'} passed ${exam.name} on Brivano. Check it here: ${link}`;
          return (
            <>
              <TextCard tone={hasExpired ? 'warn' : 'good'}>
                <Text style={[styles.state, hasExpired && styles.expired]}>
                  {hasExpired ? 'EXPIRED' : 'VERIFIED'}
                </Text>
                <Heading style={type.h2}>{exam.name}</Heading>
                <Note
                  text={
                    hasExpired
                      ? 'This certificate has passed its expiry date. Sitting the exam again issues a new one.'
                      : 'Anyone can confirm this certificate from the link below.'
                  }
                />
                {hasExpired && examButton}
              </TextCard>
              <TextCard title="The details">
                <ValueRow label="Holder" value={holderName || '—'} />
                <ValueRow label="Certificate code" value={code} />
                <ValueRow
                  label="Exam score"
                  value={passedScore === undefined ? '—' : `${Math.round(passedScore)}%`}
                />
                <ValueRow label="Pass mark" value={`${exam.passingScore}%`} />
                <ValueRow label="Valid until" value={longDate(expiresAt) || '—'} />
                <Note text="This covers one part of the track. Full certification also needs the other exams and your first signed merchant." />
              </TextCard>
              <TextCard
                title="Verification link"
                text="A public page showing your name, this code, the dates and what you are certified to do."
              >
                <Text selectable numberOfLines={2} style={styles.link}>
                  {link}
                </Text>
                <Button
                  title={copied ? 'Link copied' : 'Copy verification link'}
                  variant="secondary"
                  onPress={() => void copy(link)}
                />
              </TextCard>
              <TextCard
                title="Share it"
                text="Opens your phone's share options — WhatsApp, email or anything else you have."
              >
                <Button
                  title="Share certificate"
                  variant="diamond"
                  onPress={() => offerToShare({ message, url: link })}
                />
                <Note text="Whoever opens the link sees your name, this certificate and its dates. It does not show your phone number, your email or anything else from your profile." />
              </TextCard>
              {courseId !== undefined && (
                <Button
                  title="Back to the course"
                  variant="secondary"
                  onPress={() => go('community-course', { courseId })}
                />
              )}
            </>
          );
        }}
      </Async>
    </Screen>
  );
}

/**
 * `expired` sets only the colour. It comes after `state` in the style array, so it replaces the
 * green and keeps the size and weight.
 */
const styles = StyleSheet.create({
  state: { fontSize: 12, fontWeight: '800', letterSpacing: 0.6, color: c.greenDark },
  expired: { color: c.goldDark },
  link: {
    marginVertical: space.sm,
    padding: 12,
    borderWidth: 1,
    borderColor: c.border,
    borderRadius: radius.sm,
    fontSize: 14,
    color: c.text,
    backgroundColor: c.surface,
  },
});

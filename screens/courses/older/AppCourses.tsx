/*
 * Loads the business app courses and shows the member's progress over all of them, a card for each
 * app, and the three stages. `Async` hands the loaded courses to a render function, which derives
 * the figures again on each render, so no totals are stored. Courses that aren't live stay in the
 * list but count as having no progress. Pressing a card navigates with the slug of its course.
 */
import { Children, type ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Async, Card, Heading } from '@/member-frame/kit';
import { usePageWidth } from '@/member-frame/kit/Column';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { Figure } from '@/member-frame/kit/mint/Figure';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { pullToRefresh, useAsync } from '@/member-frame/kit/useAsync';
import { colors, mintType } from '@/theme/colors';
import { bp } from '@/theme/tokens';
import type { ScreenProps } from '@/utils/routes';
import { type AppCourse, readAppCourses } from './calls';

type Props = Pick<ScreenProps, 'onNavigate'>;

/**
 * The length of this list is used as the number of stages in the figures, in the test for a
 * certified app and in the bars of each card. Its order gives the numbers 1 to 3, and the titles
 * serve as React keys, so they must differ. Adding or removing an entry therefore changes who
 * counts as certified.
 */
const STAGES = [
  [
    'Software Consulting & Sales',
    'Judge whether the app fits, and sell it honestly — the economics, the pitch, the six objections.',
  ],
  [
    'Software Implementation & Support',
    'Set a business up in about half an hour, keep it running, and keep the client.',
  ],
  [
    'Application Functional Consultant',
    'Named for the app. The only stage that changes per app, ending in a practical on the real thing.',
  ],
] as const;

/** Lists the courses that certify members for business apps. */
export default function CoursesScreen({ onNavigate: go }: Props) {
  // The same load drives both the `Async` block and the pull to refresh.
  const load = useAsync(readAppCourses, []);
  // Passes only the slug, not the loaded course.
  const openCourse = (slug: string) => go('course-detail', { slug });
  return (
    <MintPage refresh={pullToRefresh(load)}>
      <Async
        load={load}
        loadingText="Loading courses..."
        failure={{ text: load.error, retryTitle: 'Try Again' }}
      >
        {(courses) => {
          const liveCourses = courses.filter((course) => course.isLive);
          // Takes the best single course, not a sum: courses with 2 and 1 passed stages give 2. A
          // sum could count a stage twice that carries over between apps. The leading 0 is needed
          // because `Math.max` without arguments returns `-Infinity`, which would happen if no
          // course is live.
          const passedCount = Math.max(0, ...liveCourses.map(passedCountIn));
          // An app counts as certified only if all its stages are passed. With passed counts of 3,
          // 2 and 3, the result is 2.
          const certifiedCount = liveCourses.filter(
            (course) => passedCountIn(course) === STAGES.length,
          ).length;
          return (
            <>
              <View style={styles.head}>
                <Heading level={1} style={styles.title}>
                  Courses
                </Heading>
                <TextLink title="Full pricing & terms →" onPress={() => openCourse('car-wash')} />
              </View>
              <Text style={styles.text}>
                Three stages get you certified on an app: Consulting & Sales and Implementation &
                Support carry across every app you take, then one Stage 3 per app. Pass all three on
                an app and you can set it up for real businesses.
              </Text>
              <View style={styles.figures}>
                <Figure
                  label="STAGES PASSED"
                  value={`${passedCount} of ${STAGES.length}`}
                  note={passedCount > 0 ? 'They count for every app' : 'None passed yet'}
                />
                <Figure
                  label="APPS OPEN NOW"
                  value={`${liveCourses.length} of ${courses.length}`}
                  note="Car Wash live, others coming"
                  color={colors.goldVal}
                />
                <Figure
                  label="CERTIFIED APPS"
                  value={certifiedCount}
                  note="50% of every subscription, monthly"
                />
              </View>
              <Heading style={styles.heading}>The eleven apps</Heading>
              <Tiles columnCount={2}>
                {courses.map((course) => (
                  <CourseCard
                    key={course.slug}
                    course={course}
                    onPress={() => openCourse(course.slug)}
                  />
                ))}
              </Tiles>
              <Heading style={styles.heading}>Three stages, in order</Heading>
              <Tiles columnCount={3}>
                {STAGES.map(([title, text], index) => (
                  <Card key={title}>
                    <Text style={styles.number}>{index + 1}</Text>
                    <Text style={styles.name}>{title}</Text>
                    <Text style={styles.text}>{text}</Text>
                  </Card>
                ))}
              </Tiles>
            </>
          );
        }}
      </Async>
    </MintPage>
  );
}

/**
 * Counts only the status "passed", so a stage that is merely under way adds nothing.
 */
const passedCountIn = ({ stages }: AppCourse): number =>
  stages.filter(({ status }) => status === 'passed').length;

function CourseCard({ course, onPress }: { course: AppCourse; onPress: () => void }) {
  // The card shows `price` with "/mo" changed to "/mo app". A price without "/mo" is shown
  // unchanged.
  const { tag, name, description, price, isLive } = course;
  // Forcing 0 here keeps all bars of a course that isn't live unfilled, whatever its stages say.
  const passedCount = isLive ? passedCountIn(course) : 0;
  // The next stage is the passed count plus one: 0 gives "Start Stage 1", 2 gives "Start Stage 3",
  // and 3 gives "Certified". The card uses this text only for live courses. The bars fill from the
  // left by the same count, so both treat the stages as passed in order.
  const action = passedCount < STAGES.length ? `Start Stage ${passedCount + 1}` : 'Certified';
  return (
    <Card onPress={onPress}>
      <View style={styles.line}>
        <Text style={styles.tag}>{tag}</Text>
        <Text style={[styles.name, styles.grow]}>{name}</Text>
      </View>
      <Text style={styles.text}>{description}</Text>
      <View style={styles.bars}>
        {STAGES.map(([title], index) => (
          <View key={title} style={[styles.bar, index < passedCount && styles.passed]} />
        ))}
      </View>
      <View style={styles.line}>
        <Text style={[styles.pay, styles.grow]}>{price.replace('/mo', '/mo app')}</Text>
        <StatusPill
          dot={false}
          tone={isLive ? 'good' : 'off'}
          label={isLive ? action : 'Notify me'}
        />
      </View>
    </Card>
  );
}

/** Shows one column on a phone, and several on wider screens. */
function Tiles({ columnCount, children }: { columnCount: number; children: ReactNode }) {
  const width = usePageWidth();
  // On a phone the children are returned without wrappers, so they take the layout of the parent.
  // A width of exactly `bp.phone` already gets columns.
  if (width < bp.phone) return children;
  return (
    <View style={styles.tiles}>
      {Children.map(children, (child) => (
        <View style={[styles.tile, { width: `${100 / columnCount}%` }]}>{child}</View>
      ))}
    </View>
  );
}

/**
 * In `tiles` and `tile`, the space between columns is padding inside the percentage width, so
 * three tiles of 33.3% still fit in one row. A `gap` would come on top of the widths and push the
 * last tile to the next line. The margin of -6 cancels the outer padding of 6, which lines the
 * tiles up with the rest of the page. Change the two numbers together.
 */
const styles = StyleSheet.create({
  head: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
  },
  title: { fontSize: 25, fontWeight: '800', color: colors.text1 },
  text: mintType.body,
  figures: { flexDirection: 'row', flexWrap: 'wrap', gap: 10, marginTop: 16 },
  heading: { ...mintType.h2, marginTop: 24, marginBottom: 12 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 10, marginBottom: 6 },
  tag: {
    paddingHorizontal: 9,
    paddingVertical: 6,
    borderRadius: 9,
    overflow: 'hidden',
    fontSize: 13,
    fontWeight: '800',
    color: colors.greenVal,
    backgroundColor: colors.greenBg,
  },
  grow: { flex: 1 },
  name: mintType.name,
  bars: { flexDirection: 'row', gap: 6, marginVertical: 12 },
  bar: { flex: 1, height: 6, borderRadius: 3, backgroundColor: colors.border },
  passed: { backgroundColor: colors.green },
  pay: { fontSize: 13, fontWeight: '600', color: colors.text2 },
  number: { fontSize: 20, fontWeight: '800', color: colors.greenVal },
  tiles: { flexDirection: 'row', flexWrap: 'wrap', marginHorizontal: -6 },
  tile: { paddingHorizontal: 6 },
});

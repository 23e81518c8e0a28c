/*
 * Renders the course catalogue as one list whose rows are a flat mix of headings, cards and
 * section ends. Courses and headline figures load separately; `rowsOf` turns the courses and the
 * current filter into rows, and a switch on `kind` picks the component for each. The search text
 * and the topic are held here, so the search box, the topic picker and the clear action all change
 * the same filter, and the rows are worked out again on the next render.
 */
import { useState } from 'react';
import { courseRepository } from '@/member-frame/data/courses';
import { Screen } from '@/member-frame/kit';
import { List } from '@/member-frame/kit/List';
import { useCached } from '@/member-frame/kit/useCached';
import type { ScreenProps } from '@/utils/routes';
import { Figures } from './list/Figures';
import { ListTop } from './list/ListTop';
import { PathwayCard } from './list/PathwayCard';
import { PathwaysEnd, PathwaysHead } from './list/Pathways';
import { rowsOf } from './list/rows';
import { SkillCard } from './list/SkillCard';
import { NoSkills, SkillsEnd, SkillsHead } from './list/Skills';

type Props = Pick<ScreenProps, 'onNavigate'>;

const NO_COURSES = {
  title: 'No courses available',
  hint: 'Courses are being published. Check back shortly.',
};

/** Lists all courses: the pathways for agents, and the skills courses by topic. */
export default function V1Courses({ onNavigate: go }: Props) {
  const load = useCached('courses', courseRepository.list, []);
  const stats = useCached('figures', courseRepository.stats, []);
  const [search, setSearch] = useState('');
  const [topic, setTopic] = useState('');
  // Before the courses arrive an empty array goes in, so the rows can be built on every render
  // without a separate loading case.
  const rows = rowsOf(load.data ?? [], { search, topic });
  const openCourse = (courseId: number) => go('community-course', { courseId });
  // Replaces the courses' own `refresh` in what the list receives, so that one refresh reloads the
  // figures as well.
  const refresh = () => {
    load.refresh();
    stats.refresh();
  };
  return (
    <Screen scroll={false}>
      <List
        load={{ ...load, refresh }}
        rows={rows}
        keyOf={({ key }) => key}
        header={
          <>
            <ListTop onCertification={() => go('community-certification')} />
            <Figures load={stats} />
          </>
        }
        search={{ value: search, onChange: setSearch, placeholder: 'Search courses or industries' }}
        empty={NO_COURSES}
      >
        {(row) => {
          switch (row.kind) {
            case 'pathways':
              return <PathwaysHead />;
            case 'pathway':
              return <PathwayCard pathway={row.pathway} onOpen={openCourse} />;
            case 'pathways end':
              return <PathwaysEnd />;
            case 'skills':
              return <SkillsHead topics={row.topics} topic={topic} onTopic={setTopic} />;
            case 'skill':
              return <SkillCard course={row.course} onOpen={openCourse} />;
            case 'no skills':
              return (
                <NoSkills
                  query={row.query}
                  onClear={() => {
                    // Both parts of the filter are reset, because either one left in place could
                    // still hide every skills course.
                    setSearch('');
                    setTopic('');
                  }}
                />
              );
            case 'skills end':
              return <SkillsEnd />;
          }
        }}
      </List>
    </Screen>
  );
}

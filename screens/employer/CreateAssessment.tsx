/*
 * Describes a planned assessment builder on a FeaturePage, using fixed text with no data or state.
 * The four features are written out directly as children under one heading.
 */
import type { ScreenProps } from '@/utils/routes';
import { Feature, FeatureHeading, FeaturePage } from './FeaturePage';

type Props = Pick<ScreenProps, 'onNavigate' | 'onBack'>;

/**
 * Both navigation props are needed only because FeaturePage receives them through the spread. The
 * attributes after it win over a prop of the same name, so a caller cannot change the page's
 * wording.
 */
export default function CreateAssessmentScreen(props: Props) {
  return (
    <FeaturePage
      {...props}
      symbol="📋"
      title="Employer Assessments"
      text="Build custom quizzes to screen candidates by skill level, powered by Brivano's verified question bank."
    >
      <FeatureHeading title="What you will get" />
      <Feature
        symbol="🎯"
        label="Custom Assessments"
        text="Choose skill categories, difficulty, number of questions, and time limits"
      />
      <Feature
        symbol="📊"
        label="Candidate Analytics"
        text="View scores, pass rates, and detailed performance breakdowns per candidate"
      />
      <Feature
        symbol="🔗"
        label="Shareable Invite Links"
        text="Generate unique links to send to candidates via email, WhatsApp, or social media"
      />
      <Feature
        symbol="🏆"
        label="Auto-Ranking"
        text="Candidates are automatically ranked by score — top performers highlighted"
      />
    </FeaturePage>
  );
}

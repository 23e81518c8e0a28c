import type { ScreenProps } from '../../utils/routes';
import { Feature, FeatureHeading, FeaturePage } from './FeaturePage';

type Props = Pick<ScreenProps, 'onNavigate' | 'onBack'>;

export default function CreateAssessmentScreen(props: Props) {
  return (
    <FeaturePage
      {...props}
      sign="📋"
      title="Employer Assessments"
      text="Build custom quizzes to screen candidates by skill level, powered by Brivano's verified question bank."
    >
      <FeatureHeading title="What you will get" />
      <Feature
        sign="🎯"
        label="Custom Assessments"
        text="Choose skill categories, difficulty, number of questions, and time limits"
      />
      <Feature
        sign="📊"
        label="Candidate Analytics"
        text="View scores, pass rates, and detailed performance breakdowns per candidate"
      />
      <Feature
        sign="🔗"
        label="Shareable Invite Links"
        text="Generate unique links to send to candidates via email, WhatsApp, or social media"
      />
      <Feature
        sign="🏆"
        label="Auto-Ranking"
        text="Candidates are automatically ranked by score — top performers highlighted"
      />
    </FeaturePage>
  );
}

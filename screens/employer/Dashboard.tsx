import type { ScreenProps } from '../../utils/routes';
import { Feature, FeatureHeading, FeaturePage } from './FeaturePage';

type Props = Pick<ScreenProps, 'onNavigate' | 'onBack'>;

export default function EmployerDashboardScreen(props: Props) {
  return (
    <FeaturePage
      {...props}
      sign="🏢"
      title="Employer Portal"
      text="We're working hard to bring you this exciting new feature. Stay tuned for updates!"
    >
      <FeatureHeading title="What you will get" />
      <Feature
        sign="🔍"
        label="Find Talent"
        text="Search skill-verified candidates by category, level, and location"
      />
      <Feature
        sign="📋"
        label="Branded Assessments"
        text="Launch branded challenges to evaluate candidates at scale"
      />
      <Feature
        sign="📊"
        label="Analytics Dashboard"
        text="Track applications, task submissions, and hiring metrics"
      />
      <Feature
        sign="✅"
        label="Verified Badge"
        text="Get verified to build trust and attract more applicants"
      />
    </FeaturePage>
  );
}

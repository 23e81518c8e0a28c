/*
 * Shows employers a preview of the portal, with no data or actions of its own. FeaturePage
 * supplies the frame, the status pills and the buttons, and the heading and four features below
 * are passed to it as children.
 */
import type { ScreenProps } from '@/utils/routes';
import { Feature, FeatureHeading, FeaturePage } from './FeaturePage';

type Props = Pick<ScreenProps, 'onNavigate' | 'onBack'>;

/**
 * The spread hands on both callbacks, which FeaturePage needs for its back link and its two
 * buttons.
 */
export default function EmployerDashboardScreen(props: Props) {
  return (
    <FeaturePage
      {...props}
      symbol="🏢"
      title="Employer Portal"
      text="We're working hard to bring you this exciting new feature. Stay tuned for updates!"
    >
      <FeatureHeading title="What you will get" />
      <Feature
        symbol="🔍"
        label="Find Talent"
        text="Search skill-verified candidates by category, level, and location"
      />
      <Feature
        symbol="📋"
        label="Branded Assessments"
        text="Launch branded challenges to evaluate candidates at scale"
      />
      <Feature
        symbol="📊"
        label="Analytics Dashboard"
        text="Track applications, task submissions, and hiring metrics"
      />
      <Feature
        symbol="✅"
        label="Verified Badge"
        text="Get verified to build trust and attract more applicants"
      />
    </FeaturePage>
  );
}

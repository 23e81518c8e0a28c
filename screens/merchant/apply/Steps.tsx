/*
 * Loads the application and decides what the member sees for the requested step. An editable
 * application opens the form, one that can't be changed gets a notice instead, and otherwise the
 * page shows the state of loading or an offer to start.
 */
import { Text } from 'react-native';
import { Async, Button, Card } from '@/member-frame/kit';
import { pullToRefresh, useAsync } from '@/member-frame/kit/useAsync';
import { space, type } from '@/theme/tokens';
import { number } from '@/utils/json';
import type { ScreenProps } from '@/utils/routes';
import { ApplyScreen } from './ApplyScreen';
import { applyApi, isEditable, LAST_STEP } from './calls';
import { NothingToDo } from './NothingToDo';
import { StepForm } from './StepForm';
import { StepPage } from './StepPage';

type Props = Pick<ScreenProps, 'params' | 'onNavigate' | 'onBack'>;

/** One step of the application. Each step is a screen of its own, and loads what was saved. */
export default function MerchantApplySteps({ params, onNavigate, onBack }: Props) {
  // Keeps the step within 1 to LAST_STEP whatever the route says: 2.9 becomes 2, 40 becomes 11,
  // and 0 or NaN falls back to 1.
  const step = Math.min(LAST_STEP, Math.max(1, Math.trunc(number(params.step)) || 1));
  const load = useAsync(applyApi.get, []);
  const { application, categories = [] } = load.data ?? {};
  if (application && !isEditable(application)) {
    return (
      <ApplyScreen onBack={onBack} refresh={pullToRefresh(load)}>
        <NothingToDo onNavigate={onNavigate} />
      </ApplyScreen>
    );
  }
  if (application) {
    return (
      <StepForm
        step={step}
        fromChanges={Boolean(params.fromChanges)}
        application={application}
        categories={categories}
        onNavigate={onNavigate}
        onBack={onBack}
      />
    );
  }
  // Reached while loading, after a failure, or without an application. Async must tell these
  // apart, so that a failed load doesn't invite the member to start again.
  return (
    <StepPage step={step} onBack={onBack}>
      <Async load={load}>
        {() => (
          <Card style={{ gap: space.md }}>
            <Text style={type.body}>Start your application first.</Text>
            <Button title="Start" onPress={() => onNavigate('merchant-apply-intro')} />
          </Card>
        )}
      </Async>
    </StepPage>
  );
}

import { Text } from 'react-native';
import { Button, Card } from '../../../member-frame/kit';
import { space, type } from '../../../theme/tokens';
import type { Navigate } from '../../../utils/routes';

/** The application is with the reviewers, or through. */
export const NothingToDo = ({ onNavigate }: { onNavigate: Navigate }) => (
  <Card style={{ gap: space.md, marginTop: space.sm }}>
    <Text role="heading" aria-level={2} style={type.body}>
      Nothing is waiting for you.
    </Text>
    <Button title="Application status" onPress={() => onNavigate('merchant-application-status')} />
  </Card>
);

import { Button, Card, Heading } from '@/member-frame/kit';
import { space, type } from '@/theme/tokens';
import type { Navigate } from '@/utils/routes';

/** Shown while the member can't change the application. */
export const NothingToDo = ({ onNavigate }: { onNavigate: Navigate }) => (
  <Card style={{ gap: space.md, marginTop: space.sm }}>
    <Heading style={type.body}>Nothing is waiting for you.</Heading>
    <Button title="Application status" onPress={() => onNavigate('merchant-application-status')} />
  </Card>
);

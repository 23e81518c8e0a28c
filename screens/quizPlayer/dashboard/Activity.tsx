/*
 * Lists the attempts it is given, uncut and with their dates, or invites the member to play if
 * there are none.
 */
import { Button, EmptyState } from '@/member-frame/kit';
import { AttemptRow } from './AttemptRow';
import type { TabProps } from './tab';

export function Activity({ figures: { attempts }, onNavigate: go }: TabProps) {
  // The order is kept as received; an attempt without an id is keyed by its position.
  if (attempts.length > 0) {
    return attempts.map((attempt, index) => (
      <AttemptRow key={attempt.id || index} attempt={attempt} hasDate />
    ));
  }
  return (
    <EmptyState
      emoji="🎮"
      title="No activity yet."
      hint="Play quizzes to build your history!"
      action={<Button title="Start Playing" onPress={() => go('explore')} />}
    />
  );
}

/*
 * Frames a squad screen with a fixed title, a refresh handler and a row of figures, and puts the
 * caller's children below them.
 */
import type { ReactNode } from 'react';
import { Figures } from '@/member-frame/kit/mint/Figures';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import type { Pull } from '@/member-frame/kit/useAsync';
import { colors } from '@/theme/colors';

interface SquadPageProps {
  /** In US dollars. Undefined while it isn't known. */
  fee?: number;
  refresh?: Pull;
  children: ReactNode;
}

/**
 * The entry figure is left out while the fee is undefined, and also for 0, so "0 USD" doesn't
 * appear.
 */
export function SquadPage({ fee, refresh, children }: SquadPageProps) {
  return (
    <MintPage
      title="Squad Pool"
      subtitle="Team up with friends. Pool your entry, split the prize!"
      refresh={refresh}
    >
      <Figures
        figures={[
          ...(fee ? [{ label: 'ENTRY / PERSON', value: `${fee} USD` }] : []),
          { label: 'REWARDS', value: 'Top 3', color: colors.greenVal },
          { label: 'PRIZES', value: '🏆' },
        ]}
      />
      {children}
    </MintPage>
  );
}

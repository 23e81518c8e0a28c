import type { ReactNode } from 'react';
import { PageTitle, Screen } from '@/member-frame/kit';
import { Eyebrow } from '@/member-frame/kit/portal/Eyebrow';
import type { Pull } from '@/member-frame/kit/useAsync';

interface ApplyScreenProps {
  onBack: () => void;
  refresh: Pull;
  footer?: ReactNode;
  children: ReactNode;
}

/** The frame of the pages before and after the steps of the application. */
export const ApplyScreen = ({ onBack, ...page }: ApplyScreenProps) => (
  <Screen
    head={<PageTitle title="" onBack={onBack} right={<Eyebrow text="SELL ON BRIVANO" />} />}
    {...page}
  />
);

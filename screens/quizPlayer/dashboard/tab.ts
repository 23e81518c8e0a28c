/*
 * What a dashboard tab is given: the figures to show and a way to other pages.
 */
import type { Dashboard } from '@/member-frame/data/dashboard';
import type { Navigate } from '@/utils/routes';

export interface TabProps {
  figures: Dashboard;
  onNavigate: Navigate;
}

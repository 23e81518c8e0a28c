import { area } from '@/local-server/kernel/area';
import { type Agent, panelRoutes } from './agents';
import { featureRoutes } from './features';
import { type Mark, suiteRoutes } from './suites';

declare module '@/local-server/kernel/world' {
  interface State {
    operator: {
      agents: Agent[];
      /** Agents and members who no longer get a share of their pools. */
      dropped: number[];
      /** What testers found: the latest result of each tester for each step. */
      marks: Mark[];
    };
  }
}

/** Other tools of staff: figures and agents, the feature map, and manual tests. */
export default area({
  seed: () => ({ operator: { agents: [], dropped: [], marks: [] } }),
  rpcRoutes: { ...panelRoutes, ...featureRoutes, ...suiteRoutes },
});

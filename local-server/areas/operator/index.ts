import { area } from '../../kernel/area';
import { type Agent, panelRoutes } from './agents';
import { featureRoutes } from './features';
import { type Mark, suiteRoutes } from './suites';

declare module '../../kernel/world' {
  interface State {
    operator: {
      agents: Agent[];
      /** Agents and members whose pools bring them no share any more. */
      dropped: number[];
      /** What testers found: the latest mark of each for a step. */
      marks: Mark[];
    };
  }
}

/** The tools beside the staff console: figures and agents, the map of features, tests by hand. */
export default area({
  seed: () => ({ operator: { agents: [], dropped: [], marks: [] } }),
  routes: { ...panelRoutes, ...featureRoutes, ...suiteRoutes },
});

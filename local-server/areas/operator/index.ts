import { area } from '../../kernel/area';
import { type Agent, panelRoutes, seededAgents } from './agents';
import { featureRoutes } from './features';
import { type Mark, suiteRoutes } from './suites';

declare module '../../kernel/world' {
  interface State {
    operator: {
      agents: Agent[];
      /** What testers found: the latest mark of each for a step. */
      marks: Mark[];
    };
  }
}

/** The tools beside the staff console: figures and agents, the map of features, tests by hand. */
export default area({
  seed: () => ({ operator: { agents: seededAgents(), marks: [] } }),
  routes: { ...panelRoutes, ...featureRoutes, ...suiteRoutes },
});

import { area } from '../../kernel/area';
import { applying } from './applying';
import { employing } from './employing';
import { finding } from './finding';
import { settle } from './life';
import { posting } from './posting';
import { proofPages } from './proofs';
import { reviewing } from './reviewing';
import { seedTasks, taskHistory } from './seeds';
import { working } from './working';

export default area({
  seed: seedTasks,
  past: taskHistory,
  routes: { ...finding, ...applying, ...working, ...reviewing, ...posting, ...employing },
  pages: proofPages,
  // Before every call: the wallet and the inbox tell of it too.
  catchUp: settle,
});

import { area } from '@/local-server/kernel/area';
import { textParam } from '@/local-server/kernel/params';
import { member } from '@/local-server/kernel/routes';

interface Application {
  userId: number;
  company: string;
  contact: string;
  industry: string;
  size: string;
}

declare module '@/local-server/kernel/world' {
  interface State {
    /** Applications for an employer's account: the latest one of each member. */
    employerApplications: Application[];
  }
}

export default area({
  seed: () => ({ employerApplications: [] }),
  rpcRoutes: {
    // Accept incomplete forms: no field is required, and a refusal would lose what the member
    // entered.
    '/employer/register/submit': member(({ world, caller }, params) => {
      const application = {
        userId: caller.id,
        company: textParam(params, 'company', 200),
        contact: textParam(params, 'contact', 200),
        industry: textParam(params, 'industry', 60),
        size: textParam(params, 'size', 20),
      };
      const { employerApplications: applications } = world.state;
      world.state.employerApplications = [
        ...applications.filter(({ userId }) => userId !== caller.id),
        application,
      ];
      return { success: true };
    }),
  },
});

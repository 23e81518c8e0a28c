import { api } from '@/api/backend';
import { numberAsSent, numberFrom, numberOr, recordOf, textFrom } from '@/api/fields';
import { rowsIn } from '@/member-frame/data/unwrap';

const toEmployerPosting = recordOf({
  id: numberFrom('id'),
  name: textFrom('name'),
  state: textFrom('state'),
  payType: textFrom('pay_type'),
  category: textFrom('category_name'),
  tier: (wire) => textFrom('gate_tier')(wire).toUpperCase(),
  applicants: numberOr('applicant_count', 0),
  spots: numberOr('task_spots', 0),
  /** In dollars. Undefined if the server sent no amount. */
  payout: numberAsSent('task_payout'),
});

export type EmployerPosting = ReturnType<typeof toEmployerPosting>;

/** Returns all tasks that the member has posted. Older servers have them at another path. */
export async function listPostings(): Promise<EmployerPosting[]> {
  const reply = await api
    .read('/api/employer/my-postings')
    .catch(() => api.read('/api/tasks/my-posted'));
  return rowsIn(reply, 'tasks').map(toEmployerPosting);
}

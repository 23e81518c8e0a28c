import { api } from '../../api/backend';
import { count, countOr, measure, recordOf, words } from '../../api/fields';
import { rowsIn } from '../../member-frame/data/unwrap';

const toEmployerPosting = recordOf({
  id: count('id'),
  name: words('name'),
  state: words('state'),
  payType: words('pay_type'),
  category: words('category_name'),
  tier: (wire) => words('gate_tier')(wire).toUpperCase(),
  applicants: countOr('applicant_count', 0),
  spots: countOr('task_spots', 0),
  /** In dollars. Undefined if the server sent no amount. */
  payout: measure('task_payout'),
});

export type EmployerPosting = ReturnType<typeof toEmployerPosting>;

/** Returns all tasks that the member has posted. Older servers have them at another path. */
export async function listPostings(): Promise<EmployerPosting[]> {
  const reply = await api
    .read('/api/employer/my-postings')
    .catch(() => api.read('/api/tasks/my-posted'));
  return rowsIn(reply, 'tasks').map(toEmployerPosting);
}

import { text, type Wire } from '../../utils/json';
import { kindOf } from './pictures';
import { Refusal } from './routes';

const PDF = '25504446';

/** The name of a paper that was sent. Nobody opens them here, so nothing else is kept of it. */
export function documentName({ name, data }: Wire, mostMb: number): string {
  const content = text(data);
  if ((content.length * 3) / 4 > mostMb * 1024 * 1024) {
    throw new Refusal('too_large', `Choose a file under ${mostMb} MB.`);
  }
  const start = Buffer.from(content.slice(0, 16), 'base64').toString('hex');
  if (!kindOf(start) && !start.startsWith(PDF)) {
    throw new Refusal('invalid_file', 'That file is no photo or PDF. Choose another one.');
  }
  return text(name).slice(0, 200) || 'document';
}

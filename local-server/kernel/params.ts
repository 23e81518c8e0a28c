import type { Wire } from '../../utils/json';
import { LONGEST } from '../../utils/longest';
import { isEmail } from '../../utils/typed';
import { isPlain } from './plain';
import { Refusal } from './routes';

/** Readers for params from outside: the right type within its limits, or a refusal in words. */

export function textParam(params: Wire, name: string, longest: number = LONGEST.text): string {
  const value = params[name];
  if (value === undefined || value === null) return '';
  if (typeof value !== 'string') throw new Refusal('invalid_params', `"${name}" must be a text.`);
  if (value.length > longest) {
    const most = longest.toLocaleString('en');
    throw new Refusal('too_long', `That text is too long. It can have ${most} characters at most.`);
  }
  return value.trim();
}

/** A text that may not be missing or empty. */
export function neededText(params: Wire, name: string, longest: number = LONGEST.text): string {
  const value = textParam(params, name, longest);
  if (!value) throw new Refusal('invalid_params', `"${name}" is needed.`);
  return value;
}

/** A password as typed: spaces at its ends count. */
export function secretParam(params: Wire, name: string): string {
  const value = params[name];
  if (typeof value !== 'string') return '';
  if (value.length > 200) throw new Refusal('That password is too long.');
  return value;
}

export function numberParam(params: Wire, name: string): number | undefined {
  const value = params[name];
  if (value === undefined || value === null || value === '') return undefined;
  const read = typeof value === 'string' ? Number(value) : value;
  if (typeof read !== 'number' || !Number.isFinite(read)) {
    throw new Refusal('invalid_params', `"${name}" must be a number.`);
  }
  return read;
}

/** A whole number such as an id; 0 when it is missing, which names nothing. */
export function idParam(params: Wire, name: string): number {
  const value = numberParam(params, name) ?? 0;
  const isOdd = isPlain() && typeof params[name] === 'string';
  if (isOdd || !Number.isInteger(value))
    throw new Refusal('invalid_params', `"${name}" must be an id.`);
  return value;
}

/** The id that a path names, where it is a text for every server. */
export const pathId = ({ id }: Readonly<Record<string, string>>): number =>
  idParam({ id: Number(id) }, 'id');

/** A page of a list: where it starts and how many it holds. */
export function pageParams(params: Wire, usual: number): { offset: number; limit: number } {
  const limit = Math.trunc(numberParam(params, 'limit') ?? usual);
  const offset = Math.trunc(numberParam(params, 'offset') ?? 0);
  return { offset: Math.max(0, offset), limit: Math.min(Math.max(1, limit), 200) };
}

/** The page of a list that is asked for by its number, from 1 on. */
export function pageOf<T>(params: Wire, rows: readonly T[], usual: number) {
  const { limit } = pageParams(params, usual);
  const page = Math.max(1, Math.trunc(numberParam(params, 'page') ?? 1));
  const pages = Math.max(1, Math.ceil(rows.length / limit));
  return { page, pages, shown: rows.slice((page - 1) * limit, page * limit) };
}

/** One of a few texts. */
export function choiceParam<T extends string>(
  params: Wire,
  name: string,
  choices: readonly T[],
): T {
  const found = choices.find((choice) => choice === params[name]);
  // "" can be a choice.
  if (found === undefined)
    throw new Refusal('invalid_params', `"${name}" must be one of ${choices.join(', ')}.`);
  return found;
}

export function emailIn(typed: string): string {
  const email = typed.toLowerCase();
  if (!isEmail(email)) throw new Refusal('That email address does not look right.');
  return email;
}

import type { Wire } from '@/utils/json';
import { MAX_LENGTHS } from '@/utils/maxLengths';
import { nameProblem } from '@/utils/nameProblem';
import { isEmail } from '@/utils/typed';
import { isPlain } from './plain';
import { Refusal } from './routes';

/**
 * These functions read params that callers send. They return the right type within its limits, or
 * throw a `Refusal`.
 */

/** Names, titles, questions and options have one line, even if a caller sends more. */
const HAS_ONE_LINE = /(?:name|title|question|option(?:_[ab])?)$/;

export function textParam(
  params: Wire,
  name: string,
  maxLength: number = MAX_LENGTHS.text,
): string {
  const value = params[name];
  if (value === undefined || value === null) return '';
  if (typeof value !== 'string') throw new Refusal('invalid_params', `"${name}" must be a text.`);
  if (value.length > maxLength) {
    const max = maxLength.toLocaleString('en');
    throw new Refusal('too_long', `That text is too long. It can have up to ${max} characters.`);
  }
  const text = HAS_ONE_LINE.test(name)
    ? value.replace(/[\n\v\f\r\u0085\u2028\u2029]+/g, ' ')
    : value;
  return text.trim();
}

/** Reads a text that must not be missing or empty. */
export function requiredText(
  params: Wire,
  name: string,
  maxLength: number = MAX_LENGTHS.text,
): string {
  const value = textParam(params, name, maxLength);
  if (!value) throw new Refusal('invalid_params', `"${name}" is required.`);
  return value;
}

/** Reads a password exactly as typed, including spaces at its ends. */
export function secretParam(params: Wire, name: string): string {
  const value = params[name];
  if (typeof value !== 'string') return '';
  if (value.length > 200) throw new Refusal('That password is too long.');
  return value;
}

export function numberParam(params: Wire, name: string): number | undefined {
  const value = params[name];
  if (value === undefined || value === null || value === '') return undefined;
  const result = typeof value === 'string' ? Number(value) : value;
  if (typeof result !== 'number' || !Number.isFinite(result)) {
    throw new Refusal('invalid_params', `"${name}" must be a number.`);
  }
  return result;
}

/** Reads an id. Returns 0 if it is missing: nothing has this id. */
export function idParam(params: Wire, name: string): number {
  const value = numberParam(params, name) ?? 0;
  const isWrongType = isPlain() && typeof params[name] === 'string';
  if (isWrongType || !Number.isInteger(value))
    throw new Refusal('invalid_params', `"${name}" must be an id.`);
  return value;
}

/** Reads the id in a path, where ids are always text. */
export const pathId = ({ id }: Readonly<Record<string, string>>): number =>
  idParam({ id: Number(id) }, 'id');

/** Reads which part of a list is wanted: where it starts, and how many entries it has. */
export function pageParams(params: Wire, defaultLimit: number): { offset: number; limit: number } {
  const limit = Math.trunc(numberParam(params, 'limit') ?? defaultLimit);
  const offset = Math.trunc(numberParam(params, 'offset') ?? 0);
  return { offset: Math.max(0, offset), limit: Math.min(Math.max(1, limit), 200) };
}

/** Returns a page of a list by its number, starting at 1. */
export function pageOf<T>(params: Wire, rows: readonly T[], defaultLimit: number) {
  const { limit } = pageParams(params, defaultLimit);
  const page = Math.max(1, Math.trunc(numberParam(params, 'page') ?? 1));
  const pageCount = Math.max(1, Math.ceil(rows.length / limit));
  return { page, pageCount, rows: rows.slice((page - 1) * limit, page * limit) };
}

/** Reads a text that must be one of `choices`. */
export function choiceParam<T extends string>(
  params: Wire,
  name: string,
  choices: readonly T[],
): T {
  const match = choices.find((choice) => choice === params[name]);
  // Not `!match`, because "" can be a choice.
  if (match === undefined)
    throw new Refusal('invalid_params', `"${name}" must be one of ${choices.join(', ')}.`);
  return match;
}

/** Returns a name that others will see. Throws if it could pass for our staff. */
export function validName(name: string, isGroup = false): string {
  const problem = nameProblem(name, isGroup);
  if (problem) throw new Refusal(problem, problem);
  return name;
}

export function validEmail(text: string): string {
  const email = text.toLowerCase();
  if (!isEmail(email)) throw new Refusal('That email address does not look right.');
  return email;
}

import { shortDate, shortDateAndTime } from '../utils/dates';
import {
  firstFilled,
  firstPresent,
  idSent,
  isRecord,
  list,
  maybeNumber,
  number,
  record,
  records,
  text,
  type Wire,
} from '../utils/json';
import { serverTime } from '../utils/time';
import { mediaUrl } from './media';
import type { Id } from './methods/row';

/**
 * Reads one field of a record from the server's JSON. The functions below take the path of the
 * value ("rating.average"), or several, best first. They replace unusable values, so any JSON
 * becomes a valid record.
 */
type Field<T> = (wire: Wire) => T;

type Names = string | readonly string[];

// biome-ignore lint/suspicious/noExplicitAny: each field has a type of its own
type Fields = Record<string, Field<any>>;

type Read<F extends Fields> = { [K in keyof F]: ReturnType<F[K]> };

type OptionalKey<T> = { [K in keyof T]-?: undefined extends T[K] ? K : never }[keyof T];

/** Fields that can be `undefined` are optional. */
type RecordOf<T> = { [K in Exclude<keyof T, OptionalKey<T>>]: T[K] } & {
  [K in OptionalKey<T>]?: T[K];
};

export function recordOf<F extends Fields>(fields: F): (data?: unknown) => RecordOf<Read<F>> {
  const entries = Object.entries(fields);
  return (data) => {
    const wire = record(data);
    const values = entries.map(([key, read]) => [key, read(wire)] as const);
    // Missing fields are left out, so a partial record can be spread over a complete one.
    return Object.fromEntries(values.filter(([, value]) => value !== undefined)) as RecordOf<
      Read<F>
    >;
  };
}

function reader(names: Names): (wire: Wire) => unknown[] {
  const paths = [names].flat().map((name) => name.split('.'));
  return (wire) => paths.map((path) => path.reduce<unknown>(memberOf, wire));
}

function memberOf(value: unknown, name: string): unknown {
  return isRecord(value) ? value[name] : Array.isArray(value) ? value[Number(name)] : undefined;
}

/** A number. `otherwise` if it is missing, and 0 for 0, false and "". */
export function numberFrom(names: Names, otherwise = 0): Field<number> {
  const values = reader(names);
  return (wire) => number(firstPresent(...values(wire), otherwise) || 0, otherwise);
}

/** A number. `otherwise` if it is missing or 0. */
export function numberOr(names: Names, otherwise: number): Field<number> {
  const values = reader(names);
  return (wire) => number(firstFilled(...values(wire)), otherwise);
}

/** A number. `undefined` if it is missing or false. */
export function maybeNumberFrom(names: Names): Field<number | undefined> {
  const values = reader(names);
  return (wire) =>
    values(wire)
      .map(maybeNumber)
      .find((value) => value !== undefined);
}

/**
 * An id that is only sent back to its server, so it stays a number or a text. 0 if there is none.
 */
export function anyId(names: Names): Field<Id> {
  const values = reader(names);
  return (wire) => idSent(firstPresent(...values(wire)));
}

/** A number. `undefined` if it is missing or was sent as text. */
export function measure(names: Names): Field<number | undefined> {
  const values = reader(names);
  return (wire) => values(wire).find((value) => typeof value === 'number');
}

export function textFrom(names: Names, otherwise = ''): Field<string> {
  const values = reader(names);
  return (wire) => text(firstFilled(...values(wire))) || otherwise;
}

export function maybeTextFrom(names: Names): Field<string | undefined> {
  const read = textFrom(names);
  return (wire) => read(wire) || undefined;
}

/** A text, which may be empty. `undefined` if the server sent no text. */
export function textAsSent(name: string): Field<string | undefined> {
  return ({ [name]: value }) => (typeof value === 'string' ? value : undefined);
}

/** A time as members read it, such as "5 Mar, 14:05". A text that isn't a time stays as it is. */
export function shownTime(names: Names, otherwise = ''): Field<string> {
  const read = textFrom(names, otherwise);
  return (wire) => {
    const time = read(wire);
    const ms = serverTime(time);
    if (Number.isNaN(ms)) return time;
    return time.length > 10 ? shortDateAndTime(ms) : shortDate(ms);
  };
}

/** One of these words. Any other value becomes the first one. */
export function oneOf<const Word extends string>(name: string, first: Word, ...others: Word[]) {
  return (wire: Wire): Word => others.find((word) => word === wire[name]) ?? first;
}

export function flag(name: string): Field<boolean> {
  return (wire) => Boolean(wire[name]);
}

/** True or false. `undefined` if the server sent neither. */
export function maybeFlag(name: string): Field<boolean | undefined> {
  return ({ [name]: value }) => (typeof value === 'boolean' ? value : undefined);
}

/** True unless the server sent false. */
export function unlessFalse(name: string): Field<boolean> {
  return (wire) => wire[name] !== false;
}

/** The full address of a picture or a file. `undefined` if there is none. */
export function media(names: Names): Field<string | undefined> {
  const read = textFrom(names);
  return (wire) => mediaUrl(read(wire));
}

/** A record inside the record. `undefined` if there is none. */
export function nested<T>(name: string, read: (data: Wire) => T): Field<T | undefined> {
  return ({ [name]: value }) => (isRecord(value) ? read(value) : undefined);
}

export function listOf<T>(name: string, read: (data: Wire) => T): Field<T[]> {
  return (wire) => records(wire[name]).map((sent) => read(sent));
}

/** Like `listOf`, but `undefined` if the server sent no list. */
export function maybeListOf<T>(name: string, read: (data: Wire) => T): Field<T[] | undefined> {
  const rows = listOf(name, read);
  return (wire) => (Array.isArray(wire[name]) ? rows(wire) : undefined);
}

export function texts(name: string): Field<string[]> {
  return (wire) => list(wire[name]).map((entry) => text(entry));
}

/** Returns how many there are of each kind, by name. */
export const toCounts = (data: unknown): Readonly<Record<string, number>> =>
  Object.fromEntries(Object.entries(record(data)).map(([name, value]) => [name, number(value)]));

/** A picture that ships with the app. */
export type BuiltInPicture = number;

import { shortDate, shortDateAndTime } from '@/utils/dates';
import {
  firstFilled,
  firstPresent,
  isRecord,
  list,
  maybeNumber,
  number,
  record,
  records,
  text,
  toSentId,
  type Wire,
} from '@/utils/json';
import { serverTime } from '@/utils/time';
import { mediaUrl } from './media';
import type { Id } from './methods/route';

/**
 * Reads one field of a record from the server's JSON. The functions below take the path of the
 * value ("rating.average"), or several, best first. They replace unusable values, so any JSON
 * becomes a valid record.
 */
type Field<T> = (wire: Wire) => T;

type Paths = string | readonly string[];

// biome-ignore lint/suspicious/noExplicitAny: each field has a type of its own
type Fields = Record<string, Field<any>>;

type ValuesOf<F extends Fields> = { [K in keyof F]: ReturnType<F[K]> };

type OptionalKey<T> = { [K in keyof T]-?: undefined extends T[K] ? K : never }[keyof T];

/** Fields that can be `undefined` are optional. */
type RecordOf<T> = { [K in Exclude<keyof T, OptionalKey<T>>]: T[K] } & {
  [K in OptionalKey<T>]?: T[K];
};

export function recordOf<F extends Fields>(fields: F): (data?: unknown) => RecordOf<ValuesOf<F>> {
  const entries = Object.entries(fields);
  return (data) => {
    const wire = record(data);
    const values = entries.map(([key, read]) => [key, read(wire)] as const);
    // Missing fields are left out, so a partial record can be spread over a complete one.
    return Object.fromEntries(values.filter(([, value]) => value !== undefined)) as RecordOf<
      ValuesOf<F>
    >;
  };
}

function valuesReader(paths: Paths): (wire: Wire) => unknown[] {
  const splitPaths = [paths].flat().map((name) => name.split('.'));
  return (wire) => splitPaths.map((parts) => parts.reduce<unknown>(fieldOf, wire));
}

function fieldOf(value: unknown, name: string): unknown {
  return isRecord(value) ? value[name] : Array.isArray(value) ? value[Number(name)] : undefined;
}

/** A number. `otherwise` if it is missing, and 0 for 0, false and "". */
export function numberFrom(paths: Paths, otherwise = 0): Field<number> {
  const readValues = valuesReader(paths);
  return (wire) => number(firstPresent(...readValues(wire), otherwise) || 0, otherwise);
}

/** A number. `otherwise` if it is missing or 0. */
export function numberOr(paths: Paths, otherwise: number): Field<number> {
  const readValues = valuesReader(paths);
  return (wire) => number(firstFilled(...readValues(wire)), otherwise);
}

/** A number. `undefined` if it is missing or false. */
export function maybeNumberFrom(paths: Paths): Field<number | undefined> {
  const readValues = valuesReader(paths);
  return (wire) =>
    readValues(wire)
      .map(maybeNumber)
      .find((value) => value !== undefined);
}

/**
 * An id that is only sent back to its server, so it stays a number or a text. 0 if there is none.
 */
export function anyId(paths: Paths): Field<Id> {
  const readValues = valuesReader(paths);
  return (wire) => toSentId(firstPresent(...readValues(wire)));
}

/** A number. `undefined` if it is missing or was sent as text. */
export function numberAsSent(paths: Paths): Field<number | undefined> {
  const readValues = valuesReader(paths);
  return (wire) => readValues(wire).find((value) => typeof value === 'number');
}

export function textFrom(paths: Paths, otherwise = ''): Field<string> {
  const readValues = valuesReader(paths);
  return (wire) => text(firstFilled(...readValues(wire))) || otherwise;
}

export function maybeTextFrom(paths: Paths): Field<string | undefined> {
  const read = textFrom(paths);
  return (wire) => read(wire) || undefined;
}

/** A text, which may be empty. `undefined` if the server sent no text. */
export function textAsSent(name: string): Field<string | undefined> {
  return ({ [name]: value }) => (typeof value === 'string' ? value : undefined);
}

/** A time as members read it, such as "5 Mar, 14:05". A text that isn't a time stays as it is. */
export function timeTextFrom(paths: Paths, otherwise = ''): Field<string> {
  const read = textFrom(paths, otherwise);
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
export function media(paths: Paths): Field<string | undefined> {
  const read = textFrom(paths);
  return (wire) => mediaUrl(read(wire));
}

/** A record inside the record. `undefined` if there is none. */
export function nested<T>(name: string, read: (data: Wire) => T): Field<T | undefined> {
  return ({ [name]: value }) => (isRecord(value) ? read(value) : undefined);
}

export function listOf<T>(name: string, read: (data: Wire) => T): Field<T[]> {
  return (wire) => records(wire[name]).map((row) => read(row));
}

/** Like `listOf`, but `undefined` if the server sent no list. */
export function maybeListOf<T>(name: string, read: (data: Wire) => T): Field<T[] | undefined> {
  const readList = listOf(name, read);
  return (wire) => (Array.isArray(wire[name]) ? readList(wire) : undefined);
}

export function texts(name: string): Field<string[]> {
  return (wire) => list(wire[name]).map((entry) => text(entry));
}

/** Returns how many there are of each kind, by name. */
export const toCounts = (data: unknown): Readonly<Record<string, number>> =>
  Object.fromEntries(Object.entries(record(data)).map(([name, value]) => [name, number(value)]));

/** A picture that ships with the app. */
export type BuiltInPicture = number;

import { type RefObject, useRef, useState } from 'react';
import type { ScrollView } from 'react-native';
import type { Listed, Once } from '../once';
import { useAction } from '../useAction';
import { type Place, showPlace } from './showPlace';
import { type Lasts, useTyped } from './useTyped';

/** What is wrong with a field, in words; a field without words is well. */
export type Problems<Values> = { [Name in keyof Values]?: string | false };

/** Thrown by what sends a form when the server finds fault with single fields. */
export class FieldProblems<Values> extends Error {
  override name = 'FieldProblems';
  constructor(readonly problems: Problems<Values>) {
    super();
  }
}

interface FormOptions<Values, Reply, Entry extends Listed> {
  /** As in `useTyped`: what was typed is there again on the way back. Files in it take `useDropped`. */
  name: string;
  lasts?: Lasts;
  /** In the order in which the fields stand on the page. */
  initial: Values;
  /** What has to be mended before anything is sent. */
  check?: (values: Values) => Problems<Values>;
  /** As the work of `useAction`. */
  send: (values: Values) => Promise<Reply>;
  done?: (reply: Reply, asked: [Values]) => void;
  failure?: string;
  /** The title of an alert that tells of a failure, where the page has no place for the words. */
  alert?: string;
  /** As in `useAction`. */
  refused?: (error: unknown, asked: [Values]) => boolean | Promise<boolean>;
  /** As in `useAction`, for a form that makes something. */
  once?: Once<[Values], Reply, Entry>;
  /** More is to come: what was sent so far stays on the way back. */
  isPart?: boolean;
}

interface FieldProps<Value> {
  value: Value;
  onChange: (value: Value) => void;
  error: string | undefined;
  ref: (place: Place | null) => void;
}

interface TextProps extends Omit<FieldProps<string>, 'onChange'> {
  onChangeText: (typed: string) => void;
}

type Texts<Values> = {
  [Name in keyof Values]: Values[Name] extends string ? Name : never;
}[keyof Values];

/** The values of a form, what is wrong with them, and their one way to the server. */
export function useForm<
  Values extends object,
  Reply extends NonNullable<unknown>,
  Entry extends Listed = never,
>(options: FormOptions<Values, Reply, Entry>) {
  type Name = keyof Values;
  const [saved, setSaved] = useState(options.initial);
  const [values, setValues, forget] = useTyped(options.name, () => options.initial, options.lasts);
  const [problems, setProblems] = useState<Problems<Values>>({});
  const page = useRef<ScrollView>(null);
  const places = useRef(new Map<Name, Place>());
  const { busy, problem, run, clear } = useAction(attempt, {
    ...options,
    // What is found later may have been sent from another form.
    ...(!options.isPart && { typed: { now: options.once ? [values] : [], forget } }),
  });
  const changed = namesOf(values).some((name) => values[name] !== saved[name]);

  /** Tells the problems and goes to the first of them; answers whether there was one. */
  function show(found: Problems<Values>): boolean {
    setProblems(found);
    const first = namesOf(values).find((name) => found[name]);
    if (first === undefined) return false;
    showPlace(places.current.get(first), page.current);
    return true;
  }

  async function attempt(sent: Values): Promise<Reply> {
    try {
      return await options.send(sent);
    } catch (error) {
      if (error instanceof FieldProblems) show(error.problems);
      throw error;
    }
  }

  function change(some: Partial<Values>): void {
    setValues(some);
    setProblems((now) => without(now, namesOf(some as Values)));
    clear();
  }

  const field = <N extends Name>(name: N): FieldProps<Values[N]> => ({
    value: values[name],
    onChange: (value) => change({ [name]: value } as unknown as Partial<Values>),
    error: problems[name] || undefined,
    ref: (place) => {
      if (place) places.current.set(name, place);
      else places.current.delete(name);
    },
  });

  return {
    /** For `useLeave`, with `changed`: whether there is something to lose. */
    name: options.name,
    changed,
    values,
    /** For what isn't typed into a field of its own. */
    change,
    /** For a choice, a switch, an amount: `<Select {...form.field('ward')} />`. */
    field,
    /** For a text: `<Field {...form.text('name')} />`. */
    text: (name: Texts<Values>): TextProps => {
      const { onChange, ...props } = field(name) as unknown as FieldProps<string>;
      return { ...props, onChangeText: onChange };
    },
    busy,
    /** Why sending failed, where that is about no single field. */
    problem: Object.values(problems).some(Boolean) ? undefined : problem,
    submit: () => {
      if (!show(options.check?.(values) ?? {})) void run(values);
    },
    show,
    /** For the page, so that it can go to a problem. */
    scrollRef: page as RefObject<ScrollView | null>,
    /** For another way to save: nothing of what was typed comes back on the way back. */
    forget,
    /** These values are the server's, after a load or a save. */
    fill: (loaded: Values) => {
      setSaved(loaded);
      setValues(loaded);
      setProblems({});
    },
    /** The server has what was sent, and holds it so. What was changed meanwhile stays as it is. */
    accept: (sent: Values, held: Values) => {
      setSaved(held);
      setValues((now) => {
        const merged = { ...now };
        for (const name of namesOf(now)) if (now[name] === sent[name]) merged[name] = held[name];
        return merged;
      });
    },
  };
}

const namesOf = <Values extends object>(values: Values) => Object.keys(values) as (keyof Values)[];

function without<Values>(problems: Problems<Values>, names: (keyof Values)[]): Problems<Values> {
  const left = { ...problems };
  for (const name of names) delete left[name];
  return left;
}

import { useRef, useState } from 'react';
import type { ScrollView } from 'react-native';
import { sameContent } from '../../../utils/same';
import type { ListEntry, Once } from '../once';
import { useAction } from '../useAction';
import { type FieldView, showField } from './showField';
import { type DraftLifetime, useFormDraft } from './useFormDraft';

/** What is wrong with each field, as a text for the member. Fields without a text are fine. */
export type Problems<Values> = { [Name in keyof Values]?: string | false };

/** Thrown by `send` if the server rejects single fields. */
export class FieldProblems<Values> extends Error {
  override name = 'FieldProblems';
  constructor(readonly problems: Problems<Values>) {
    super();
  }
}

interface FormOptions<Values, Reply, Entry extends ListEntry> {
  /**
   * The name for `useFormDraft`: typed text is still there when the member goes back. Files in the
   * form need `useFileCleanup`.
   */
  name: string;
  lifetime?: DraftLifetime;
  /** In the order of the fields on the page: the page scrolls to the first problem. */
  initial: Values;
  /** Returns what the member has to correct before the form is sent. */
  check?: (values: Values) => Problems<Values>;
  /** Like `work` in `useAction`. */
  send: (values: Values) => Promise<Reply>;
  onDone?: (reply: Reply, args: [Values]) => void;
  failure?: string;
  /** The title of an alert about a failure, for pages that don't show `problem`. */
  alert?: string;
  /** As in `useAction`. */
  onFailure?: (error: unknown, args: [Values]) => boolean | Promise<boolean>;
  /** As in `useAction`, for a form that creates something. */
  once?: Once<[Values], Reply, Entry>;
  /** The form has further steps, so the text stays in it after it was sent. */
  hasMoreSteps?: boolean;
}

interface FieldProps<Value> {
  value: Value;
  onChange: (value: Value) => void;
  error: string | undefined;
  ref: (place: FieldView | null) => void;
}

interface TextProps extends Omit<FieldProps<string>, 'onChange'> {
  onChangeText: (text: string) => void;
}

type TextNames<Values> = {
  [Name in keyof Values]: Values[Name] extends string ? Name : never;
}[keyof Values];

/** Holds the values of a form, checks them and sends them. */
export function useForm<
  Values extends object,
  Reply extends NonNullable<unknown>,
  Entry extends ListEntry = never,
>(options: FormOptions<Values, Reply, Entry>) {
  type Name = keyof Values;
  const [lastSaved, setLastSaved] = useState(options.initial);
  const [values, setValues, forget] = useFormDraft(
    options.name,
    () => options.initial,
    options.lifetime,
  );
  const [problems, setProblems] = useState<Problems<Values>>({});
  const page = useRef<ScrollView>(null);
  const fieldViews = useRef(new Map<Name, FieldView>());
  const { busy, problem, run, clear } = useAction(sendValues, {
    ...options,
    // A result that is found later may belong to an earlier version of the form. Only delete the
    // typed text if it is what was sent.
    ...(!options.hasMoreSteps && { draft: { args: options.once ? [values] : [], forget } }),
  });
  const isChanged = namesOf(values).some((name) => values[name] !== lastSaved[name]);

  /** Shows the problems and scrolls to the first one. Returns whether there was one. */
  function showProblems(newProblems: Problems<Values>): boolean {
    setProblems(newProblems);
    const firstName = namesOf(values).find((name) => newProblems[name]);
    if (firstName === undefined) return false;
    showField(fieldViews.current.get(firstName), page.current);
    return true;
  }

  async function sendValues(sentValues: Values): Promise<Reply> {
    try {
      return await options.send(sentValues);
    } catch (error) {
      if (error instanceof FieldProblems) showProblems(error.problems);
      throw error;
    }
  }

  function changeValues(changes: Partial<Values>): void {
    setValues(changes);
    setProblems((previous) => withoutProblems(previous, namesOf(changes as Values)));
    clear();
  }

  const field = <N extends Name>(name: N): FieldProps<Values[N]> => ({
    value: values[name],
    onChange: (value) => changeValues({ [name]: value } as unknown as Partial<Values>),
    error: problems[name] || undefined,
    ref: (place) => {
      if (place) fieldViews.current.set(name, place);
      else fieldViews.current.delete(name);
    },
  });

  return {
    /** For `useLeave`, together with `isChanged`. */
    name: options.name,
    isChanged,
    values,
    /** For values without a field of their own. */
    change: changeValues,
    /** For a choice, a switch, an amount: `<Select {...form.field('ward')} />`. */
    field,
    /** For a text: `<Field {...form.text('name')} />`. */
    text: (name: TextNames<Values>): TextProps => {
      const { onChange, ...props } = field(name) as unknown as FieldProps<string>;
      return { ...props, onChangeText: onChange };
    },
    busy,
    /** Tells why sending failed, unless that is about single fields. */
    problem: Object.values(problems).some(Boolean) ? undefined : problem,
    submit: () => {
      if (!showProblems(options.check?.(values) ?? {})) void run(values);
    },
    showProblems,
    /** Pass this to the page, so that the form can scroll to a problem. */
    scrollRef: page,
    /** Call this after saving in another way, so that the typed text doesn't come back. */
    forget,
    /** Fills the form with the server's values, after a load or a save. */
    fill: (newValues: Values) => {
      setLastSaved(newValues);
      setValues(newValues);
      setProblems({});
    },
    /**
     * Takes over what the server has saved, which may differ from what was sent. Keeps what the
     * member has changed since.
     */
    accept: (sentValues: Values, savedValues: Values) => {
      setLastSaved(savedValues);
      setValues((current) => {
        const merged = { ...current };
        for (const name of namesOf(current)) {
          if (sameContent(current[name], sentValues[name])) merged[name] = savedValues[name];
        }
        return merged;
      });
    },
  };
}

const namesOf = <Values extends object>(values: Values) => Object.keys(values) as (keyof Values)[];

function withoutProblems<Values>(
  problems: Problems<Values>,
  names: (keyof Values)[],
): Problems<Values> {
  const remaining = { ...problems };
  for (const name of names) delete remaining[name];
  return remaining;
}

import { useEffect, useRef, useState } from 'react';
import type { ScrollView } from 'react-native';
import type { ListEntry, Once } from '@/member-frame/kit/once';
import { useAction } from '@/member-frame/kit/useAction';
import { bvAlert } from '@/services/alert';
import { sameContent } from '@/utils/same';
import { type FieldView, showField } from './showField';
import { type DraftLifetime, useFormDraft } from './useFormDraft';

/** What is wrong with each field, as a text for the member. Fields without a text are fine. */
export type Problems<Values> = { [Name in keyof Values]?: string | false };

/** The title and the text of an alert. */
type AlertTexts = readonly [title: string, text?: string];

interface FormOptions<Values, Reply, Entry extends ListEntry, Request> {
  /**
   * The name for `useFormDraft`: typed text is still there when the member goes back. Files in the
   * form need `useFileCleanup`.
   */
  name: string;
  lifetime?: DraftLifetime;
  /** In the order of the fields on the page: the page scrolls to the first problem. */
  initial: Values;
  /**
   * Returns what the member has to correct before the form is sent: a text for each field, or an
   * alert. Like `request`, it gets texts without the spaces around them.
   */
  check?: (values: Values) => Problems<Values> | AlertTexts | false | undefined;
  /**
   * Returns what is sent, if that isn't just the form's values. It must contain everything that is
   * sent, and be the same for the same values: no random ids, no time. Otherwise, a repeated
   * request counts as a new one.
   */
  request?: (values: Values) => Request;
  /** Sends texts exactly as typed, with the spaces around them. */
  keepsSpaces?: boolean;
  /** Like `work` in `useAction`. */
  send: (request: NoInfer<Request>) => Promise<Reply>;
  /**
   * As in `useAction`. But it isn't called if the form can be sent again, and the member has corrected
   * it during the request. The page then stays open, and the next press sends the correction.
   */
  onDone?: (reply: Reply, args: [NoInfer<Request>]) => void;
  failure?: string;
  /** The title of an alert about a failure, for pages that don't show `problem`. */
  alert?: string;
  /** As in `useAction`. If the server rejects single fields, call `showProblems`. */
  onFailure?: (error: unknown, args: [NoInfer<Request>]) => boolean | Promise<boolean>;
  /** As in `useAction`, for a form that creates something. */
  once?: Once<[NoInfer<Request>], Reply, Entry>;
  /**
   * What happens to the typed text once it is sent, unless the member has changed it since. By
   * default, the open page still shows it, but it is gone when the form is opened again. "empty"
   * also empties the open page. "keep" is for a form with more steps.
   */
  whenSent?: 'empty' | 'keep' | undefined;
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
  Request = Values,
>(options: FormOptions<Values, Reply, Entry, Request>) {
  type Name = keyof Values;
  const { whenSent, keepsSpaces = false } = options;
  const [lastSaved, setLastSaved] = useState(options.initial);
  const [values, setValues, forget, empty] = useFormDraft(
    options.name,
    () => options.initial,
    options.lifetime,
  );
  const [problems, setProblems] = useState<Problems<Values>>({});
  const page = useRef<ScrollView>(null);
  const fieldViews = useRef(new Map<Name, FieldView>());
  const checkedValues = keepsSpaces ? values : withTrimmedTexts(values, lastSaved);
  const request = options.request
    ? options.request(checkedValues)
    : (checkedValues as Request & Values);
  /** What the form contained at the press, if the member has changed something since. */
  const valuesAtPress = useRef<Values>(undefined);
  // A form that is gone can't send a correction.
  useEffect(
    () => () => {
      valuesAtPress.current = undefined;
    },
    [],
  );
  const { busy, problem, run, clear } = useAction(options.send, {
    ...options,
    onDone(reply, args) {
      const canRepeat = !options.once || options.once.isHarmless;
      // Comparing the requests isn't enough: once photos are uploaded, they are no longer sent.
      const isCorrected =
        valuesAtPress.current &&
        !sameContent(checkedValues, valuesAtPress.current) &&
        !sameContent(request, args[0]);
      if (canRepeat && isCorrected) setLastSaved(valuesAtPress.current as Values);
      else options.onDone?.(reply, args);
    },
    ...(whenSent !== 'keep' && {
      draft: { args: [request], forget: whenSent === 'empty' ? empty : forget },
    }),
  });
  const isChanged = !sameContent(checkedValues, lastSaved);

  /** Shows the problems and scrolls to the first one. Returns whether there was one. */
  function showProblems(newProblems: Problems<Values>): boolean {
    setProblems(newProblems);
    const firstName = namesOf(values).find((name) => newProblems[name]);
    if (firstName === undefined) return false;
    showField(fieldViews.current.get(firstName), page.current);
    return true;
  }

  function changeValues(changes: Partial<Values>): void {
    valuesAtPress.current = valuesAtPress.current ?? checkedValues;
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
      const found = options.check?.(checkedValues) || {};
      if (isAlert(found)) bvAlert(...found);
      else if (!showProblems(found)) {
        valuesAtPress.current = undefined;
        void run(request);
      }
    },
    /** What `submit` would send now. */
    request,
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
      const withSaved = (current: Values) => {
        const merged = { ...current };
        for (const name of namesOf(current)) {
          if (sameContent(current[name], sentValues[name])) merged[name] = savedValues[name];
        }
        return merged;
      };
      setValues(withSaved);
      valuesAtPress.current = valuesAtPress.current && withSaved(valuesAtPress.current);
    },
  };
}

/** For components that get the page's form as a prop. */
export type Form<Values extends object, Request = Values> = ReturnType<
  typeof useForm<Values, object, never, Request>
>;

const namesOf = <Values extends object>(values: Values) => Object.keys(values) as (keyof Values)[];

const isAlert = (problem: object): problem is AlertTexts => Array.isArray(problem);

/** Texts that the member hasn't changed stay as they are, so that they don't count as changed. */
function withTrimmedTexts<Values extends object>(values: Values, savedValues: Values): Values {
  const trimmedValues = { ...values };
  for (const name of namesOf(values)) {
    const value = values[name];
    if (typeof value === 'string' && value !== savedValues[name])
      trimmedValues[name] = value.trim() as typeof value;
  }
  return trimmedValues;
}

function withoutProblems<Values>(
  problems: Problems<Values>,
  names: (keyof Values)[],
): Problems<Values> {
  const remaining = { ...problems };
  for (const name of names) delete remaining[name];
  return remaining;
}

/*
 * Renders one setting as a list row with a switch. The parent owns the value: a flip only reports
 * the setting's name and new state, so many rows can share one `onChange`, which must stay the
 * same function for `memo` to help.
 */
import { memo } from 'react';
import { Toggle } from '@/member-frame/kit';
import { ListRow } from '@/member-frame/kit/ListRow';
import type { Switch } from './switches';

interface SwitchRowProps {
  option: Switch;
  isOn: boolean;
  onChange: (name: string, isOn: boolean) => void;
  last?: boolean;
}

/** One of many switches. `memo` renders only the changed one again. */
export const SwitchRow = memo(function SwitchRow({ option, isOn, onChange, last }: SwitchRowProps) {
  const { name, label, text, icon } = option;
  return (
    <ListRow
      icon={icon}
      title={label}
      text={text}
      last={last}
      control={
        <Toggle
          value={isOn}
          onChange={(isEnabled) => onChange(name, isEnabled)}
          accessibilityLabel={label}
        />
      }
    />
  );
});

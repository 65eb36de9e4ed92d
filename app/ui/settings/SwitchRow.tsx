import { ToggleTrack } from "../components/Toggle"
import { SettingsRow, type SettingsRowProps } from "./SettingsRow"
import { useOptimisticSwitch } from "./useOptimisticSwitch"

/** A switch for a setting. It changes at once, and back if `onChange` fails. */
export const SwitchRow = ({ value, onChange, ...rest }: SwitchRowProps) => {
  const [isOn, toggle] = useOptimisticSwitch(value, onChange)
  return (
    <SettingsRow
      {...rest}
      role="switch"
      aria-checked={isOn}
      onPress={toggle}
      actionElement={<ToggleTrack isOn={isOn} />}
    />
  )
}

export type SwitchRowProps = Pick<
  SettingsRowProps,
  "text" | "description" | "disabled" | "testID"
> & {
  value: boolean
  /** Saves the new state. `value` must have changed when the returned promise resolves. */
  onChange: (isOn: boolean) => unknown
}

import { ToggleTrack } from "../components/Toggle"
import { SettingsRow, type SettingsRowProps } from "./SettingsRow"
import { useOptimisticSwitch } from "./useOptimisticSwitch"

/** A setting that is on or off. It moves at once, and back if `onChange` fails. */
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
  /** Saves the new state. By the time it is done, `value` has to be the new one. */
  onChange: (isOn: boolean) => unknown
}

import { CircleButton, type CircleButtonProps } from "./CircleButton"
import { SettingsRow, type SettingsRowProps } from "./SettingsRow"

/** A row that opens another screen or starts an action. */
export const LinkRow = ({
  icon,
  iconSize,
  iconAction,
  loading,
  buttonTestID,
  iconTestID,
  ...rest
}: LinkRowProps) => (
  <SettingsRow
    {...rest}
    hasOwnAction={iconAction !== undefined}
    actionElement={
      <CircleButton
        icon={icon}
        iconSize={iconSize}
        action={iconAction}
        loading={loading}
        disabled={rest.disabled}
        testID={buttonTestID}
        iconTestID={iconTestID}
      />
    }
  />
)

export type LinkRowProps = Pick<SettingsRowProps, "text" | "description" | "disabled" | "testID"> &
  Pick<CircleButtonProps, "icon" | "iconSize" | "loading" | "iconTestID"> & {
    onPress: () => void
    /** For an icon with another action than the row. */
    iconAction?: CircleButtonProps["action"]
    /** For the round button around the icon. */
    buttonTestID?: string
  }

import { View } from "react-native"
import { SCALE } from "@/foundation"
import { Loader, TouchableOpacity } from "../components"
import { Icon, type IconProps } from "../icons"
import { type StyleBlocks, useStyles } from "../theme"
import { SettingsRow, type SettingsRowProps } from "./SettingsRow"

/** A row that opens another screen or starts an action. */
export const LinkRow = ({
  icon,
  iconSize = 18,
  iconAction,
  loading = false,
  buttonTestID,
  iconTestID,
  ...rest
}: LinkRowProps) => {
  const [styles] = useStyles([blocks])
  const picture = loading ? (
    <Loader size="small" />
  ) : (
    <Icon name={icon} size={iconSize} color="$primaryColor" testID={iconTestID} />
  )
  return (
    <SettingsRow
      {...rest}
      actionElement={
        iconAction ? (
          <TouchableOpacity
            accessibilityLabel={iconAction.label}
            disabled={rest.disabled}
            onPress={iconAction.onPress}
            testID={buttonTestID}
            style={styles.circle}
          >
            {picture}
          </TouchableOpacity>
        ) : (
          <View testID={buttonTestID} style={styles.circle}>
            {picture}
          </View>
        )
      }
    />
  )
}

export type LinkRowProps = Pick<
  SettingsRowProps,
  "text" | "description" | "disabled" | "testID"
> & {
  onPress: () => void
  icon: IconProps["name"]
  iconSize?: number
  /** For an icon with another action than the row. */
  iconAction?: { label: string; onPress: () => void }
  /** Shows a spinner instead of the icon. */
  loading?: boolean
  /** For the round button around the icon. */
  buttonTestID?: string
  iconTestID?: string
}

const blocks = {
  circle: {
    alignItems: "center",
    justifyContent: "center",
    width: 40 * SCALE,
    height: 40 * SCALE,
    borderWidth: 1,
    borderRadius: 20 * SCALE,
    borderColor: "$neutralLighterColor",
  },
} satisfies StyleBlocks

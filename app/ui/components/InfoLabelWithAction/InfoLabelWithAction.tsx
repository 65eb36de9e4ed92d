/*
 * Draws a settings row by handing its text, styles and end element to `LabelWithAction`. The end
 * element is a `Toggle` if `toggle` is set, otherwise an icon button if there is an `iconName`.
 * Both report through `onAction`, while `onPress` travels with the remaining props to the row
 * itself. No state is kept here.
 */
import { SCALE } from "@/foundation"
import { Icon, type IconProps } from "../../icons"
import { type StyleBlocks, type StyleOverride, useStyles } from "../../theme"
import { Button } from "../Button"
import { LabelWithAction, type LabelWithActionProps } from "../LabelWithAction"
import { Toggle } from "../Toggle"

/** A row of settings, with a switch or a round button at its end. */
export const InfoLabelWithAction = ({
  text,
  toggle = false,
  value,
  defaultValue,
  onAction,
  iconName,
  iconSize = 18,
  withoutIcon = false,
  disabled = false,
  labelTestName,
  actionTestName,
  iconTestName,
  containerStyle,
  iconContainerStyles,
  actionStyle,
  textStyle,
  ...rest
}: InfoLabelWithActionProps) => {
  const [styles] = useStyles([
    blocks,
    { containerStyle, iconContainerStyles, actionStyle, textStyle },
  ])
  // The control at the end has no text of its own, so it borrows the row's as its accessibility
  // label. Only a string can serve: another node gives `undefined`.
  const label = typeof text === "string" ? text : undefined
  // `toggle` wins over `iconName`. With neither, nothing is placed at the end.
  const action = toggle ? (
    <Toggle
      testID={actionTestName}
      accessibilityLabel={label}
      {...{ value, defaultValue, disabled }}
      onChange={onAction}
    />
  ) : (
    iconName && (
      <Button
        type="clear"
        testID={actionTestName}
        accessibilityLabel={label}
        disabled={disabled}
        onPress={() => onAction?.()}
        icon={
          <Icon
            name={iconName}
            size={iconSize}
            color="$primaryColor"
            testID={iconTestName}
            containerStyle={styles.iconContainerStyles}
          />
        }
        buttonStyle={styles.actionStyle}
      />
    )
  )
  return (
    <LabelWithAction
      {...rest}
      text={text}
      testID={labelTestName}
      disabled={disabled}
      actionElement={!withoutIcon && action}
      containerStyle={[styles.containerStyle, disabled && styles.disabled]}
      textStyle={styles.textStyle}
    />
  )
}

export type InfoLabelWithActionProps = Pick<
  LabelWithActionProps,
  | "text"
  | "hint"
  | "description"
  | "numberOfLinesForText"
  | "numberOfLines"
  | "onPress"
  | "textStyle"
  | "descriptionStyle"
> & {
  /** A switch in place of the button. */
  toggle?: boolean
  /**
   * Like `defaultValue`, reaches only the switch.
   */
  value?: boolean
  defaultValue?: boolean
  /** Gets the new state of the switch, or nothing from the button. */
  onAction?: (isOn?: boolean) => void
  iconName?: IconProps["name"]
  iconSize?: number
  /** Neither switch nor button. */
  withoutIcon?: boolean
  /**
   * Dims the whole row and is also passed to the control at its end.
   */
  disabled?: boolean
  /** Names by which tests find the row, what is at its end, and the icon. */
  labelTestName?: string
  actionTestName?: string
  iconTestName?: string
  containerStyle?: StyleOverride
  iconContainerStyles?: StyleOverride
  actionStyle?: StyleOverride
}

/**
 * The radius of 20 is half the side of 40 and both grow with `SCALE`, so the button's border stays
 * a circle.
 */
const blocks = {
  containerStyle: { marginVertical: 15 },
  disabled: { opacity: 0.6 },
  textStyle: { fontSize: "$middleDownFontSize" },
  actionStyle: {
    width: 40 * SCALE,
    height: 40 * SCALE,
    padding: 0,
    borderWidth: 1,
    borderRadius: 20 * SCALE,
    borderColor: "$neutralLighterColor",
  },
} satisfies StyleBlocks

import type { ReactElement } from "react"
import type { IconProps } from "../../icons"
import type { StyleOverride } from "../../theme"

/** A side has several buttons, or one full action that fills it. */
export const baseActionType = { BUTTON: "BUTTON", FULL: "FULL" } as const

export type SwipeAction = {
  key: string
  /** A button by default. If a side has a full action, its buttons aren't shown. */
  type?: (typeof baseActionType)[keyof typeof baseActionType]
  icon: IconProps | ReactElement
  /** If it returns a promise, the row is pale until this ends. */
  onPress?: (action: SwipeAction) => unknown
  /** `DEFAULT_ACTION_SIZE` by default. */
  width?: number
  /** The action toggles something that is currently on. */
  active?: boolean
  containerStyle?: StyleOverride
  iconContainerStyle?: StyleOverride
}

/** Sent by a row of a list: the row's id, and the action that the user pressed. */
export type SwipeActionEvent = { id: string; action: SwipeAction }

export const DEFAULT_ACTION_SIZE = 55

/** The side of the row. */
export type Placement = "left" | "right"

const widthOf = ({ width = DEFAULT_ACTION_SIZE }: SwipeAction) => width

export const totalWidth = (actions: readonly SwipeAction[]): number =>
  actions.reduce((total, action) => total + widthOf(action), 0)

/**
 * How far each button moves while the row opens: from behind the row's edge to its final position.
 */
export const buttonWays = (actions: readonly SwipeAction[], placement: Placement): number[] =>
  actions.map((_, index) =>
    totalWidth(placement === "left" ? actions.slice(0, index + 1) : actions.slice(index)),
  )

/** The icon of a full action slides in, pauses, and then follows the finger. */
export const fullActionShift = (dragged: number, placement: Placement): number => {
  const distance = placement === "left" ? dragged : -dragged
  const shift = Math.min(0, (distance - 50) * 0.4) + Math.max(0, distance - 100)
  return placement === "left" ? shift : -shift
}

import type { ReactElement } from "react"
import type { IconProps } from "../../icons"
import type { StyleOverride } from "../../theme"

/** How an action lies behind its row: beside others, or alone and filling its side. */
export const baseActionType = { BUTTON: "BUTTON", FULL: "FULL" } as const

export type SwipeAction = {
  key: string
  /** A button, if absent. Of a side with a full action only that one is drawn. */
  type?: (typeof baseActionType)[keyof typeof baseActionType]
  icon: IconProps | ReactElement
  onPress?: (action: SwipeAction) => void
  /** `DEFAULT_ACTION_SIZE`, if absent. */
  width?: number
  /** What the action toggles is on. */
  active?: boolean
  containerStyle?: StyleOverride
  iconContainerStyle?: StyleOverride
}

/** What a row of a list reports: its own id, and the action that was pressed. */
export type SwipeActionEvent = { id: string; action: SwipeAction }

export const DEFAULT_ACTION_SIZE = 55

/** The side of its row on which an action lies. */
export type Placement = "left" | "right"

const widthOf = ({ width = DEFAULT_ACTION_SIZE }: SwipeAction) => width

export const totalWidth = (actions: readonly SwipeAction[]): number =>
  actions.reduce((total, action) => total + widthOf(action), 0)

/** How far each button moves while its row opens: from behind the row's edge to its place. */
export const buttonWays = (actions: readonly SwipeAction[], placement: Placement): number[] =>
  actions.map((_, index) =>
    totalWidth(placement === "left" ? actions.slice(0, index + 1) : actions.slice(index)),
  )

/** The icon of a full action slides into its place, rests there, and then follows the finger. */
export const fullActionShift = (dragged: number, placement: Placement): number => {
  const distance = placement === "left" ? dragged : -dragged
  const shift = Math.min(0, (distance - 50) * 0.4) + Math.max(0, distance - 100)
  return placement === "left" ? shift : -shift
}

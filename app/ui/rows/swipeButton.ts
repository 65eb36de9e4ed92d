import { baseActionType, type SwipeAction } from "../components/SwipeableRow/actions"
import type { IconProps } from "../icons"

/** An action behind a row, by its key. Its button is filled while what it toggles is on. */
export const swipeButton = (
  key: string,
  icon: Pick<IconProps, "name" | "testID" | "accessibilityLabel">,
  active = false,
): SwipeAction => ({ key, type: baseActionType.BUTTON, icon, active })

/** The actions of a row, all of which tell `report` when they are pressed. */
export const reporting = (
  actions: readonly SwipeAction[],
  report: (action: SwipeAction) => void,
): SwipeAction[] => actions.map((action) => ({ ...action, onPress: report }))

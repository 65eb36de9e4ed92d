import { baseActionType, type SwipeAction } from "../components/SwipeableRow/actions"
import type { IconProps } from "../icons"

/** Creates a swipe action. Its button is filled while `active`. */
export const swipeButton = (
  key: string,
  icon: Pick<IconProps, "name" | "testID" | "accessibilityLabel">,
  active = false,
): SwipeAction => ({ key, type: baseActionType.BUTTON, icon, active })

/** Sets `report` as the press handler of all actions. */
export const reporting = (
  actions: readonly SwipeAction[],
  report: (action: SwipeAction) => void,
): SwipeAction[] => actions.map((action) => ({ ...action, onPress: report }))

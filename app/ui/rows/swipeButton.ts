import { baseActionType, type SwipeAction } from "../components/SwipeableRow/actions"
import type { IconProps } from "../icons"

/** Creates a swipe action. Its button is filled while `active`. */
export const swipeButton = (
  key: string,
  icon: Pick<IconProps, "name" | "testID" | "accessibilityLabel">,
  active = false,
): SwipeAction => ({ key, type: baseActionType.BUTTON, icon, active })

/** Sets the same press handler for all actions. */
export const withPressHandler = (
  actions: readonly SwipeAction[],
  onPress: (action: SwipeAction) => unknown,
): SwipeAction[] => actions.map((action) => ({ ...action, onPress }))

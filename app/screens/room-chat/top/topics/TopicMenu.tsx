import { useWindowDimensions } from "react-native"
import type { useMenuPopup } from "@/data/hooks"
import { MenuPopup } from "@/ui"
import { type ActionType, actions, type TopicMenuState } from "./actions"
import { placeMenu, type TabPlace } from "./placeMenu"

/** Opens below the topic's tab. */
export const TopicMenu = ({ menuProps, topicPosition, ...topic }: TopicMenuProps) => {
  const { width } = useWindowDimensions()
  const { isVisible, close, data } = menuProps
  return (
    <MenuPopup
      testID="menu_popup"
      {...{ isVisible, close, data }}
      actions={isVisible ? actions(topic) : undefined}
      calcPosition={(menu) => placeMenu(topicPosition, menu.width, width)}
    />
  )
}

type TopicMenuProps = TopicMenuState & {
  menuProps: ReturnType<typeof useMenuPopup>
  topicPosition?: TabPlace
  onAction: (action: { type: ActionType }) => void
}

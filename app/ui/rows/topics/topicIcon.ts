import { DEFAULT_TOPIC_ID, isHIX, SHOP_TOPIC_ID } from "@/foundation"
import type { IconProps } from "../../icons"

type State = { isActive: boolean; isMuteShown: boolean }

/** Returns the icon of the two topics that every room has. Other topics show their names. */
export const topicIcon = (
  id: string,
  { isActive, isMuteShown }: State,
): Pick<IconProps, "name" | "size"> | undefined => {
  if (id === DEFAULT_TOPIC_ID) {
    const bell = isMuteShown ? "bell-crossed" : "bell"
    return { name: isActive ? `${bell}-filled` : bell, size: 20 }
  }
  if (id !== SHOP_TOPIC_ID) return undefined
  return isHIX
    ? { name: isActive ? "red-envelope-filled" : "red-envelope-bold", size: 22 }
    : { name: isActive ? "cart-filled" : "cart-bold", size: 24 }
}

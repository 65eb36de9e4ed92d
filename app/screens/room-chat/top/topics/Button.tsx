import { dismissKeyboard } from "@/platform/keyboard"
import { Navigation } from "@/platform/navigation"
import { Button as FlatButton, type StyleBlocks } from "@/ui"
import { texts } from "../texts"

/**
 * The last element of the strip. Opens the list of all topics, or the screen for a new topic if the
 * list would show nothing else than the strip.
 */
export const Button = ({ roomId, isEmptyTopics, allowedToAddTopics }: ButtonProps) => {
  if (isEmptyTopics && !allowedToAddTopics) return null
  const open = (route: "RoomAddTopic" | "RoomTopics") => () => {
    dismissKeyboard()
    Navigation.navigate(route, { roomId })
  }
  return isEmptyTopics ? (
    <FlatButton
      {...look}
      testID="create_topic_button"
      title={texts.createTopic()}
      onPress={open("RoomAddTopic")}
    />
  ) : (
    <FlatButton
      {...look}
      testID="see_all_topics_button"
      title={texts.seeAllTopics()}
      onPress={open("RoomTopics")}
    />
  )
}

type ButtonProps = { roomId: string; isEmptyTopics: boolean; allowedToAddTopics: boolean }

const blocks = {
  buttonStyle: { minHeight: 40 },
  // Aligns the title with the tabs, which have a line below them.
  containerStyle: { justifyContent: "center", paddingBottom: 2 },
} satisfies StyleBlocks

const look = { type: "clear", color: "primary", ...blocks } as const

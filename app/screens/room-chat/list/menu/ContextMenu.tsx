import { View } from "react-native"
import {
  useGetMessage,
  useGetMessageStatistic,
  useGetRedEnvelope,
  useWindowDimensions,
} from "@/data/hooks"
import type { Message } from "@/data/protocol"
import { SCALE, shouldUpdateObject } from "@/foundation"
import { MenuPopupItem, type StyleBlocks, useStyles } from "@/ui"
import { type ActionType, actions } from "./actions"
import { flagsOf, type ViewerContext } from "./flagsOf"

/** What the viewer can do with a message. Whoever shows the menu closes it, then does it. */
export const ContextMenu = ({ message, onClickAction, ...context }: ContextMenuProps) => {
  const [styles, themeValue] = useStyles([blocks])
  const maxWidth = useWindowDimensions().width - MENU_PLACE - MARGIN
  const { uuid, originalId, roomId, content } = message ?? {}
  const { data: statistic } = useGetMessageStatistic({ uuid }, false)
  const { data: originalMessage } = useGetMessage({ id: originalId }, hasNewContent)
  const { data: redEnvelope } = useGetRedEnvelope({ id: content?.productId, roomId }, false)
  if (!message) return null

  const read = {
    originalMessage,
    hasPayment: Number(statistic?.paymentCount) > 0,
    hasRedEnvelope: redEnvelope !== undefined,
  }
  const flags = flagsOf(message, context, read)
  const entries = actions({ ...flags, color: String(themeValue("$primaryColor")) })
  const { isForward } = flags
  return (
    <View testID="menu_popup" style={[styles.menu, { maxWidth }]}>
      {entries.map(({ type, ...entry }) => (
        <MenuPopupItem
          key={type}
          {...entry}
          onPress={() => onClickAction({ isForward, originalMessage, type, message })}
        />
      ))}
    </View>
  )
}

export type ContextMenuProps = ViewerContext & {
  message?: Message
  onClickAction: (event: ActionEvent) => void
}

export type ActionEvent = {
  type: ActionType
  message: Message
  isForward: boolean
  originalMessage?: Message
}

/** From the edge of the screen: below the text of the message, not the picture of who wrote it. */
export const MENU_PLACE = 62
const MARGIN = 8

const hasNewContent = shouldUpdateObject<Message>(["_content", "state"])

const blocks = {
  menu: {
    // Long words in large letters take more.
    minWidth: 120 + 80 * SCALE,
    borderRadius: 6,
    backgroundColor: "#fff",
    boxShadow: "0 2px 16px rgba(0, 18, 33, .24)",
    overflow: "hidden",
  },
} satisfies StyleBlocks

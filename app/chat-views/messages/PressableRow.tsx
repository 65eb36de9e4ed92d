import { type ReactNode, useRef } from "react"
import { Dimensions, type GestureResponderEvent, StyleSheet, View } from "react-native"
import { COLUMN_WIDTH, MessageType } from "@/foundation"
import { isIOS } from "@/platform/device"
import { isKeyPress, rowOf } from "@/platform/inputs"
import { dismissKeyboard } from "@/platform/keyboard"
import {
  baseActionType,
  type IconProps,
  type StyleBlocks,
  type SwipeAction,
  SwipeableRow,
  TouchableHighlight,
  useStyles,
} from "@/ui"
import type { MessagePressEvent, VerticalListItemProps } from "../VerticalListItemProps"
import { CopyOfView } from "./CopyOfView"
import { canQuote } from "./canQuote"
import { isPressable, nameMessage } from "./nameMessage"

export const swipeableAction = { QUOTE: "QUOTE" } as const

/** Handles presses on a message and the swipe that quotes it. A menu can be shown over the row. */
export const PressableRow = (props: PressableRowProps) => {
  const { type, tooltip, isMultiSelectEnabled, event, onPressItem, onLongPress } = props
  const [styles] = useStyles([blocks])
  const row = useRef<View>(null)
  const swipeable = useRef<{ close: () => void }>(undefined)
  const { component: Menu, args } = tooltip ?? {}

  const after = <Values extends unknown[]>(action?: (...values: Values) => void) =>
    action &&
    ((...values: Values) => {
      dismissKeyboard()
      action(...values)
    })
  const content = (
    // While the user selects messages, a press anywhere on a message selects it, and the keyboard
    // skips the buttons inside.
    <View ref={row} inert={isMultiSelectEnabled} style={styles.content}>
      {props.children}
    </View>
  )
  const container = {
    ...rowOf(props.message.id),
    style: { backgroundColor: props.backgroundColor },
    testID: "message_container",
  }
  const takesLongPress = isPressable(props) && !isMultiSelectEnabled && !Menu
  return (
    <View {...(takesLongPress && answerContextMenu(after(onLongPress)))}>
      {isPressable(props) ? (
        <SwipeableRow
          hitSlop={type === MessageType.SHOP_PRODUCT ? BESIDE_PICTURES : SWIPE_AREA}
          onMount={(mounted) => {
            swipeable.current = mounted
          }}
          // The swipe itself is the reply, so close the row again.
          onSwipeableRightWillOpen={() => {
            props.onReply?.(event)
            swipeable.current?.close()
          }}
          rightActions={canQuote(props) && !Menu ? quoteActions(props.isServiceTopic) : undefined}
        >
          <TouchableHighlight
            {...container}
            delayLongPress={300}
            disabled={Boolean(Menu)}
            onLongPress={isMultiSelectEnabled ? undefined : after(onLongPress)}
            onPress={after((press) => {
              // There are no long presses with a keyboard, so a short one opens the menu. In the view
              // of a whole room, it opens the message.
              const opensMenu = takesLongPress && isKeyPress(press) && !props.isServiceTopic
              if (opensMenu) onLongPress(press)
              else onPressItem?.(event)
            })}
            accessibilityLabel={nameMessage(props, props.time)}
            {...(isMultiSelectEnabled
              ? { role: "checkbox", "aria-checked": props.isMultiSelectedMessage }
              : { role: "article" })}
          >
            {content}
          </TouchableHighlight>
        </SwipeableRow>
      ) : (
        <View {...container}>{content}</View>
      )}
      {Menu && (
        <View style={styles.cover}>
          <Menu {...args}>
            <CopyOfView view={row} />
          </Menu>
        </View>
      )}
    </View>
  )
}

type PressableRowProps = VerticalListItemProps & {
  event: MessagePressEvent
  /** As the header shows it. */
  time?: string
  onLongPress: (press: GestureResponderEvent) => void
  backgroundColor: string
  children: ReactNode
}

/** On a computer, the right mouse button and the menu key act like a long press. */
const answerContextMenu = (onLongPress?: (press: GestureResponderEvent) => void) => ({
  onContextMenu: (press: GestureResponderEvent) => {
    if (press.defaultPrevented) return
    press.preventDefault()
    onLongPress?.(press)
  },
})

const quoteActions = (isServiceTopic: boolean): readonly SwipeAction[] =>
  isServiceTopic ? FORWARD_ACTIONS : QUOTE_ACTIONS

const quoteAction = (name: IconProps["name"]): readonly SwipeAction[] => [
  { key: swipeableAction.QUOTE, type: baseActionType.BUTTON, icon: { name } },
]
const QUOTE_ACTIONS = quoteAction("quote-filled")
const FORWARD_ACTIONS = quoteAction("forward-filled")

const WIDTH = Math.min(COLUMN_WIDTH, Math.round(Dimensions.get("window").width))
const SWIPE_AREA = { width: WIDTH * 0.75, right: 0 }
/** Leaves space to swipe through the pictures of a product. */
const BESIDE_PICTURES = { width: WIDTH * (isIOS ? 0.2 : 0.1), right: 0 }

const blocks = {
  content: { flexDirection: "row", gap: 12, paddingVertical: 8, paddingHorizontal: 16 },
  cover: StyleSheet.absoluteFill,
} satisfies StyleBlocks

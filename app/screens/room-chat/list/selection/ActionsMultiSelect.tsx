/*
 * Renders four buttons that act on the whole selection at once. The ids come from the parent,
 * while the messages, their senders and their payment statistics are looked up here and decide
 * which buttons are enabled and what is copied. The selection itself belongs to the parent: this
 * component reports messages that have gone through `onDeselect`, and asks to be closed through
 * `onHideMultiSelect` after copying or once a deletion is confirmed. Moving and forwarding leave
 * the selection as it is and open another screen with the ids.
 */
import { useEffect } from "react"
import { useApi, useGetMessagesByIds, useGetUsers } from "@/data/hooks"
import { common, failureAlert, hapticTrigger, i18n, MessageState, SCALE } from "@/foundation"
import { copyText } from "@/platform/links"
import { Navigation } from "@/platform/navigation"
import {
  AnimatedView,
  Icon,
  type IconProps,
  type StyleBlocks,
  Text,
  TouchableOpacity,
  useStyles,
} from "@/ui"
import { useChat } from "../../ChatProvider"
import { askToDelete } from "../askToDelete"
import { showMentions } from "../showMentions"
import type { ActionsMultiSelectProps } from "../types"
import { describeMessages } from "./describeMessages"
import { getSelectionRights } from "./rights"

/** The bar with the actions on all selected messages. */
export const ActionsMultiSelect = ({
  selectedMessageIds: ids,
  isAbsolutePosition = true,
  onShowTipMessage,
  onHideMultiSelect,
  onDeselect,
}: ActionsMultiSelectProps) => {
  const chat = useChat()
  const [styles] = useStyles([blocks])
  const { data: messages = [] } = useGetMessagesByIds({ ids })
  // Several messages can share an author, so the set asks for each user once.
  const senderIds = [...new Set(messages.map(({ creatorId }) => creatorId))]
  const { data: senders = [] } = useGetUsers({ ids: senderIds })
  const deleteMessages = useApi("deleteMessages")
  const getMessageStatistic = useApi("getMessageStatistic")

  const getMessage = useApi("getMessage")
  // biome-ignore lint/correctness/useExhaustiveDependencies: `messages` changes when others delete some
  useEffect(() => {
    // An id without a stored message has an undefined state and stays selected. Just the states
    // for removed and moved messages count as gone.
    const gone = ids.filter((id) => {
      const state = getMessage({ id })[0]?.state
      return state === MessageState.REMOVED || state === MessageState.MOVED
    })
    // The parent isn't called with an empty list, so an update that removes nothing doesn't touch
    // the selection.
    if (gone.length) onDeselect(gone)
  }, [messages, getMessage, onDeselect])

  // Without a statistic, `Number(undefined)` is NaN, and `NaN > 0` is false, so the message counts
  // as not paid for.
  const isPaidFor = messages.some(
    ({ uuid }) => Number(getMessageStatistic({ uuid })[0]?.paymentCount) > 0,
  )
  // Judged by the messages that were found, which can be fewer than `ids`. The buttons still pass
  // on all `ids`.
  const rights = getSelectionRights({ ...chat, messages, isPaidFor })

  const copy = async () => {
    // The text follows the order of `messages`, not the order of selection in `ids`. A sender who
    // isn't loaded yet gets an empty name.
    const copied = messages.map((message) => ({
      created: message.created,
      type: message.type,
      paymentRule: message.paymentRule,
      text: showMentions(message.content?.message),
      senderName: senders.find(({ id }) => id === message.creatorId)?.visibleAs ?? "",
    }))
    // Must succeed before the steps below. If it rejects, the button shows the failure, and the
    // selection stays open for another try.
    await copyText(describeMessages(copied, (date) => i18n.date(date, DATE_FORMAT)))
    hapticTrigger()
    onShowTipMessage({ iconName: "copy", message: common.copied() })
    onHideMultiSelect()
  }
  return (
    <AnimatedView
      animation="fadeInUp"
      duration={300}
      style={[styles.bar, isAbsolutePosition ? styles.cover : styles.place]}
    >
      <Action
        icon="move-bold"
        title={common.move()}
        disabled={!rights.canMove}
        onPress={() =>
          Navigation.navigate("RoomForwardMessage", {
            isMoveToTopic: true,
            allowedRooms: [chat.room.id],
            messageId: ids,
          })
        }
      />
      <Action
        icon="forward-bold"
        title={common.forward()}
        disabled={!rights.canForward}
        onPress={() => Navigation.navigate("RoomForwardMessage", { messageId: ids })}
      />
      <Action icon="copy-bold" title={common.copy()} onPress={() => copy().catch(failureAlert)} />
      <Action
        icon="trash-bold"
        title={common.delete()}
        disabled={!rights.canDelete}
        onPress={() =>
          askToDelete(ids, { deleteMessages, onShowTipMessage, onConfirm: onHideMultiSelect })
        }
      />
    </AnimatedView>
  )
}

/**
 * `disabled` both blocks the press and greys out the icon and title. It is false by default, which
 * is how the copy button stays available whatever the rights are.
 */
const Action = ({ icon, title, disabled = false, onPress }: ActionProps) => {
  const [styles] = useStyles([blocks])
  return (
    <TouchableOpacity disabled={disabled} onPress={onPress} style={styles.action}>
      <Icon name={icon} size={24} color={disabled ? "$neutralLighterColor" : "$primaryColor"} />
      <Text numberOfLines={1} style={[styles.title, disabled && styles.disabledTitle]}>
        {title}
      </Text>
    </TouchableOpacity>
  )
}

type ActionProps = {
  icon: IconProps["name"]
  title: string
  disabled?: boolean
  onPress: () => void
}

const DATE_FORMAT = {
  month: "short",
  day: "2-digit",
  year: "numeric",
  hour: "numeric",
  minute: "numeric",
  second: "numeric",
} as const

/**
 * `cover` fills the parent except for one point at the top, while `place` reserves a height of 92.
 * The title's size is 12 up to a `SCALE` of 1.1 and shrinks beyond it: at 1.5 it is 12 × 1.1 / 1.5
 * = 8.8.
 */
const blocks = {
  bar: { zIndex: 2, flexDirection: "row", overflow: "hidden", backgroundColor: "#fff" },
  cover: { position: "absolute", top: 1, right: 0, bottom: 0, left: 0 },
  place: { height: 92, borderTopWidth: 0.5, borderTopColor: "$neutralLighterColor" },
  action: {
    flex: 1,
    alignItems: "center",
    justifyContent: "center",
    gap: 4,
    minWidth: 0,
    minHeight: 44 * SCALE,
    paddingHorizontal: 4,
  },
  // Limits the text size, because four titles have to fit side by side.
  title: { color: "$neutralColor", fontSize: (12 * Math.min(SCALE, 1.1)) / SCALE },
  disabledTitle: { color: "$neutralLighterColor" },
} satisfies StyleBlocks

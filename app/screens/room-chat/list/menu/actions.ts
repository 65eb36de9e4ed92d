/*
 * Decides which entries a message's menu offers, in what order, and with what title and icon. One
 * constant table holds a condition for each entry; the exported function runs those conditions
 * against a single situation object and turns the rows that pass into plain data for the menu.
 * Rights come from the permission functions, while the conditions here add what depends on the
 * message itself. Nothing is stored between calls, so the same situation gives the same entries.
 */
import {
  canDeleteMessage,
  canEditMessage,
  canMoveMessage,
  canPinMessage,
  canSwitchComments,
  canTip,
  canWrite,
  isInTeam,
  type OfPaidMessage,
} from "@/data/permissions"
import type { Message } from "@/data/protocol"
import { common, isPayPost, MessageType, RoomType, UNSENT_STATES } from "@/foundation"
import type { IconProps } from "@/ui"

/**
 * The numbers only identify an action; the order on screen comes from ENTRIES, where Reply stands
 * before Move. React is 0, so a truthiness test on a type would miss it.
 */
export enum ActionType {
  React,
  PaidLike,
  Move,
  Reply,
  Forward,
  Share,
  Copy,
  Report,
  Edit,
  Delete,
  Pin,
  Unpin,
  Select,
  DisableComment,
  EnableComment,
}

/**
 * An entry ready to render: the title is already text, and the colour is merged into a copy of the
 * icon, so the shared table stays unchanged.
 */
type MenuEntry = { type: ActionType; title: string; leftIcon: IconProps }

/** What the menu of a message depends on. */
type MessageSituation = OfPaidMessage & {
  /**
   * Widens the message of OfPaidMessage by the fields that the conditions below read themselves.
   */
  message: Pick<Message, "content" | "state" | "uuid" | "commentsEnabled">
  /** The message is a gift of money that members can collect. */
  isRedEnvelope: boolean
  /** The message was forwarded from another topic. */
  isForward: boolean
}

/** The entries of a message's menu, in order. */
export const actions = (situation: MessageSituation, color?: string): MenuEntry[] =>
  ENTRIES.filter(({ isShown }) => isShown(situation)).map(({ type, title, icon }) => ({
    type,
    title: title(),
    leftIcon: { ...icon, color },
  }))

/**
 * The title is a function, called each time a menu is built and not once when the module loads.
 */
type Entry = {
  type: ActionType
  title: () => string
  icon: IconProps
  isShown: (situation: MessageSituation) => boolean
}

/** While a message is being sent, or if that failed, the service doesn't know it. */
const isSent = ({ message: { state } }: MessageSituation) =>
  !state || !UNSENT_STATES.includes(state)
/**
 * Goes by the payment rule of the post, whether or not anybody has paid. isPaidFor is the separate
 * question of payments made.
 */
const isPaidPost = ({ message }: MessageSituation) => isPayPost(message.paymentRule)
const isVoice = ({ message }: MessageSituation) => message.type === MessageType.VOICE
/**
 * Without the uuid check, a message without a uuid in a topic without a pinned message would
 * compare undefined with undefined and count as pinned.
 */
const isPinned = ({ message, topic }: MessageSituation) =>
  Boolean(message.uuid) && topic.pinnedMessage === message.uuid

/**
 * The order of the rows is the order in the menu. The conditions of Pin and Unpin exclude each
 * other, as do those of DisableComment and EnableComment.
 */
const ENTRIES: readonly Entry[] = [
  {
    type: ActionType.React,
    title: common.react,
    icon: { name: "emoji-plus" },
    isShown: isSent,
  },
  {
    type: ActionType.PaidLike,
    title: common.paidLike,
    icon: { name: "money-plus" },
    isShown: canTip,
  },
  {
    type: ActionType.Reply,
    title: common.quote,
    icon: { name: "quote" },
    // Quoting means writing, so a member loses it in a locked topic but keeps Forward.
    isShown: (situation) => isSent(situation) && canWrite(situation) && !isPaidPost(situation),
  },
  {
    type: ActionType.Move,
    title: common.move,
    icon: { name: "move-bold" },
    isShown: (situation) => isSent(situation) && canMoveMessage(situation),
  },
  {
    type: ActionType.Forward,
    title: common.forward,
    icon: { name: "forward" },
    // Excludes products of every kind, not just red envelopes.
    isShown: (situation) =>
      isSent(situation) &&
      !isPaidPost(situation) &&
      situation.message.type !== MessageType.SHOP_PRODUCT,
  },
  {
    type: ActionType.Share,
    title: common.share,
    icon: { name: "share-bold" },
    isShown: (situation) => isSent(situation) && !situation.message.isComment,
  },
  {
    type: ActionType.Copy,
    title: common.copy,
    icon: { name: "copy" },
    // Doesn't ask for isSent, because the text is at hand even if sending failed. Missing content
    // or an empty text hides the entry.
    isShown: (situation) =>
      !isVoice(situation) && !isPaidPost(situation) && Boolean(situation.message.content?.message),
  },
  {
    type: ActionType.Report,
    title: common.report,
    icon: { name: "flag-sharp" },
    isShown: (situation) =>
      situation.room.type !== RoomType.SUPPORT &&
      situation.message.creatorId !== situation.viewer.id &&
      !isInTeam(situation),
  },
  {
    type: ActionType.Pin,
    title: common.pin,
    icon: { name: "pin", style: { transform: "rotate(90deg)" } },
    isShown: (situation) =>
      canPinMessage(situation) &&
      isSent(situation) &&
      !situation.isRedEnvelope &&
      !isPinned(situation),
  },
  {
    type: ActionType.Unpin,
    title: common.unpin,
    icon: { name: "unpin" },
    // A match needs the uuid of the topic's pinned message, so isSent isn't asked again.
    isShown: (situation) => canPinMessage(situation) && isPinned(situation),
  },
  {
    type: ActionType.Edit,
    title: common.edit,
    icon: { name: "pencil" },
    // An ordinary product can be edited, but a red envelope can't, though both have the type
    // SHOP_PRODUCT.
    isShown: (situation) =>
      canEditMessage(situation) &&
      isSent(situation) &&
      !isVoice(situation) &&
      !situation.isRedEnvelope &&
      !situation.isForward,
  },
  {
    type: ActionType.Delete,
    title: common.delete,
    icon: { name: "trash" },
    isShown: canDeleteMessage,
  },
  {
    type: ActionType.Select,
    title: common.select,
    icon: { name: "check-circle" },
    isShown: ({ isRedEnvelope }) => !isRedEnvelope,
  },
  {
    type: ActionType.DisableComment,
    title: common.deactivateComment,
    icon: { name: "comment-disable" },
    isShown: (situation) =>
      isSent(situation) && canSwitchComments(situation) && situation.message.commentsEnabled,
  },
  {
    type: ActionType.EnableComment,
    title: common.activateComment,
    icon: { name: "comment-enable" },
    isShown: (situation) =>
      isSent(situation) && canSwitchComments(situation) && !situation.message.commentsEnabled,
  },
]

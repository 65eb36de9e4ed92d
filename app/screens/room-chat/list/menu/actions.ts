import { common } from "@/foundation"
import type { IconProps } from "@/ui"

/** What can be done with a message. */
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

export type MenuEntry = { type: ActionType; title: string; leftIcon: IconProps }

/** What the menu of a message depends on. */
export type MessageFlags = {
  hasText: boolean
  /** A copy of a message in another topic. */
  isForward: boolean
  /** Somebody has paid for it. */
  hasPayment: boolean
  /** It can be given a paid like. */
  isPaidLike: boolean
  /** Only admins post in the topic. */
  isLockTopic: boolean
  isMyMessage: boolean
  /** The viewer assists the room's creator. */
  isAssistant: boolean
  /** The room's creator sent it. */
  isRoomOwnerMessage: boolean
  isPaidMessage: boolean
  isVoiceMessage: boolean
  /** The viewer may write in the topic. */
  canWriteMessage: boolean
  /** It is on its way, or failed. */
  isNotSentMessage: boolean
  /** The viewer is an admin or an assistant of the room. */
  canManageMessage: boolean
  isPinedMessage: boolean
  isCommentDeactivated: boolean
  /** The viewer may pin messages here. */
  couldPinMessage: boolean
  isProduct: boolean
  isRedEnvelope: boolean
  isComment: boolean
  isSupportGroup: boolean
  isDirect: boolean
}

/** The entries of a message's menu, in order. */
export const actions = ({ color, ...flags }: MessageFlags & { color?: string }): MenuEntry[] =>
  ENTRIES.filter(({ isShown }) =>
    isShown({ ...flags, isOpen: !flags.isLockTopic || flags.canManageMessage }),
  ).map(({ type, title, icon }) => ({
    type,
    title: title(),
    leftIcon: { ...icon, color },
  }))

type Entry = {
  type: ActionType
  title: () => string
  icon: IconProps
  /** `isOpen`: the viewer may post in the topic, as far as its lock goes. */
  isShown: (flags: MessageFlags & { isOpen: boolean }) => boolean
}

const canToggleComments = (flags: MessageFlags): boolean =>
  (flags.canManageMessage || flags.isMyMessage) &&
  !flags.isComment &&
  !flags.isDirect &&
  !flags.isNotSentMessage

const ENTRIES: readonly Entry[] = [
  {
    type: ActionType.React,
    title: common.react,
    icon: { name: "emoji-plus" },
    isShown: ({ isNotSentMessage }) => !isNotSentMessage,
  },
  {
    type: ActionType.PaidLike,
    title: common.paidLike,
    icon: { name: "money-plus" },
    isShown: ({ isPaidLike, isRoomOwnerMessage, isAssistant }) =>
      isPaidLike && !(isRoomOwnerMessage && isAssistant),
  },
  {
    type: ActionType.Reply,
    title: common.quote,
    icon: { name: "quote" },
    isShown: ({ isNotSentMessage, canWriteMessage, isOpen, isPaidMessage }) =>
      !isNotSentMessage && canWriteMessage && isOpen && !isPaidMessage,
  },
  {
    type: ActionType.Move,
    title: common.move,
    icon: { name: "move-bold" },
    isShown: (flags) =>
      (flags.canManageMessage || flags.isMyMessage) &&
      flags.isOpen &&
      !flags.hasPayment &&
      !flags.isRedEnvelope &&
      !flags.isNotSentMessage,
  },
  {
    type: ActionType.Forward,
    title: common.forward,
    icon: { name: "forward" },
    isShown: ({ isNotSentMessage, isPaidMessage, isProduct }) =>
      !isNotSentMessage && !isPaidMessage && !isProduct,
  },
  {
    type: ActionType.Share,
    title: common.share,
    icon: { name: "share-bold" },
    // The service knows nothing yet of a message that was not sent, nor has it a link.
    isShown: ({ isComment, isNotSentMessage }) => !isComment && !isNotSentMessage,
  },
  {
    type: ActionType.Copy,
    title: common.copy,
    icon: { name: "copy" },
    isShown: ({ isVoiceMessage, isPaidMessage, hasText }) =>
      !isVoiceMessage && !isPaidMessage && hasText,
  },
  {
    type: ActionType.Report,
    title: common.report,
    icon: { name: "flag-sharp" },
    isShown: ({ isSupportGroup, isMyMessage, canManageMessage }) =>
      !isSupportGroup && !isMyMessage && !canManageMessage,
  },
  {
    type: ActionType.Pin,
    title: common.pin,
    icon: { name: "pin", style: { transform: "rotate(90deg)" } },
    isShown: (flags) =>
      flags.couldPinMessage &&
      !flags.isRedEnvelope &&
      !flags.isNotSentMessage &&
      !flags.isComment &&
      !flags.isPinedMessage,
  },
  {
    type: ActionType.Unpin,
    title: common.unpin,
    icon: { name: "unpin" },
    isShown: ({ couldPinMessage, isPinedMessage }) => couldPinMessage && isPinedMessage,
  },
  {
    type: ActionType.Edit,
    title: common.edit,
    icon: { name: "pencil" },
    isShown: (flags) =>
      (flags.isMyMessage || (flags.isRoomOwnerMessage && flags.isAssistant)) &&
      flags.isOpen &&
      !flags.isVoiceMessage &&
      !flags.isRedEnvelope &&
      !flags.isForward &&
      !flags.isNotSentMessage,
  },
  {
    type: ActionType.Delete,
    title: common.delete,
    icon: { name: "trash" },
    isShown: (flags) =>
      ((flags.isMyMessage && !flags.isPaidMessage && !flags.isLockTopic) ||
        (!flags.isDirect && flags.canManageMessage)) &&
      !flags.isRedEnvelope &&
      !flags.hasPayment,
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
    isShown: (flags) => canToggleComments(flags) && !flags.isCommentDeactivated,
  },
  {
    type: ActionType.EnableComment,
    title: common.activateComment,
    icon: { name: "comment-enable" },
    isShown: (flags) => canToggleComments(flags) && flags.isCommentDeactivated,
  },
]

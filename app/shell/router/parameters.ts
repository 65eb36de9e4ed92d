import type { ComponentType, ReactNode } from "react"
import type { MediaFile } from "@/chat-views"
import type { MessageAttachment } from "@/data/protocol"
import type { Obstacle } from "@/data/services"
import type { InactiveTopicType } from "@/foundation"

declare module "@/platform/navigation/Navigation" {
  interface Routes extends ParametersByRoute {}
}

/** What the screens of each route are given. None of it is in a link but the segments of its path. */
export type ParametersByRoute = {
  AppLoading: None
  Auth: SignIn
  Edit: Edit
  Update: { disableBackGesture?: boolean }

  AuthGreeting: SignIn & {
    /** Somebody is signed in, and gets in as soon as this is out of the way. */
    obstacle?: Obstacle
  }
  AuthMethod: SignIn
  AuthTutorials: Redirect & { tutorial?: string }
  AuthVerification: SignIn & { recipient?: string; code?: string; state?: string }
  AuthCongratulation: SignIn & { token: string }
  SettingsViewerProfile: { routeKey?: string; linkOpen?: string; route?: RouteName }

  General: { routeKey?: string; appointmentId?: string; selectedCategories?: Category[] }
  Onboarding: Redirect & { tutorial?: string; linkOpen?: string }
  DirectChat: { id: string; disableBackToRooms?: boolean }
  MemberProfile: { id: string }
  SettingsLanguage: None
  PrivacyAndSecurity: None
  BlockedUsers: None
  HelpAndInformation: None
  SettingsMySubscription: None
  SettingsPaymentSection: None
  DiscoveryCategory: {
    selectedCategories?: Category[]
    groupedCategories: unknown
    action?: (chosenIds: string[]) => unknown
    isRoomCreation?: boolean
    isInterestsSelection?: boolean
  }
  People: None
  AppointmentCreate: {
    patientId?: string
    doctorId?: string
    topicId?: string
    patientContactId?: string
    /** ISO 8601: the day that the form starts from. */
    startDay?: string
    allowedToEditPatient?: boolean
  }
  AppointmentCalendar: { appointmentId?: string }

  RoomAdd: NewRoom
  RoomAddInfo: NewRoom
  RoomTopicInfo: Topic
  Payment: Payment & { messageUuid: string }
  PaymentDonate: Payment
  RoomMemberList: Room
  RoomTopics: Room
  RoomAddTopic: Room
  RoomInactiveTopics: Room & { mode?: InactiveTopicType; isAdmin?: boolean }
  RoomChatWithoutTopic: RoomChat
  RoomChat: RoomChat
  RoomFriends: { friends: readonly unknown[]; roomName?: string }
  RoomChatWithMessage: RoomChat & { commentsCount?: number }
  RoomChatInactiveTopic: RoomChat
  RoomInfo: Room & Invited
  SharedMedia: { props?: Room; roomId?: string }
  SubscriptionOptions: Room & { topicId?: string; messageUUID?: string; messageUuid?: string }
  Product: Topic & { productId?: string; onSend?: () => void; mode?: string }

  MembersAdd: {
    /** Opened with the result where there is no `handler`. */
    path?: RouteName
    handler?: (result: unknown, chosen: unknown) => unknown
    /** Handed back with the result. */
    props: Record<string, unknown>
    multiple?: boolean
    excludeUsers?: string[]
  }
  ReportAbuse: { path?: string; props?: Partial<Topic> & { messageUuid?: string } }
  RoomMessageReactions: Room & { messageUUID: string }
  RoomMessageAttachmentsPick: Partial<Topic> &
    Attachments & {
      /** Just chosen by the user, to be added to the attachments. */
      files?: readonly File[]
    }
  PaidPostMessage: Topic & { messageId?: string; type: string; onSend?: () => void }
  RoomMessageAttachmentsEdit: Attachments & { disableBackToRooms?: boolean }
  RoomMessageViews: Topic & { messageUUID: string }
  DonorListPaidLike: Donors & {
    topicId?: string
    messageUUID?: string
    isAssistant?: boolean
    isOwnMessage?: boolean
    redEnvelopeId?: string
  }
  RoomForwardMessage: {
    /** Ids of the messages, by which this device knows them. */
    messageId: readonly string[]
    /** Offer only these rooms. */
    allowedRooms?: readonly string[]
    /** Move the messages within the one allowed room, in place of sending copies. */
    isMoveToTopic?: boolean
    /** Stands in the comment at first. */
    defaultMessage?: string
    selectedTopicIds?: readonly string[]
  }
  RoomForwardPatient: { patientId: string }
  Share: { data: string }
  MediaViewer: {
    props: {
      attachments?: readonly MediaFile[]
      /** The one shown first. */
      pressedIndex?: number
      hasSaveButton?: boolean
    }
  }
  QRCodeScanner: None
  QRCodeViewer: {
    /** Shown as a QR code. */
    link?: string
    /** The text that is shared with the picture: an entry of `invitation` and its values. */
    options?: { message?: string; params?: Record<string, string> }
  }

  MonetizationRoom: Room
  AddProductPrice: Room & { productPrice?: unknown; refetchProductPrices?: () => unknown }
  ChangeDonationMessage: Room
  DonorList: Donors
}

export type RouteName = keyof ParametersByRoute

type None = Record<never, never>
type Room = { roomId: string }
type Topic = Room & { topicId: string }
type Donors = Room & { type?: string }

/** `method` is "phone", or the name of another way to sign in. */
type SignIn = { method?: string }

/** Where to go after this screen. */
type Redirect = { redirectRoute?: RouteName; redirectRouteParams?: Record<string, unknown> }

/** People just chosen, who are invited to the room when its screen opens. */
type Invited = {
  /** Ids of users and phone numbers. */
  users?: string[]
  /** Phone numbers without an account. */
  recipients?: string[]
}

type RoomChat = Room &
  Invited & {
    topicId?: string
    /** The message to scroll to. */
    messageUuid?: string
    /** Set where the comments of this message are shown. */
    commentId?: string
    backToTopic?: boolean
    isSearching?: boolean
    /** Marked in the message. */
    fullSearchValue?: string
    inactiveMode?: InactiveTopicType
    dismissKeyboard?: boolean
    /** Keeps the screens between the home screen and this one. */
    disableBackToRooms?: boolean
    /** Set where back leads to the screen before, not to the rooms. */
    routeKey?: string
  }

type Payment = Topic & { paymentType: string; paymentResponse: string }

type Attachments = {
  /** Gets all that is chosen in the end, in order, in place of `attachments`. */
  handleAddAttachments: (attachments: readonly MessageAttachment[]) => unknown
  /** Chosen so far. */
  attachments?: readonly MessageAttachment[]
}

type Category = { id: string; name: string; parentName?: string; parentId?: string }

type NewRoom = {
  type?: string
  opened?: boolean
  isOfficial?: boolean
  selectedCategories?: Category[]
  name?: string
  description?: string
  image?: string
  onCreateRoom?: (result: never) => unknown
}

type Edit = {
  title?: string
  description?: string
  value?: unknown
  defaultValue?: unknown
  inputProps?: object
  /** Fails with what is wrong. */
  validation?: (value: never) => unknown
  /** Whether there is nothing to save. */
  compare?: (initial: never, current: never) => boolean
  /** Saves the value. */
  handler: (value: never) => unknown
  renderCustomComponent?: () => ComponentType<never>
  customComponentProps?: object
  onlyCustomComponent?: boolean
  renderCustomHeader?: () => ReactNode
  headerContainerStyle?: object
  contentStyle?: object
}

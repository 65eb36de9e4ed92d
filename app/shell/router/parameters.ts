import type { MediaFile } from "@/chat-views"
import type { MessageAttachment, ProductPrice, User } from "@/data/protocol"
import type { Obstacle } from "@/data/services"
import type { InactiveTopicType, RoomType, SelectedCategory } from "@/foundation"
import type { AppointmentFormValues } from "@/screens/appointments/form"
import type { EditRequest } from "@/screens/edit"
import type { ProductValues } from "@/screens/shop"

declare module "@/platform/navigation/Navigation" {
  interface Routes extends ParametersByRoute {}
}

/** The parameters of each route. Links can only set those in the path or in `query`. */
export type ParametersByRoute = {
  AppLoading: { disableBackGesture?: boolean }
  Auth: SignIn
  /** Opened by `editValue`. */
  Edit: { request: EditRequest<unknown>; onClose: (value?: unknown) => void }
  Update: { disableBackGesture?: boolean }

  AuthGreeting: SignIn & {
    /**
     * The reason why the signed-in user can't enter yet. The client continues as soon as it is
     * gone.
     */
    obstacle?: Obstacle
  }
  AuthMethod: SignIn
  AuthTutorials: Redirect & { tutorial?: string }
  AuthVerification: SignIn & { recipient?: string; code?: string; state?: string }
  AuthCongratulation: SignIn & { token: string }
  SettingsViewerProfile: { routeKey?: string; linkOpen?: string; route?: RouteName }

  General: {
    routeKey?: string
    appointmentId?: string
    selectedCategories?: readonly SelectedCategory[]
  }
  Onboarding: Redirect & { tutorial?: string; linkOpen?: string }
  DirectChat: {
    id: string
    /** The user has pressed a button for this. Links can't set it, so the screen asks first. */
    isChosen?: boolean
    disableBackToRooms?: boolean
  }
  MemberProfile: { id: string }
  SettingsLanguage: None
  PrivacyAndSecurity: None
  BlockedUsers: None
  HelpAndInformation: None
  SettingsEmail: None
  SettingsACL: None
  SettingsPin: None
  SettingsMySubscription: None
  SettingsPaymentSection: None
  /** The selection is set as the parameter `selectedCategories` of the screen below. */
  DiscoveryCategory: {
    selectedCategories?: readonly SelectedCategory[]
    /** Called with the ids of the selection. */
    action?: (chosenIds: string[]) => unknown
    /** Selects the categories of a room. */
    isRoomCreation?: boolean
    /** Selects the viewer's interests. */
    isInterestsSelection?: boolean
  }
  People: None
  AppointmentCreate: Requested & {
    /** The user who is invited. */
    patientId?: string
    /** The viewer, who offers the appointment. */
    doctorId?: string
    topicId?: string
    /** For somebody without an account: the id of the contact, or just a phone number. */
    patientContactId?: string
    /** The initial day of the form in ISO 8601. */
    startDay?: string
    allowedToEditPatient?: boolean
    /** What the user has entered so far. After a reload, the days are texts. */
    values?: AppointmentFormValues
  }
  AppointmentCalendar: { appointmentId?: string }

  RoomAdd: NewRoom & Requested
  RoomTopicInfo: Topic
  Payment: Payment & { messageUuid: string }
  PaymentDonate: Payment
  RoomMemberList: Room
  RoomTopics: Room
  RoomAddTopic: Room & Requested
  RoomInactiveTopics: Room & { mode?: InactiveTopicType }
  RoomChatWithoutTopic: RoomChat
  RoomChat: RoomChat
  RoomFriends: {
    friends: readonly Pick<User, "id" | "visibleAs" | "avatar" | "about">[]
    roomName: string
  }
  RoomChatWithMessage: RoomChat & { commentsCount?: number }
  RoomChatInactiveTopic: RoomChat
  RoomInfo: Room & Invited
  SharedMedia: Room
  SubscriptionOptions: Room & { topicId?: string; messageUUID?: string; messageUuid?: string }
  Product: Topic &
    Requested & {
      /** The product to edit. Without it, the user creates a new one. */
      productId?: string
      /** Called after the product was published. */
      onSend?: () => void
      /** The step of the wizard. */
      mode?: "info" | "attachments" | "details"
      /** What the user has entered so far. */
      changes?: Partial<ProductValues>
    }

  MembersAdd: {
    /** The screen to open with the result if there is no `handler`. */
    path?: RouteName
    handler?: (result: PickedPeople, chosen: readonly PickedPerson[]) => unknown
    /** Returned together with the result. */
    props: Record<string, unknown>
    /** The people who are chosen at first. */
    chosen?: readonly PickedPerson[]
    /** Called after each change of the choice, to keep it if the user goes back. */
    onChoose?: (chosen: readonly PickedPerson[]) => void
    multiple?: boolean
    excludeUsers?: string[]
  }
  ReportAbuse: { path?: string; props?: Partial<Topic> & { messageUuid?: string } }
  RoomMessageReactions: Room & { messageUUID: string }
  RoomMessageAttachmentsPick: Partial<Topic> &
    Attachments & {
      /** Files that the user has just picked and that are added to the attachments. */
      files?: readonly File[]
    }
  PaidPostMessage: Topic & {
    /** The local id of the post to edit. */
    messageId?: string
    /** A `PaidVariant`: a post that is paid for separately, or one for subscribers. */
    type: string
    /** Called when the post was sent and the screen has closed. */
    onSend?: () => void
    /** Called with the id of the post if a topic is created for it. */
    onNewTopic?: (messageId: string) => void
  }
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
    /** The local ids of the messages. */
    messageId: readonly string[]
    /** Offers only these rooms. */
    allowedRooms?: readonly string[]
    /** Moves the messages within the single allowed room instead of sending copies. */
    isMoveToTopic?: boolean
    /** The initial text of the comment. */
    defaultMessage?: string
    selectedTopicIds?: readonly string[]
  }
  RoomForwardPatient: { patientId: string }
  Share: { data: string }
  MediaViewer: {
    props: {
      attachments?: readonly MediaFile[]
      /** The index of the initial attachment. */
      pressedIndex?: number
      hasSaveButton?: boolean
    }
  }
  QRCodeScanner: None
  QRCodeViewer: {
    /** The content of the QR code. */
    link?: string
    /** The text that is shared with the picture: an entry of `invitation` and its values. */
    options?: { message?: string; params?: Record<string, string> }
  }

  MonetizationRoom: Room
  AddProductPrice: Room &
    Requested & {
      /** The plan to show. Without it, the screen creates one. */
      productPrice?: ProductPrice
      /** Called after a change, to update the list of plans. */
      refetchProductPrices?: () => unknown
    }
  DonorList: Donors
}

export type RouteName = keyof ParametersByRoute

type None = Record<never, never>
type Room = { roomId: string }
type Topic = Room & { topicId: string }
type Donors = Room & { type?: string }

/** `method` is "phone", or the name of another way to sign in. */
type SignIn = { method?: string }

/** The screen to open next. */
type Redirect = { redirectRoute?: RouteName; redirectRouteParams?: Record<string, unknown> }

/** Users to invite when the room's screen opens. */
type Invited = {
  /** User ids and phone numbers. */
  users?: string[]
  /** Phone numbers without an account. */
  recipients?: string[]
}

type RoomChat = Room &
  Invited & {
    topicId?: string
    /** The message to scroll to. */
    messageUuid?: string
    /** Set to show the comments on this message. */
    commentId?: string
    backToTopic?: boolean
    isSearching?: boolean
    /** Highlighted in the message. */
    fullSearchValue?: string
    inactiveMode?: InactiveTopicType
    dismissKeyboard?: boolean
    /** Keeps the screens between the home screen and this one. */
    disableBackToRooms?: boolean
    /** If set, going back leads to the previous screen instead of the list of rooms. */
    routeKey?: string
  }

type Payment = Topic & { paymentType: string; paymentResponse: string }

type Attachments = {
  /** Called with the complete selection in its order, which replaces `attachments`. */
  handleAddAttachments: (attachments: readonly MessageAttachment[]) => unknown
  /** The current selection. */
  attachments?: readonly MessageAttachment[]
}

/** A room that the user is creating. Its values are missing until the user chooses them. */
type NewRoom = {
  /** The step of the wizard. The first one has no name. */
  step?: "info"
  type?: RoomType
  opened?: boolean
  isOfficial?: boolean
  selectedCategories?: readonly SelectedCategory[]
  name?: string
  description?: string
  image?: string
  members?: readonly PickedPerson[]
}

/**
 * Set by `useCreation` while it is unknown whether the service has created what the user has entered:
 * the requests, and when the first one was sent.
 */
type Requested = { requested?: { sent: object[]; since: string } }

type PickedPeople = {
  /** The ids of users, and all phone numbers and addresses of people without an account. */
  users?: string[]
  /** The phone numbers and addresses of people without an account. */
  recipients?: string[]
}

type PickedPerson = {
  /** The id of a contact or user, or a phone number that the user has typed. */
  id: string
  visibleAs: string
  avatar?: string
  userId?: string
  /** For somebody without an account: the e-mail addresses and phone numbers. */
  recipients?: string[]
}

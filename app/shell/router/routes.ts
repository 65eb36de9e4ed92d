import type { ComponentType } from "react"
import { isHIX } from "@/foundation"
// Part of the first files, because new users see it first.
import { AuthGreetingScreen } from "@/screens/sign-in/greeting"
import { AppLoadingScreen } from "@/ui"
import type { ParametersByRoute, RouteName } from "./parameters"

// To add a screen, add a route with a function that loads the component:
//
//   RoomInfo: {
//     path: "room/info/:roomId",
//     shows: ["roomId"],
//     screen: async () => (await import("@/screens/room-admin/info")).RoomInfoScreen,
//   },
//
// The component has no props. It reads the parameters that ./parameters.ts declares for the route
// with `useRouteParameters("RoomInfo")` from `@/platform/navigation`. Any code can open the screen
// with `Navigation.navigate("RoomInfo", { roomId })`.

export type Route<Name extends RouteName = RouteName> = {
  /**
   * The parameters that tell which record the screen shows or what it was opened for. With other
   * values, a new screen opens, even if one of this route is already open. The remaining parameters
   * only say what to do on the screen, and an open screen receives their new values.
   */
  shows: readonly (keyof ParametersByRoute[Name])[]
  /**
   * The path of links to this screen, after the client's scheme or web address. Segments with a
   * colon become parameters. If there are several paths, the screen's own address is the first one
   * for which all parameters are known.
   *
   * Anyone can send the user a link, so a screen that it opens only shows something or asks. If the
   * screen acts as soon as it opens, that needs a parameter that links can't set, such as `isChosen`
   * of `DirectChat`.
   */
  path?: string | readonly string[]
  /**
   * "screens": the screen depends on data from the previous one, so links can't open it. "links":
   * links open the screen, but a reload doesn't, because it works only once or belongs to the
   * sign-in.
   */
  from?: "screens" | "links"
  /** The names of query parameters that links can set. */
  query?: readonly string[]
  /** The default parameters. */
  parameters?: object
  /** The screen stays open below the profile of a user whom it lists, so that the viewer can go back. */
  listsUsers?: boolean
  /**
   * The parameters contain what the user has entered. A reload restores all of them, not only those
   * in the path, and they stay when the screen is opened again.
   */
  isKept?: boolean
  /** In a wide window, the screen covers all of it, and not only the column of screens. */
  fillsWindow?: boolean
  /** Loads the component when the screen is first shown. */
  screen: () => Promise<ComponentType>
}

/** The screens for users without a session. */
const signInRoutes = {
  AuthGreeting: {
    path: "auth",
    shows: [],
    from: "links",
    parameters: { method: "phone" },
    screen: async () => AuthGreetingScreen,
  },
  AuthMethod: {
    path: "auth/:method",
    shows: ["method"],
    from: "links",
    screen: async () => (await import("@/screens/sign-in")).AuthMethodScreen,
  },
  AuthTutorials: {
    shows: ["tutorial"],
    screen: async () => (await import("@/screens/sign-in")).AuthTutorialsScreen,
  },
  AuthVerification: {
    path: "auth/:method/verify",
    shows: ["method", "recipient"],
    from: "links",
    query: ["code", "state"],
    screen: async () => (await import("@/screens/sign-in")).AuthVerificationScreen,
  },
  // It has no path, because the parameters contain the token of the new session.
  AuthCongratulation: {
    shows: ["token"],
    screen: async () => (await import("@/screens/sign-in")).AuthCongratulationScreen,
  },
} satisfies Routes

const loadRoomChat = async () => (await import("@/screens/room-chat")).RoomChatScreen

const loadRoomInfo = async () => (await import("@/screens/room-admin/info")).RoomInfoScreen

const loadPayment = async () => (await import("@/screens/room-chat/payment")).PaymentScreen

/** The home screen and the screens that open above it. */
const mainRoutes = {
  // The first screen for a user who has no name yet.
  SettingsViewerProfile: {
    path: "settings/:routeKey",
    shows: [],
    from: "links",
    screen: async () => (await import("@/screens/sign-in")).SettingsViewerProfileScreen,
  },
  General: {
    path: "room",
    shows: [],
    from: "links",
    screen: async () => (await import("@/screens/home")).General,
  },
  Onboarding: {
    path: "room/onboarding/:tutorial/:redirectRoute",
    shows: ["tutorial"],
    from: "links",
    screen: async () => (await import("@/screens/onboarding")).Onboarding,
  },
  DirectChat: {
    path: "room/members/direct/:id",
    shows: ["id"],
    screen: async () => (await import("@/screens/people")).DirectChatScreen,
  },
  MemberProfile: {
    path: "room/members/profile/:id",
    shows: ["id"],
    screen: async () => (await import("@/screens/profile")).MemberProfileScreen,
  },
  SettingsLanguage: {
    path: ["room/language", "auth/language"],
    shows: [],
    screen: async () => (await import("@/screens/settings/language")).SettingsLanguageScreen,
  },
  PrivacyAndSecurity: {
    path: "room/privacy-and-security",
    shows: [],
    screen: async () => (await import("@/screens/settings/privacy")).PrivacyAndSecurity,
  },
  BlockedUsers: {
    path: "room/blocked-users",
    shows: [],
    screen: async () => (await import("@/screens/people")).BlockedUsers,
  },
  HelpAndInformation: {
    path: "room/help-and-information",
    shows: [],
    screen: async () => (await import("@/screens/settings/help")).HelpAndInformation,
  },
  // The next three are steps of setting up an account, and no link leads to them.
  SettingsEmail: {
    shows: [],
    screen: async () => (await import("@/screens/settings/unused/email")).SettingsEmailScreen,
  },
  SettingsACL: {
    shows: [],
    screen: async () => (await import("@/screens/settings/unused/role")).SettingsACLScreen,
  },
  SettingsPin: {
    shows: [],
    screen: async () => (await import("@/screens/settings/unused/pin")).SettingsPinScreen,
  },
  SettingsMySubscription: {
    path: "room/my-subscriptions",
    shows: [],
    screen: async () =>
      (await import("@/screens/settings/subscriptions")).SettingsMySubscriptionScreen,
  },
  SettingsPaymentSection: {
    path: "room/payment-section",
    shows: [],
    screen: async () => (await import("@/screens/settings/payments")).SettingsPaymentSectionScreen,
  },
  DiscoveryCategory: {
    path: "room/discovery-category",
    shows: ["action"],
    from: "screens",
    screen: async () => (await import("@/screens/discovery/categories")).DiscoveryCategoriesScreen,
  },
  ...(!isHIX && {
    People: { shows: [], screen: async () => (await import("@/screens/people")).PeopleScreen },
  }),
  AppointmentCreate: {
    path: "room/appointments/create",
    shows: ["patientId", "patientContactId", "doctorId", "topicId", "startDay"],
    isKept: true,
    screen: async () => (await import("@/screens/appointments/form")).AppointmentFormContainer,
  },
  AppointmentCalendar: {
    path: "room/appointments",
    shows: [],
    screen: async () => (await import("@/screens/appointments/calendar")).AppointmentCalendarScreen,
  },

  RoomAdd: {
    path: ["room/add/:step", "room/add"],
    shows: [],
    isKept: true,
    screen: async () => (await import("@/screens/room-admin/create")).RoomAddScreen,
  },
  RoomTopicInfo: {
    path: "room/info/:roomId/:topicId",
    shows: ["roomId", "topicId"],
    screen: loadRoomInfo,
  },
  Payment: {
    path: "room/:roomId/:topicId/:paymentType/:paymentResponse/:messageUuid",
    shows: ["roomId", "topicId", "messageUuid"],
    from: "links",
    screen: loadPayment,
  },
  PaymentDonate: {
    path: "room/:roomId/:topicId/:paymentType/:paymentResponse",
    shows: ["roomId", "topicId"],
    from: "links",
    screen: loadPayment,
  },
  RoomMemberList: {
    path: "room/:roomId/members",
    shows: ["roomId"],
    screen: async () => (await import("@/screens/room-admin/members")).MemberListScreen,
  },
  RoomTopics: {
    path: "room/:roomId/topics",
    shows: ["roomId"],
    screen: async () => (await import("@/screens/room-admin/topics")).RoomTopicsScreen,
  },
  RoomAddTopic: {
    path: "room/:roomId/topic/add",
    shows: ["roomId"],
    screen: async () => (await import("@/screens/room-admin/topics")).RoomAddTopicScreen,
  },
  RoomInactiveTopics: {
    path: "room/:roomId/topics/inactive",
    shows: ["roomId", "mode"],
    isKept: true,
    screen: async () => (await import("@/screens/room-admin/topics")).RoomInactiveTopicsScreen,
  },
  RoomChat: { path: "room/:roomId/:topicId", shows: ["roomId"], screen: loadRoomChat },
  // The address of the next two routes changes to that of `RoomChat` after the user has selected a
  // topic or the message was shown.
  RoomChatWithoutTopic: {
    path: ["room/:roomId/:topicId", "room/:roomId"],
    shows: ["roomId"],
    screen: loadRoomChat,
  },
  RoomChatWithMessage: {
    path: ["room/:roomId/:topicId/:messageUuid", "room/:roomId/:topicId"],
    shows: ["roomId"],
    screen: loadRoomChat,
  },
  RoomFriends: {
    shows: ["friends"],
    screen: async () => (await import("@/screens/people")).RoomFriendsScreen,
  },
  RoomChatInactiveTopic: { shows: ["roomId"], screen: loadRoomChat },
  RoomInfo: { path: "room/info/:roomId", shows: ["roomId"], screen: loadRoomInfo },
  SharedMedia: {
    path: "room/media/:roomId",
    shows: ["roomId"],
    screen: async () => (await import("@/screens/room-chat/media")).RoomSharedMediaScreen,
  },
  SubscriptionOptions: {
    path: ["room/subscription/:roomId/:messageUuid", "room/subscription/:roomId"],
    shows: ["roomId"],
    screen: async () => (await import("@/screens/subscription")).SubscriptionOptionsScreen,
  },
  Product: {
    path: ["room/product/:roomId/:topicId/:productId", "room/product/:roomId/:topicId"],
    shows: ["roomId", "topicId", "productId"],
    isKept: true,
    screen: async () => (await import("@/screens/shop")).ProductScreen,
  },
} satisfies Routes

/** These slide in from the bottom, above the screens of `mainRoutes`. */
const modalRoutes = {
  MembersAdd: {
    path: "room/members/add",
    shows: ["props"],
    from: "screens",
    screen: async () => (await import("@/screens/room-admin/members")).MembersAddScreen,
  },
  ReportAbuse: {
    path: "room/report/abuse",
    shows: ["props"],
    from: "screens",
    screen: async () => (await import("@/screens/room-chat/report")).ReportScreen,
  },
  RoomMessageReactions: {
    path: "room/:roomId/:messageUUID/reactions",
    shows: ["roomId", "messageUUID"],
    listsUsers: true,
    screen: async () =>
      (await import("@/screens/room-chat/reactions-and-views")).RoomMessageReactionsScreen,
  },
  RoomMessageAttachmentsPick: {
    path: "room/:roomId/:messageUUID/attachments/pick",
    shows: ["handleAddAttachments"],
    from: "screens",
    screen: async () =>
      (await import("@/screens/room-chat/media")).RoomMessageAttachmentsPickScreen,
  },
  PaidPostMessage: {
    path: "room/:roomId/:topicId/paidPost",
    shows: ["roomId", "topicId", "messageId", "type"],
    from: "screens",
    screen: async () => (await import("@/screens/room-chat/paid-post")).PaidPostScreen,
  },
  RoomMessageAttachmentsEdit: {
    path: "room/:roomId/:messageUUID/attachments/edit",
    shows: ["handleAddAttachments"],
    from: "screens",
    screen: async () =>
      (await import("@/screens/room-chat/media")).RoomMessageAttachmentsEditScreen,
  },
  RoomMessageViews: {
    path: "room/:roomId/:messageUUID/views",
    shows: ["roomId", "messageUUID"],
    listsUsers: true,
    screen: async () =>
      (await import("@/screens/room-chat/reactions-and-views")).RoomMessageViewsScreen,
  },
  DonorListPaidLike: {
    path: "room/donor-list-paid-like",
    shows: ["roomId", "messageUUID", "type"],
    from: "screens",
    listsUsers: true,
    screen: async () => (await import("@/screens/earnings/donors")).DonorListScreen,
  },
  RoomForwardMessage: {
    path: "room/:messageId/forward",
    shows: ["messageId"],
    from: "screens",
    screen: async () => (await import("@/screens/room-chat/forward")).RoomForwardMessageScreen,
  },
  RoomForwardPatient: {
    path: "room/:patientId/forward",
    shows: ["patientId"],
    screen: async () => (await import("@/screens/room-chat/forward")).RoomForwardPatientScreen,
  },
  Share: {
    path: "room/share/:data",
    shows: ["data"],
    screen: async () => (await import("@/screens/room-chat/forward")).RoomForwardShareScreen,
  },
  MediaViewer: {
    path: "room/media/view",
    shows: ["props"],
    from: "screens",
    fillsWindow: true,
    screen: async () => (await import("@/screens/room-chat/media")).MediaViewerScreen,
  },
  QRCodeScanner: {
    path: "room/qrcode/scan",
    shows: [],
    screen: async () => (await import("@/screens/qr-codes")).QRCodeScanScreen,
  },
  QRCodeViewer: {
    path: "room/qrcode/view",
    shows: ["link"],
    from: "screens",
    screen: async () => (await import("@/screens/qr-codes")).QRCodeViewScreen,
  },
} satisfies Routes

/** These open above all other screens. */
const topRoutes = {
  Edit: {
    path: "edit",
    shows: ["request"],
    from: "screens",
    screen: async () => (await import("@/screens/edit")).EditScreen,
  },
  Update: {
    path: "update",
    shows: [],
    from: "links",
    screen: async () => (await import("@/screens/update")).UpdateScreen,
  },
  MonetizationRoom: {
    path: "monetization",
    shows: ["roomId"],
    from: "screens",
    screen: async () => (await import("@/screens/monetization")).MonetizationRoomScreen,
  },
  AddProductPrice: {
    path: "monetization/add-product-price",
    shows: ["roomId", "productPrice"],
    from: "screens",
    screen: async () => (await import("@/screens/monetization/plan")).AddProductPriceScreen,
  },
  DonorList: {
    path: "monetization/donor-list",
    shows: ["roomId", "type"],
    from: "screens",
    listsUsers: true,
    screen: async () => (await import("@/screens/earnings/donors")).DonorListScreen,
  },
} satisfies Routes

const firstRoutes = {
  AppLoading: { shows: [], screen: async () => AppLoadingScreen },
  ...signInRoutes,
  ...mainRoutes,
} satisfies Routes

const layers = [firstRoutes, modalRoutes, topRoutes] as const

const complete: Complete = { ...firstRoutes, ...modalRoutes, ...topRoutes }

/** All routes, by any name: one from a link may not exist. */
export const routes = complete as Record<string, AnyRoute>

export type AnyRoute = Omit<Route, "shows"> & { shows: readonly string[] }

/** Returns the layer of a screen. Opening a screen closes all screens of higher layers. */
export const layerOf = (route: string): number => layers.findIndex((layer) => route in layer)

/** Whether the screen belongs to a single room, so that it closes when the user leaves the room. */
export const isRoomRoute = (route: string): boolean =>
  route === "MembersAdd" || (routes[route]?.shows.includes("roomId") ?? false)

export const isSignInRoute = (route: string): boolean => route in signInRoutes

type Routes = { readonly [Name in RouteName]?: Route<Name> }

/** "Auth" is another name for the first screen of the sign-in. One edition has no `People`. */
type Complete = Routes & Record<Exclude<RouteName, "Auth" | "People">, object>

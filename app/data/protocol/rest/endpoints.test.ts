/*
 * Checks which request each endpoint of the client produces, without a network. The table `cases`
 * pairs a call with its expected method, address and body, and one parametrised test runs the
 * rows. A call passes through a proxy, which notes the endpoint's name in `called`, and then
 * through the client to a replaced axios adapter, which stores the finished request in `sent` and
 * answers 500. The test takes that request back and compares it. The last test reads `called` to
 * find endpoints without a row, so it must run after the others.
 */
import axios, { type AxiosRequestConfig } from "axios"
import { afterAll, beforeAll, expect, test, vi } from "vitest"
import { AppointmentRepeatType, PaymentType, RoomType } from "@/foundation"
import { HttpClient } from "./HttpClient"

// Vitest moves this call above the imports, so `HttpClient` already loads with these addresses.
// The other exports stay real, because the rows use enums such as `RoomType`. The two hosts
// differ, which lets the `signinZek` row show that its call leaves the usual service.
vi.mock("@/foundation", async (original) => ({
  ...(await original<object>()),
  API_ENDPOINT: "https://v1.example/api/v1",
  ZEK_API_ENDPOINT: "https://zek.example/api",
}))

/**
 * What becomes of the two ids differs by endpoint: `deleteTopic` puts both in the path and sends
 * no body, `toggleReaction` keeps `topicId` in the body beside `content`, and `deleteMessages`
 * sends both in the body although the room is in the path too.
 */
const inTopic = { roomId: "7", topicId: "9" }
const contacts = ["+358401234567"]
/**
 * When messages are moved, the path names the receiving room, 8; the uuids and both topic ids
 * travel in the body.
 */
const messageUuids = ["a", "b"]
/**
 * Registration chooses its path by `transport`: SMS leads to `/registration/phone`, ZEK to
 * `/registration/zek` and MAIL to `/registration`. In these rows `recipient` becomes `authOrigin`
 * in the body, and the device id goes along unchanged.
 */
const device = { uniqueDeviceId: "d" }

/**
 * Also serves as the expected body, so a field that the client added, dropped or renamed would
 * fail the row. `createRedEnvelope` behaves differently: its row demands that `ownerId` is gone.
 */
const order = { roomId: "7", productId: "4", quantity: 1 }
/**
 * `as const` keeps `"USD"` as a literal type instead of widening it to `string`. The nested
 * `roomId` stays in the body here, whereas `getActiveProductPrices` puts it in the query and uses
 * version 2 of the service.
 */
const plan = {
  product: { name: "Recipes", roomId: "7", description: "One a week" },
  price: { currency: "USD", price: 3, intervalCount: 1 },
} as const
/**
 * Times are texts here, so they come through JSON unchanged and the object can be its own expected
 * body. A `Date` would not: the `syncRooms` row passes `new Date(5)` and has to expect
 * `1970-01-01T00:00:00.005Z`.
 */
const appointment = {
  ownerId: "1",
  title: "Meeting",
  details: "",
  repeatType: AppointmentRepeatType.DAY,
  appointmentDates: ["2024"],
  since: "2024",
  till: "2024",
  invites: [{ invitedUserId: "2" }],
}

/** The expected method and path (below "/api"), the call, and the expected body. */
const cases: [request: string, call: (http: HttpClient) => unknown, body?: unknown][] = [
  [
    "POST https://zek.example/api/signin",
    (http) => http.signinZek({ username: "ann", password: "secret" }),
    { username: "ann", password: "secret", nosso: true, response_type: "code" },
  ],
  [
    "POST /v1/registration/phone",
    (http) => http.createAccount({ ...device, transport: "SMS", recipient: "+358401234567" }),
    { ...device, transport: "SMS", authOrigin: "+358401234567" },
  ],
  [
    "POST /v1/registration/zek",
    (http) => http.createAccount({ ...device, transport: "ZEK", recipient: "code" }),
    { ...device, transport: "ZEK", authOrigin: "code" },
  ],
  [
    "POST /v1/registration",
    (http) => http.createAccount({ ...device, transport: "MAIL", recipient: "a@b.fi" }),
    { ...device, transport: "MAIL", authOrigin: "a@b.fi" },
  ],
  [
    "PUT /v1/registration/phone/code/1234",
    (http) => http.verifyAccount({ code: "1234", recipient: "+358401234567", password: "secret" }),
    { authOrigin: "+358401234567", password: "secret" },
  ],
  ["POST /v1/accounts/referrals?referralId=a%26b", (http) => http.setReferral("a&b")],
  ["POST /v1/accounts/advertisements", (http) => http.setAdvertisements({})],
  ["GET /v1/specialization", (http) => http.getSpecializationList()],

  ["GET /v1/accounts/profile", (http) => http.getProfile()],
  ["PUT /v1/accounts/profile", (http) => http.updateProfile({ name: "Ann" }), { name: "Ann" }],
  [
    "PUT /v1/accounts/profile/alias",
    (http) => http.updateUserLinkAlias({ linkAlias: "ann-cooks" }),
    { linkAlias: "ann-cooks" },
  ],
  [
    "GET /v1/accounts/profile/alias?linkAlias=ann-cooks",
    (http) => http.checkUserLinkAlias({ linkAlias: "ann-cooks" }),
  ],
  [
    "PUT /v1/accounts/addresses",
    (http) => http.putAddress([{ cityName: "Oulu" }]),
    { addresses: [{ cityName: "Oulu" }] },
  ],
  ["POST /v1/accounts/email", (http) => http.setEmail("a@b.fi"), { email: "a@b.fi" }],
  ["GET /v1/accounts/pin", (http) => http.checkResetPinCode()],
  ["POST /v1/accounts/pin", (http) => http.removeResetPinCode()],
  ["GET /v1/encryption-salt", (http) => http.getEncryptionSalt()],

  ["POST /v1/accounts", (http) => http.getUsersByIds(["1", "2"]), { ids: ["1", "2"] }],
  ["POST /v1/accounts", (http) => http.getUsersByRecipient(contacts), { contacts }],
  [
    "POST /v2/accounts/intersect",
    (http) => http.syncUsers({ roomId: "7", roomSize: "LARGE" }),
    { roomId: "7", roomSize: "LARGE" },
  ],
  ["GET /v1/accounts/a%2Fb", (http) => http.getUserById("a/b")],
  ["GET /v1/accounts/zek?username=ann", (http) => http.getUserByName("ann")],
  ["GET /v1/accounts/followings?size=20", (http) => http.getMyFollowings({ size: 20 })],
  ["GET /v1/accounts/followers?size=10000", (http) => http.getMyFollowers()],
  ["POST /v1/accounts/follow/5", (http) => http.followUser({ userId: "5" })],
  ["DELETE /v1/accounts/follow/5", (http) => http.unFollowUser({ userId: "5" })],
  ["POST /v1/accounts/last-seen", (http) => http.getUsersLastSeen(["1", "2"]), ["1", "2"]],
  [
    "PUT /v1/accounts/name-alias",
    (http) => http.updateUserNameAlias({ alias: "Mum", aliasFor: "5" }),
    { alias: "Mum", aliasFor: "5" },
  ],

  ["GET /v1/notifications/preferences", (http) => http.getNotificationsPreferences()],
  [
    "PUT /v1/notifications/preferences/mute/rooms/7",
    (http) => http.updateNotificationsPreferencesByType({ type: "rooms", id: "7", flag: true }),
  ],
  [
    "PUT /v1/notifications/preferences/unmute/users/5",
    (http) => http.updateNotificationsPreferencesByType({ id: "5", flag: false }),
  ],
  ["GET /v1/notifications/preferences/blocked/users", (http) => http.getBlockedUsers()],
  [
    "POST /v1/devices/subscribe",
    (http) => http.subscribeNotifications("t"),
    { token: "t", clientType: "IOS" },
  ],
  ["POST /v1/devices/logout", (http) => http.unSubscribeNotifications()],

  ["POST /v1/rooms", (http) => http.syncRooms([])],
  [
    "POST /v1/rooms",
    (http) =>
      http.syncRooms([
        { id: "7", metaSynced: new Date(5), lastMessage: { uuid: "u" } },
        { id: "8", metaSynced: null, lastMessage: null },
      ]),
    {
      lastEvents: [
        { roomId: "7", synced: "1970-01-01T00:00:00.005Z", lastMessageUuid: "u", isDefault: false },
        { roomId: "8", synced: null, lastMessageUuid: null, isDefault: false },
      ],
    },
  ],
  ["GET /v1/feed/rooms?id=7&id=8", (http) => http.syncFeedRooms({ ids: ["7", "8"] })],
  ["GET /v1/rooms/7", (http) => http.getRoomById("7")],
  ...(
    [
      [RoomType.GROUP, "/group"],
      [RoomType.CHANNEL, "/channel"],
      [RoomType.DIRECT, "/direct"],
      [RoomType.PRIVATE, ""],
    ] as const
  ).map(([type, end]): (typeof cases)[0] => [
    `POST /v1/rooms${end}`,
    (http) => http.createRoom({ type, image: "" }),
    { type, avatar: null },
  ]),
  ["PATCH /v1/rooms/7", (http) => http.updateRoom("7", { opened: true }), { isOpen: true }],
  ["POST /v1/rooms/7/join", (http) => http.joinToRoom("7")],
  ["POST /v1/rooms/7/leave", (http) => http.leaveRoom("7")],
  ["POST /v1/rooms/7/close", (http) => http.closeRoom("7")],
  ["POST /v1/rooms/direct/join", (http) => http.joinToDirectRoomsByInvitations()],
  ["POST /v1/rooms/support", (http) => http.supportRooms()],
  [
    "PUT /v1/rooms/7/alias",
    (http) => http.updateRoomLinkAlias({ roomId: "7", linkAlias: "cooking" }),
    { linkAlias: "cooking" },
  ],
  [
    "GET /v1/rooms/7/alias?roomId=7&linkAlias=cooking",
    (http) => http.checkRoomLinkAlias({ roomId: "7", linkAlias: "cooking" }),
  ],
  ["GET /v1/creators/5/rooms?size=50", (http) => http.getPublicRooms("5")],
  ["GET /v2/public/rooms/discovery?size=30", (http) => http.discoverRooms()],
  ["GET /v1/public/room-categories", (http) => http.getCategories()],
  ["GET /v1/rooms/statistic?modified=2024", (http) => http.getStatistic("2024")],
  [
    "POST /v1/rooms/should-sync?lastRoomSyncTime=2024",
    (http) => http.shouldSyncNewMessages("2024"),
  ],

  ["POST /v1/rooms/7/admins", (http) => http.addAdminsByIds("7", ["5"]), { accounts: ["5"] }],
  ["DELETE /v1/rooms/7/admins", (http) => http.removeAdminsByIds("7", ["5"]), { accounts: ["5"] }],
  [
    "POST /v1/rooms/7/assistants",
    (http) => http.addAssistantsByIds("7", ["5"]),
    { accounts: ["5"] },
  ],
  [
    "DELETE /v1/rooms/7/assistants",
    (http) => http.removeAssistantsByIds("7", ["5"]),
    { accounts: ["5"] },
  ],
  [
    "POST /v1/rooms/7/members/5/ban",
    (http) => http.banRoomMember({ roomId: "7", memberId: "5" }),
    {},
  ],
  [
    "DELETE /v1/rooms/7/members/5/ban",
    (http) => http.unbanRoomMember({ roomId: "7", memberId: "5" }),
    {},
  ],
  ["GET /v1/invites", (http) => http.getInvitations()],
  ["POST /v1/invites/3/decline", (http) => http.declineInvitation("3")],
  [
    "POST /v1/rooms/7/invite",
    (http) => http.inviteUsersByIds({ roomId: "7", contacts }),
    { contacts },
  ],
  [
    "POST /v1/rooms/7/topics/9/invite",
    (http) => http.inviteUsersByIds({ ...inTopic, contacts }),
    { contacts },
  ],
  ["GET /v1/rooms/7/invited", (http) => http.getInvitedUsers("7")],
  ["POST /v1/report/abuse", (http) => http.reportAbuse({ reason: "spam" }), { reason: "spam" }],

  ["GET /v1/rooms/7/topics", (http) => http.getTopics("7")],
  ["GET /v1/rooms/7/topics/9", (http) => http.getTopicById("7", "9")],
  [
    "POST /v1/rooms/7/topics",
    (http) => http.createTopic({ roomId: "7", name: "News", isLocked: true }),
    { roomId: "7", name: "News", pinnedMessage: null },
  ],
  ["POST /v1/rooms/notifications/topics?name=a+b", (http) => http.createNotificationTopic("a b")],
  [
    "PATCH /v1/rooms/7/topics/9",
    (http) => http.updateTopic({ roomId: "7", id: "9", pinnedMessage: "a" }),
    { roomId: "7", id: "9", pinnedMessage: "a" },
  ],
  ["PUT /v1/notifications/preferences/follow/topics/9", (http) => http.followTopic({ id: "9" })],
  [
    "PUT /v1/notifications/preferences/unfollow/topics/9",
    (http) => http.unfollowTopic({ id: "9" }),
  ],
  ["DELETE /v1/rooms/7/topics/9", (http) => http.deleteTopic(inTopic)],
  ["POST /v1/rooms/7/topics/9/restore", (http) => http.restoreTopic(inTopic), {}],
  [
    "POST /v1/rooms/7/topics/9/pin/a",
    (http) => http.pinMessageInTopic({ ...inTopic, messageUuid: "a" }),
  ],
  ["POST /v1/rooms/7/topics/9/unpin", (http) => http.unpinMessageInTopic(inTopic)],
  ["POST /v1/rooms/7/topics/9/lock", (http) => http.lockTopic({ ...inTopic, isLock: true })],
  ["POST /v1/rooms/7/topics/9/unlock", (http) => http.lockTopic({ ...inTopic, isLock: false })],

  ["GET /v1/rooms/7/messages/a?topicId=9", (http) => http.getMessageById("a", "7", "9")],
  [
    "GET /v2/rooms/7/messages/history?roomId=7&topicId=9",
    (http) => http.getMessagesBySynced("7", { topicId: "9", modified: undefined }),
  ],
  [
    "POST /v1/rooms/7/messages",
    (http) => http.createMessage({ roomId: "7", id: "1", read: true }),
    expect.not.objectContaining({ read: true }),
  ],
  [
    "PUT /v1/rooms/7/messages/a",
    (http) => http.updateMessage({ roomId: "7", uuid: "a", read: true }),
    { roomId: "7", uuid: "a", read: true },
  ],
  ["DELETE /v2/rooms/7/messages/9/a", (http) => http.deleteMessage({ ...inTopic, id: "a" })],
  [
    "DELETE /v1/rooms/7/messages",
    (http) => http.deleteMessages({ ...inTopic, messageUuids }),
    { ...inTopic, messageUuids },
  ],
  [
    "POST /v1/rooms/8/messages/move",
    (http) => http.moveMessages({ newRoomId: "8", newTopicId: "1", oldTopicId: "9", messageUuids }),
    { newRoomId: "8", newTopicId: "1", oldTopicId: "9", messageUuids },
  ],
  ["GET /v2/rooms/7/messages/9/a/views", (http) => http.getMessageViewers("7", "9", "a")],
  [
    "POST /v1/rooms/7/messages/a/reactions",
    (http) => http.toggleReaction({ ...inTopic, uuid: "a", content: "👍" }),
    { content: "👍", topicId: "9" },
  ],
  ["GET /v1/rooms/7/messages/a/reactions/members", (http) => http.getReactedUsers("7", "a")],
  [
    "GET /v1/rooms/7/messages/a/reactions/%F0%9F%91%8D/members",
    (http) => http.getReactedUsersByReaction("7", "a", "👍"),
  ],
  [
    "POST /v1/rooms/7/messages/a/comments/toggle",
    (http) => http.toggleComment({ roomId: "7", uuid: "a", topicName: "Comments" }),
    { name: "Comments" },
  ],
  [
    "POST /v1/comments/count",
    (http) => http.getCommentsCount({ roomId: "7", uuids: ["a"] }),
    { roomId: "7", uuids: ["a"] },
  ],
  ["POST /v1/feed/rebuild", (http) => http.reBuildFeed()],
  ["GET /v1/feed?size=10000", (http) => http.getFeedMessages()],

  ["GET /v1/upload/temp?fileName=a.jpg", (http) => http.getLinkToUpload(true, "a.jpg")],
  ["GET /v1/upload/perm?fileName=a.jpg", (http) => http.getLinkToUpload(false, "a.jpg")],
  ["GET /v1/upload/refresh?oldUrl=old", (http) => http.refreshLink("old")],
  ["GET /v1/public/links/direct?talkTo=5", (http) => http.getDirectLink("5")],
  ["GET /v1/public/links/room?roomId=7&topicId=9", (http) => http.getDeepLink("7", "9")],
  [
    "GET /v1/links/preview?url=https:%2F%2Fa.example%2Fb&language=en",
    (http) => http.getLinkPreview("https://a.example/b", "en"),
  ],
  ["GET /v1/public/version/android", (http) => http.getVersion()],

  ...(
    [
      [PaymentType.Donate, "donate"],
      [PaymentType.PaidLike, "pay"],
      [PaymentType.Product, "pay/product"],
      [PaymentType.PayPerPost, "pay/post"],
      [PaymentType.AppointmentInvite, "pay/appointment-invite"],
    ] as const
  ).map(([type, end]): (typeof cases)[0] => [
    `POST /v2/payments/stripe/${end}`,
    (http) => http.getStripeClientSecret({ type, amount: 3 }),
    { amount: 3 },
  ]),
  [
    "POST /v1/payments/stripe/pay",
    (http) => http.getStripeSessionId({ type: PaymentType.PaidLike, amount: 3 }),
    { amount: 3 },
  ],
  [
    "POST /v1/payments/stripe/fail",
    (http) => http.cancelPaymentStripe({ paymentId: "p" }),
    { paymentId: "p" },
  ],
  [
    "POST /v2/payments/stripe/payment-method/attach",
    (http) => http.attachPaymentMethod({ paymentMethodId: "c" }),
    { paymentMethodId: "c" },
  ],
  [
    "POST /v2/payments/stripe/setup-intent?roomId=7",
    (http) => http.createPaymentMethod({ roomId: "7", paymentMethodId: undefined }),
  ],
  [
    "POST /v2/payments/stripe/customers?paymentMethodId=c",
    (http) => http.createCustomStripeAccount({ paymentMethodId: "c" }),
  ],
  [
    "GET /v1/payments/my-cards?roomId=7&isSubscription=true",
    (http) => http.getSavedCards({ roomId: "7", isSubscription: true }),
  ],
  ["POST /v1/payments/accounts/custom", (http) => http.getPaymentCustomAccount({ a: 1 }), { a: 1 }],
  ["GET /v1/payments/hix/usd/rate", (http) => http.getRate({ type: "usd" })],
  [
    "POST /v1/payments/hix/tip",
    (http) => http.paymentHix({ type: PaymentType.PaidLike, amount: 3 }),
    { amount: 3 },
  ],
  ["POST /v1/stripe/accounts/standard", (http) => http.createStandartAccount()],
  ["GET /v1/stripe/accounts/account-links", (http) => http.getAccountLinks()],
  ["GET /v1/stripe/accounts/active", (http) => http.isAccountActive()],
  ["POST /v1/stripe/accounts/disconnect", (http) => http.disconnectStripeAccount()],

  [
    "POST /v1/subscriptions/subscribe/2",
    (http) => http.subscriptionSubscribe({ planId: "2", paymentMethodId: "c" }),
    { paymentMethodId: "c" },
  ],
  [
    "POST /v1/subscriptions/2/payment-method/c",
    (http) => http.updatePaymentMethod({ subscriptionId: "2", paymentMethodId: "c" }),
  ],
  ["POST /v1/subscriptions/2/cancel", (http) => http.cancelSubscriptionPlan("2")],
  ["GET /v1/subscriptions/active?roomId=7", (http) => http.getSubscriptionsByRoom({ roomId: "7" })],
  ["GET /v1/subscriptions/my", (http) => http.getMySubscriptions()],
  [
    "GET /v2/subscriptions/stripe/products-prices?roomId=7",
    (http) => http.getActiveProductPrices({ roomId: "7" }),
  ],
  ["POST /v1/subscriptions/stripe/products-prices", (http) => http.putProductPrice(plan), plan],
  ["DELETE /v1/subscriptions/stripe/prices/2", (http) => http.deactivateProductPrice({ id: "2" })],

  [
    "GET /v1/payments/statistic/messages/a/paid-post?page=0&size=20",
    (http) =>
      http.getDonors({
        type: "messages",
        id: "a",
        paymentTypeUrl: "/paid-post",
        page: 0,
        size: 20,
      }),
  ],
  [
    "GET /v1/payments/statistic/rooms/?size=20",
    (http) => http.getDonors({ type: "rooms", size: 20 }),
  ],
  ["GET /v1/payments/my-amount?roomId=7", (http) => http.getPayments("7")],
  ["GET /v1/payments/statistic/messages/products", (http) => http.getProductsStatistic()],
  [
    "GET /v1/red-envelopes/4/statistic?page=1&size=20",
    (http) => http.getRedEnvelopesStatistic({ redEnvelopeId: "4", page: 1, size: 20 }),
  ],
  ["GET /v1/payments/statistic/total", (http) => http.getTotalPaymentsTransactionsHistory()],
  ["GET /v1/payments/statistic/life-time", (http) => http.getEarnings()],

  [
    "POST /v1/shop-products",
    (http) => http.createProduct({ name: "Pan" }),
    expect.objectContaining({ name: "Pan" }),
  ],
  [
    "PATCH /v1/shop-products/4",
    (http) => http.updateProduct({ id: "4", name: "Pan" }),
    expect.objectContaining({ name: "Pan" }),
  ],
  ["GET /v1/shop-products?productId=4", (http) => http.getProducts({ productId: "4" })],
  ["POST /v1/shop-products/sync", (http) => http.syncProducts({ roomId: "7" }), { roomId: "7" }],
  [
    "POST /v1/shop-products/4/attachments",
    (http) => http.addProductAttachments({ productId: "4", attachments: [{ url: "u" }] }),
    { attachments: [{ url: "u" }] },
  ],
  [
    "DELETE /v1/shop-products/4/attachments/1",
    (http) => http.removeProductAttachment({ productId: "4", id: "1" }),
  ],
  ["POST /v1/orders", (http) => http.confirmOrder(order), order],
  [
    "POST /v1/red-envelopes",
    (http) => http.createRedEnvelope({ roomId: "7", ownerId: "1" }),
    expect.not.objectContaining({ ownerId: "1" }),
  ],
  [
    "POST /v1/red-envelopes/open",
    (http) => http.openRedEnvelope({ redEnvelopeId: "4" }),
    { redEnvelopeId: "4" },
  ],

  ["POST /v2/appointments", (http) => http.createAppointment(appointment), appointment],
  [
    "POST /v1/appointments/sync?size=10000",
    (http) => http.syncAppointments("2024"),
    { modified: "2024" },
  ],
  ["GET /v1/appointments?chainId=1", (http) => http.getAppointment({ chainId: "1" })],
  [
    "POST /v1/appointments/responses",
    (http) => http.respondToAppointmentInvite({ inviteId: "1", response: "ACCEPTED" }),
    { inviteId: "1", response: "ACCEPTED" },
  ],
  [
    "DELETE /v2/appointments",
    (http) => http.deleteAppointment({ id: "1", deleteAll: true }),
    { id: "1", deleteAll: true },
  ],
  [
    "GET /v1/payments/appointments/statistic?page=0&size=20",
    (http) => http.getAppointmentsTransactionsHistory({ page: 0, size: 20 }),
  ],
  ["POST /v1/medical-records/sync", (http) => http.syncPatients({}), {}],
  ["GET /v1/medical-records/6", (http) => http.getPatient("6")],
  ["POST /v1/suggested-messages/sync", (http) => http.syncSuggestedMessages({}), {}],
]

/**
 * Kept before the hook below replaces it, so that `afterAll` can put the real one back.
 */
const { adapter } = axios.defaults
/**
 * Used as a stack: the adapter pushes, and the row that made the call pops. Rows run one after the
 * other, so the latest entry belongs to the row being checked; running them concurrently would mix
 * them up.
 */
const sent: AxiosRequestConfig[] = []

beforeAll(() => {
  // Axios calls the adapter last, after it has merged the settings and serialised the body, so
  // `config` describes what would have gone out.
  axios.defaults.adapter = async (config) => {
    sent.push(config)
    // A failure spares the rows a reply body that would fit each endpoint. Axios's own adapters
    // reject a bad status themselves; this one resolves, so turning 500 into a rejection is left
    // to the code that called it.
    return { status: 500, statusText: "", data: "", headers: {}, config }
  }
})
afterAll(() => {
  axios.defaults.adapter = adapter
})

/**
 * Filled while the rows run. If rows are skipped or filtered out by name, the last test counts
 * their endpoints as left out.
 */
const called = new Set<string>()
/**
 * The endpoint functions hold the client itself, not this proxy, so an endpoint that is merely
 * used inside another one is not recorded. A row has to name it.
 */
const http = new Proxy(new HttpClient(), {
  get: (client, name) => {
    called.add(String(name))
    return Reflect.get(client, name)
  },
})
// There is no `set` trap, so the assignment reaches the client behind the proxy, where the
// endpoint functions find it. Version 2 rows start from this same base: `syncUsers` ends at
// `/v2/accounts/intersect` although the base ends in `/v1`.
http.baseURL = "https://v1.example/api/v1"

// `%s` puts the expected request in the title. Titles can repeat: `POST /v1/rooms` stands for two
// calls of `syncRooms` and for creating a private room, told apart by their bodies. Rows built
// with `map` try one endpoint with several types; for `createRoom`, each type leads to its own
// path and the empty `image` becomes `avatar: null`.
test.each(cases)("%s", async (request, call, body) => {
  // The rejection is awaited first, because `sent` may still be empty right after the call. The
  // status 500 also proves that the request got as far as the adapter: a call that failed earlier,
  // for example while its body was being prepared, would carry no such response.
  await expect(call(http)).rejects.toMatchObject({ response: { status: 500 } })
  const config = sent.pop()!
  // `getUri` joins base address, path and query. Without the host and `/api`, `/v1/accounts/pin`
  // remains, while an address on the other host keeps its full form. Axios writes a space in the
  // query as `+`, hence `name=a+b`, and leaves out a parameter that is undefined, as `modified` is
  // in the `getMessagesBySynced` row.
  const address = axios.getUri(config).replace("https://v1.example/api", "")
  expect(`${config.method?.toUpperCase()} ${address}`).toBe(request)
  // The body is JSON text by now, and `JSON.parse(undefined)` would throw if nothing was sent. A
  // row without a third entry demands that there is no body, which differs from `{}`: `joinToRoom`
  // sends nothing, `banRoomMember` an empty object. Rows with `objectContaining` check just the
  // named field, so the body of `createProduct` may hold more.
  expect(config.data === undefined ? undefined : JSON.parse(config.data)).toEqual(body)
})

test("no endpoint is left out above", () => {
  // Reads a new client and not the proxy, because listing the values through the proxy would mark
  // each name as called, and the check could never fail. `Object.entries` sees own properties,
  // which is how the endpoints are attached; the two names taken out are functions of the client
  // that are not endpoints.
  const endpoints = Object.entries(new HttpClient()).flatMap(([name, value]) =>
    typeof value === "function" && !["validateStatus", "setDeviceInfo"].includes(name) ? name : [],
  )
  // A new endpoint needs a row and a higher number here. The count also notices two groups using
  // one name, where one function replaces the other; the comparison below would miss that.
  expect(endpoints).toHaveLength(138)
  // Comparing names with an empty list, instead of counting them, makes the failure message show
  // which endpoints have no row.
  expect(endpoints.filter((name) => !called.has(name))).toEqual([])
})

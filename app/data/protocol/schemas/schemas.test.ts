/*
 * Runs sample values through the schemas of this directory and compares the results with what the
 * app should send, store or show. Tables of rows hold a schema, a given value and the expected
 * outcome, and one short body runs the rows of a table. Requests, replies and messages go through
 * `cast`, which converts values, renames fields and fills in defaults. Forms go through yup's
 * asynchronous `validate` instead, where the type of the error or the cleaned text counts. The
 * sample constants at the top are shared and never changed, so the tests don't depend on their
 * order.
 */
import { describe, expect, test } from "vitest"
import type { ISchema } from "yup"
import type { SocialType } from "@/foundation"
import { mediaDirectory } from "@/platform/files"
import {
  AddressServerJSONSchema,
  AppointmentsPaginationDatabaseJSONSchema,
  CommentCountsJSONSchema,
  ConfirmMessageServerJSONSchema,
  ContactsDatabaseJSONSchema,
  CreateAccountServerJSONSchema,
  cast,
  DateISO8601JSONSchema,
  DonorsDatabaseJSONSchema,
  ECommerceServerJSONSchema,
  ECommerceShippingPriceJSONSchema,
  getSocialLinkJSONSchema,
  IdsJsonSchema,
  InvitationDatabaseJSONSchema,
  MessageDatabaseJSONSchema,
  MessageServerJSONSchema,
  ProductDatabaseJSONSchema,
  ProductPriceJSONSchema,
  ReactionsDatabaseJSONSchema,
  RoomDatabaseJSONSchema,
  RoomServerJSONSchema,
  reach,
  SwitchToTopicServerJSONSchema,
  SyncRoomsDatabaseJSONSchema,
  SyncUsersServerJSONSchema,
  TopicDatabaseJSONSchema,
  TopicServerJSONSchema,
  UserDatabaseJSONSchema,
  UserLinkAliasJSONSchema,
  UserServerJSONSchema,
  UsersLastSeenDatabaseJSONSchema,
} from "."

/**
 * Stands for a time that is filled in during the cast and so can't be known beforehand. It
 * requires the form of `toISOString`, with three digits for the milliseconds and a final Z.
 */
const time = expect.stringMatching(/^\d{4}-\d\d-\d\dT[\d:]+\.\d{3}Z$/)
/**
 * Used both as an entry of a user's address list and as the input of an address form. The list
 * needs an id as well, so this object on its own is left out there.
 */
const address = { houseNumber: "1", streetName: "s", cityName: "c", zipCode: "z", country: "FI" }
/**
 * The room id is a number on purpose: results must contain the text "7". Rows that need another
 * message type spread this object first and override `type` after it.
 */
const message = { type: "TEXT", roomId: 7, paymentRule: "FREE" }
/**
 * Casts a whole message, not the content alone, because the type of the message decides which form
 * its content has and its room id is passed on to the attachments.
 */
const contentOf = (fields: object) => cast(MessageDatabaseJSONSchema, fields, received).content
/**
 * With this option a record loses fields that its schema doesn't declare, such as `code` in the
 * account request. The test of room types casts without it and therefore keeps `more`.
 */
const received = { dropUndeclared: true }

/**
 * The name comes first because `%s` in the test titles takes the first value of the row. For
 * forms, `expected` is the type of the validation error, not a result.
 */
type Case = [name: string, schema: ISchema<unknown>, given: unknown, expected: unknown]

describe("requests", () => {
  // The given objects use the app's field names, the expected ones those of the service. In the
  // room row, `image: ""` is first renamed to `avatar` and then becomes null, which clears the
  // picture; `opened` becomes `isOpen`; `members` isn't declared for requests and disappears.
  // `type` is required only if the context has `isCreated`, so it may be missing here.
  test.each<Case>([
    [
      "an account by phone",
      CreateAccountServerJSONSchema,
      { recipient: "+1555", transport: "SMS", client: "IOS", uniqueDeviceId: "d", code: "1" },
      { authOrigin: "+1555", transport: "SMS", client: "IOS", uniqueDeviceId: "d" },
    ],
    [
      "a product without a quantity is unlimited",
      ECommerceServerJSONSchema,
      { roomId: "1", price: 5 },
      { roomId: "1", price: 5, currency: "USD", isInfinite: true },
    ],
    [
      "a product that is sold out",
      ECommerceServerJSONSchema,
      { quantity: 0 },
      { quantity: 0, currency: "USD", isInfinite: false },
    ],
    [
      "a room: empty fields are cleared, absent ones stay unchanged",
      RoomServerJSONSchema,
      { name: "n", image: "", description: "", opened: false, members: ["1"] },
      { name: "n", avatar: null, description: null, isOpen: false },
    ],
    [
      "a topic switch",
      SwitchToTopicServerJSONSchema,
      { roomId: "1", topicId: "2", synced: new Date(0), lastMessage: { uuid: "u" } },
      {
        roomId: "1",
        topicId: "2",
        synced: "1970-01-01T00:00:00.000Z",
        lastReadMessageUuid: "u",
      },
    ],
    ["a topic", TopicServerJSONSchema, { roomId: "1" }, { roomId: "1", pinnedMessage: null }],
    [
      "the members of a room",
      SyncUsersServerJSONSchema,
      { roomId: "1", roomSize: "SMALL", synced: new Date(1) },
      { roomId: "1", roomSize: "SMALL", sync: "1970-01-01T00:00:00.001Z" },
    ],
    [
      "all members of a room",
      SyncUsersServerJSONSchema,
      { roomId: 1, synced: null },
      { roomId: "1" },
    ],
    [
      "a profile",
      UserServerJSONSchema,
      { intro: "https://a.b/c", about: "", link: "l", linkAlias: "a" },
      { introLink: "https://a.b/c", about: null },
    ],
    [
      "a confirmation",
      ConfirmMessageServerJSONSchema,
      { read: true, roomId: "1", topicId: "2" },
      { isRead: true, reedRoomId: "1", reedTopicId: "2", backgroundMode: false },
    ],
    [
      "a message",
      MessageServerJSONSchema,
      {
        ...message,
        created: new Date(2),
        state: "SENDING",
        content: {
          message: "hi",
          attachments: [{ url: "u", path: "/p", preSignedUrl: "http://u", roomId: 8 }],
        },
      },
      {
        type: "TEXT",
        roomId: "7",
        paymentRule: "FREE",
        created: "1970-01-01T00:00:00.002Z",
        commentsEnabled: true,
        currency: "USD",
        content: { message: "hi", attachments: [{ url: "u", roomId: "7" }] },
      },
    ],
  ])("%s", (_, schema, given, expected) => {
    // `toStrictEqual` also tells a missing key from one that is undefined. A looser comparison
    // would not notice if a cast began to add empty keys for fields that weren't given.
    expect(cast(schema, given, received)).toStrictEqual(expected)
  })
})

describe("replies and events", () => {
  // The row of synchronised rooms depends on the number of keys. `{ id: 1 }` has one and counts as
  // unchanged, the room with `lastMessage` has two, and the last two rooms have four, which
  // selects the complete schema. Their `topics: []` is needed for that: with three keys they would
  // be cast as rooms with a new message. Room 4 then fails because of "many" and is reduced to its
  // id, while null is dropped.
  test.each<Case>([
    [
      "a product without a type is a shop product",
      ProductDatabaseJSONSchema,
      { id: 1, quantity: null, cover: 4, shippingPrice: 3 },
      { id: "1", quantity: null, currency: "USD", shippingPrice: 3 },
    ],
    [
      "a red envelope",
      ProductDatabaseJSONSchema,
      { id: 1, type: "RED_ENVELOPE", currency: "EUR" },
      { id: "1", type: "RED_ENVELOPE", cover: 1 },
    ],
    [
      "appointments",
      AppointmentsPaginationDatabaseJSONSchema,
      { pagination: {}, content: [{ id: 1, status: "NEW", invites: [null, { id: 2 }] }] },
      { content: [{ id: "1", state: "NEW", currency: "USD", invites: [{ id: "2" }] }] },
    ],
    [
      "an invitation to a direct chat",
      InvitationDatabaseJSONSchema,
      {
        inviteId: 1,
        sender: { id: 2 },
        room: { id: 3, type: "DIRECT", isOpen: false, name: null, avatar: "a" },
      },
      {
        id: "1",
        sender: { id: "2" },
        creatorId: "2",
        room: { id: "3", type: "DIRECT", opened: false, name: null, image: "a", isOfficial: false },
        roomId: "3",
        type: "DIRECT",
        opened: false,
        name: null,
        image: "a",
        isOfficial: false,
      },
    ],
    [
      "an invitation to a topic, without its room",
      InvitationDatabaseJSONSchema,
      { topic: { id: 4, name: "t" } },
      {
        sender: {},
        topic: { id: "4", name: "t" },
        room: { isOfficial: false },
        isOfficial: false,
        topicId: "4",
        topicName: "t",
      },
    ],
    [
      "reactions",
      ReactionsDatabaseJSONSchema,
      [
        { uuid: "u", reactions: [{ content: "x", count: 2, isMy: true, members: [5, 6] }, null] },
        { uuid: "v" },
        7,
      ],
      [
        {
          messageUUID: "u",
          reactions: [
            { id: "u|x", messageUUID: "u", content: "x", count: 2, own: true, members: ["5", "6"] },
          ],
        },
        { messageUUID: "v", reactions: [] },
      ],
    ],
    ["no reactions", ReactionsDatabaseJSONSchema, null, undefined],
    [
      "a topic without a pin clears the stored one",
      TopicDatabaseJSONSchema,
      { id: 1, type: "STANDARD", muted: null },
      { id: "1", type: "STANDARD", muted: false, isLocked: false, pinnedMessage: null },
    ],
    [
      "synchronised rooms: complete, with a new message, or unchanged",
      SyncRoomsDatabaseJSONSchema,
      [
        { id: 1 },
        { id: 2, lastMessage: null },
        null,
        { id: 3, type: "GROUP", topics: [], name: "n" },
        { id: 4, type: "GROUP", topics: [], membersCount: "many" },
      ],
      [
        { id: "1" },
        { id: "2", lastMessage: null, isDefault: false },
        expect.objectContaining({ id: "3", name: "n", topics: [] }),
        { id: "4" },
      ],
    ],
    [
      "when people were last seen",
      UsersLastSeenDatabaseJSONSchema,
      [{ accountId: 1, lastSeen: "2020-01-01T00:00:00.000Z" }],
      [{ id: "1", lastSeen: "2020-01-01T00:00:00.000Z" }],
    ],
    [
      "a user: incomplete records are left out",
      UserDatabaseJSONSchema,
      {
        id: 1,
        type: "GUEST",
        authOrigin: "+1",
        introLink: "i",
        name: null,
        taxInfo: { productVat: 25.5 },
        addresses: [{ id: 2, ...address }, { id: 3, cityName: "x" }, address],
      },
      {
        id: "1",
        synced: time,
        created: time,
        modified: time,
        type: "GUEST",
        recipient: "+1",
        intro: "i",
        name: null,
        addresses: [{ id: "2", ...address, isMain: false }],
      },
    ],
    [
      "a subscription plan without a discount",
      ProductPriceJSONSchema,
      { id: 1, price: "5" },
      { id: "1", price: 5, currency: "USD", product: {} },
    ],
    [
      "a page of donors",
      DonorsDatabaseJSONSchema,
      { totalAmount: 1, pagination: { totalPages: 1 }, content: [{ id: 1, trxAmount: 2 }, ""] },
      {
        totalAmount: 1,
        pagination: { totalPages: 1 },
        content: [{ id: "1", trxAmount: 2, currency: "USD" }],
      },
    ],
    ["ids", IdsJsonSchema, [1, "", null, "0", 0], ["1", "0"]],
  ])("%s", (_, schema, given, expected) => {
    // Matchers such as `time` and `objectContaining` work inside the strict comparison. The
    // complete room needs the latter because its cast also adds many defaults that don't matter in
    // that row.
    expect(cast(schema, given, received)).toStrictEqual(expected)
  })

  // Phone numbers in an address book are often written without a country code, so the cast needs
  // the viewer's country from its context.
  test("contacts of the address book get the country code of the viewer", () => {
    // Mixes usable and unusable entries: "ann" is no e-mail address, `{}` has none, and the second
    // phone entry has a label but no number. They have to vanish without taking the contact with
    // them.
    const contact = {
      recordID: "1",
      givenName: "Ann",
      emailAddresses: [{ email: "ann@example.com" }, { email: "ann" }, {}],
      phoneNumbers: [{ number: "040 1234567" }, { label: "home" }],
    }
    // 358 is the calling code of Finland. "040 1234567" loses its space and the leading 0, which
    // is only dialled within the country, and becomes "+358401234567".
    const context = { countryCode: "FI" }
    // In the second contact `phoneNumbers` isn't a list at all. The contact is kept with `phones:
    // null`, whereas `emails` is absent because nothing was given for it.
    expect(
      cast(ContactsDatabaseJSONSchema, [contact, { recordID: 2, phoneNumbers: "?" }], {
        dropUndeclared: true,
        context,
      }),
    ).toStrictEqual([
      {
        id: "1",
        synced: time,
        givenName: "Ann",
        emails: ["ann@example.com"],
        phones: ["+358401234567"],
      },
      { id: "2", synced: time, phones: null },
    ])
  })

  // `donationsOn` and `paidLikesOn` default to true in channels and to false elsewhere, but a
  // given value wins: the third row turns on donations in a group while paid likes stay off.
  // `isMember` arrives as `isPeeked` with the opposite value. If it is null, there is nothing to
  // negate and the key is missing from the result.
  test.each([
    ["CHANNEL", { isMember: true }, { donationsOn: true, paidLikesOn: true, isPeeked: false }],
    ["GROUP", { isMember: false }, { donationsOn: false, paidLikesOn: false, isPeeked: true }],
    ["GROUP", { donationsOn: true }, { donationsOn: true, paidLikesOn: false }],
    ["DIRECT", { isMember: null, members: null }, { donationsOn: false, paidLikesOn: false }],
  ])("a room of type %s with %o", (type, fields, expected) => {
    // `state` and `more` show two different rules. The schema strips `state` even though
    // undeclared fields are kept in this cast, while `more` is unknown to it and stays.
    const room = { id: 1, type, isOpen: true, avatar: "a", state: "ACTIVE", more: 1, ...fields }
    // The defaults that all four rows have in common. The fields that depend on the row come from
    // `expected`. `muted` and `commentsOn` have no default, so they must not appear.
    expect(cast(RoomDatabaseJSONSchema, room)).toStrictEqual({
      id: "1",
      type,
      opened: true,
      image: "a",
      subscribers: [],
      assistants: [],
      banned: [],
      categories: [],
      isDefault: false,
      hasActiveSubscriptionPlan: false,
      isTopicCreationRestricted: false,
      isPublic: false,
      isFree: true,
      isOfficial: false,
      paymentRule: "FREE",
      more: 1,
      ...expected,
    })
  })
})

describe("messages", () => {
  test("a message record", () => {
    // `isRead` has to arrive as `read`, the null among the mentions has to go, and `reactions`
    // must not become part of the message record.
    const given = { ...message, uuid: "u", isRead: true, reactions: [{}], mentions: [3, null] }
    // The id of the quoted message appears twice in the result: converted within the content, and
    // copied to `originalId` on the message itself.
    expect(
      cast(MessageDatabaseJSONSchema, { ...given, content: { original: { id: 9 } } }, received),
    ).toStrictEqual({
      type: "TEXT",
      roomId: "7",
      paymentRule: "FREE",
      uuid: "u",
      read: true,
      mentions: ["3"],
      synced: time,
      currency: "USD",
      commentsEnabled: true,
      content: { original: { id: "9" } },
      originalId: "9",
    })
  })

  // Several names can lead to the same field, and then one has priority: `dashboardUrl` wins over
  // `receiptUrl`, and `messageDeepLink` over `deepLink`. The content of USER_JOINED keeps unknown
  // fields, that of TIP_INCOME doesn't. The file name contains a mark that reverses the text after
  // it, so it would be displayed as "photo_lmth.png" if the mark weren't removed. Content can also
  // arrive as JSON text; text that can't be parsed gives null.
  test.each([
    [
      "TIP_INCOME",
      { receiptUrl: "r", dashboardUrl: "d", amountUsd: 5, more: 1 },
      { url: "d", amount: 5, currency: "USD" },
    ],
    [
      "SUBSCRIPTION_UPDATED",
      { invoiceUrl: "i", messageDeepLink: "m", deepLink: "d" },
      { url: "i", deepLink: "m", currency: "USD", oldCurrency: "USD", newCurrency: "USD" },
    ],
    [
      "BUY_PRODUCT",
      { customerId: 1, productOwnerId: 2, messageUuid: "u" },
      { senderId: "1", ownerId: "2", messageUUID: "u", currency: "USD" },
    ],
    ["USER_JOINED", { messageDeepLink: "m", more: { x: 1 } }, { deepLink: "m", more: { x: 1 } }],
    [
      "ATTACHMENT",
      { attachments: [{ name: "photo_\u202Egnp.html" }] },
      { attachments: [{ name: "photo_gnp.html", roomId: "7" }] },
    ],
    ["TEXT", '{"message":"hi"}', { message: "hi" }],
    ["TEXT", "no JSON", null],
  ])("the content of %s", (type, content, expected) => {
    expect(contentOf({ ...message, type, content })).toStrictEqual(expected)
  })

  // A path in a message is meant for files of this device, so a value from someone else must not
  // end up there.
  test("received messages can't contain paths of local files", () => {
    // The first attachment has a usable `url` next to fields that only the device itself may set.
    // The second has nothing but a `url` that points into the media directory, so nothing of it
    // may remain.
    const attachments = [
      { url: "u", path: "/mine", signature: "s", roomId: "8", state: "DRAFT" },
      { url: `file://${mediaDirectory}/picked` },
    ]
    // The unknown type makes sure that the rule doesn't depend on a schema for a particular kind
    // of content.
    for (const type of ["ATTACHMENT", "PAYABLE_CONTENT", "UNHEARD_OF"]) {
      const given = { ...message, type, content: { attachments } }
      // The same message also arrives as the last message of a room. This cast passes no options,
      // so the local fields must disappear even where undeclared fields are otherwise kept.
      const room = cast(RoomDatabaseJSONSchema, { type: "GROUP", lastMessage: { ...given, id: 1 } })
      for (const content of [contentOf(given), room.lastMessage?.content]) {
        // The list must have exactly one entry, which proves that the second attachment is gone.
        // Which room id the first one gets is left open, but there must be one.
        expect(content?.attachments).toEqual([{ url: "u", roomId: expect.anything() }])
      }
    }
    const recording = { url: `${mediaDirectory}/picked/1_voiceMessage.mp4` }
    expect(contentOf({ ...message, type: "VOICE", content: recording })?.url).toBeUndefined()
    // `isLocal` in the context marks a message that was written on this device. Its attachments
    // keep `path` and `state`, which uploads in progress would otherwise lose.
    const written = cast(
      MessageDatabaseJSONSchema,
      { ...message, content: { attachments } },
      { context: { isLocal: true } },
    )
    // Both attachments survive, since the lengths of the lists must match. The room id "8" is
    // replaced by the "7" of the message that contains them.
    expect(written.content?.attachments).toMatchObject([
      { path: "/mine", roomId: "7", state: "DRAFT" },
      { roomId: "7" },
    ])
  })
})

test("an invalid entry doesn't affect the others", () => {
  // The two middle entries fail in different ways: one is an object with a count that is no
  // number, the other isn't an object.
  const counts = [
    { uuid: "a", count: 1 },
    { uuid: "b", count: "many" },
    "?",
    { uuid: "c", count: 3 },
  ]
  expect(cast(CommentCountsJSONSchema, counts)).toEqual([counts[0], counts[3]])
})

describe("forms", () => {
  test.each<Case>([
    ["an alias", UserLinkAliasJSONSchema, "my.name-1", undefined],
    ["a short alias", UserLinkAliasJSONSchema, "ab", "min"],
    ["an empty alias", UserLinkAliasJSONSchema, "", "min"],
    ["an alias with a space", UserLinkAliasJSONSchema, "my name", "matches"],
    ["a price in a list of options", reach(ProductPriceJSONSchema, "price"), 1000, "max"],
    ["a discount", reach(ProductPriceJSONSchema, "coupon.amountOff"), 0, "min"],
    ["a typed shipping price", ECommerceShippingPriceJSONSchema, "1000", "max"],
    ["a shipping price from the service", ECommerceShippingPriceJSONSchema, 1000, undefined],
    ["a time", DateISO8601JSONSchema, "2020-01-01T10:00:00.5+02:00", undefined],
    ["a time without fractions", DateISO8601JSONSchema, "2020-01-01T10:00:00Z", "matches"],
    ["no time", DateISO8601JSONSchema, "", undefined],
    ["a profile", getSocialLinkJSONSchema("twitterProfile"), "www.twitter.com/_ann", undefined],
    ["another profile", getSocialLinkJSONSchema("fbProfile"), "https://twitter.com/a", "matches"],
    ["an old profile", getSocialLinkJSONSchema("fbProfile"), "facebook.com/#!/ann", undefined],
    ["no profile", getSocialLinkJSONSchema("fbProfile"), "", undefined],
    ["no site", getSocialLinkJSONSchema("personalSite"), "", undefined],
    ["a site", getSocialLinkJSONSchema("personalSite"), "ann", "url"],
  ])("%s", async (_, schema, value, type) => {
    // Turns both outcomes into a plain value, so that valid and invalid rows can share one
    // comparison.
    const failure = await schema.validate(value).then(
      () => undefined,
      (error) => error.type,
    )
    expect(failure).toBe(type)
  })

  test.each([
    ["twitterProfile", "That's me: https://twitter.com/ann !", "https://twitter.com/ann"],
    ["personalSite", " ann.example/work", "https://ann.example/work"],
    ["personalSite", "", ""],
  ] as const)("a %s entered as '%s' becomes '%s'", async (site, entered, expected) => {
    // `validate` resolves to the converted value, so this checks what a form would go on to save.
    await expect(getSocialLinkJSONSchema(site as SocialType).validate(entered)).resolves.toBe(
      expected,
    )
  })

  test("a stored address is valid", async () => {
    // Optional parts that were never filled in are null in a stored address. Validation must
    // accept them, or an unchanged address couldn't be submitted again.
    const stored = { ...address, apartmentNumber: null, state: null }
    await expect(AddressServerJSONSchema.validate(stored)).resolves.toMatchObject(address)
    // The error names the first invalid field.
    const emptied = { ...address, streetName: "", cityName: null }
    await expect(AddressServerJSONSchema.validate(emptied)).rejects.toMatchObject({
      path: "streetName",
    })
  })
})

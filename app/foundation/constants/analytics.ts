/** The names of the events at the analytics service. */
export const EventTypes = {
  FLOATING_BUTTON_PRESSED: "donation_icon_pressed",
  JOIN_COMMUNITY: "join_community",
  ENTER_COMMUNITY: "enter_community",
  CREATE_COMMUNITY: "create_community",
  LOGIN: "login",
  PURCHASE: "purchase",
  SEARCH: "search",
  SHARE: "share",
  TUTORIAL_BEGIN: "tutorial_begin",
  TUTORIAL_COMPLETE: "tutorial_complete",
  ROOMS_SYNCED: "rooms_synced",
  FIRST_AUTHORISATION_DONE: "first_authorisation_done",
  MINUTE_IN_APP: "minute_in_app",
  PAID_POST_CREATED: "paid_post_created",
  SUBSCRIBERS_POST_CREATED: "subscribers_post_created",
  PRODUCT_CREATED: "product_created",
  SUBSCRIPTION_CREATED: "subscription_created",
  APPOINTMENT_CREATED: "appointment_created",
  MESSAGE_CREATED: "message_created",
  ENTER_FEED: "enter_feed",
  SCROLLING_FEED_TIME: "scrolling_feed_time",
  PURCHASE_FROM_FEED: "purchase_from_feed",
  MESSAGE_REACTION_FROM_FEED: "message_reaction_feed",
  MESSAGE_REACTED: "message_reacted",
  JOIN_COMMUNITY_FROM_FEED: "join_community_from_feed",
  ROOM_CREATION_BEGIN: "room_creation_begin",
  ROOM_CREATION_COMPLETE: "room_creation_complete",
} as const
/**
 * The union of the texts, not of the keys, under the same name as the object, so that one import
 * serves as both value and type. It depends on `as const`, without which it would widen to
 * `string`. The text can differ from its key: `MESSAGE_REACTION_FROM_FEED` stands for
 * "message_reaction_feed".
 */
export type EventTypes = (typeof EventTypes)[keyof typeof EventTypes]

/** The user properties that are sent to the analytics service. */
export const UserProperties = { TYPE: "type", CAMPAIGN: "campaign" } as const
/**
 * Built in the same way: "type" or "campaign". A property added to the object extends the type
 * too.
 */
export type UserProperties = (typeof UserProperties)[keyof typeof UserProperties]

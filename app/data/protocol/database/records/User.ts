import { type UserAchType, UserState, UserType } from "@/foundation"
import {
  boolean,
  date,
  integer,
  link,
  links,
  recordClass,
  text,
  textList,
} from "@/platform/database"
import type { Address } from "./Address"
import type { Contact } from "./Contact"
import type { TaxInfo } from "./TaxInfo"

/** The viewer, or another user. */
export class User extends recordClass("User", "id", {
  id: text(),
  created: date(),
  modified: date({ optional: true }),
  /** When the record was last received from the service. */
  synced: date({ optional: true }),
  /** When the user was last online. */
  lastSeen: date({ optional: true }),
  name: text({ optional: true, indexed: true }),
  /** The name given at registration. */
  initialUsername: text({ optional: true, indexed: true }),
  firstName: text({ optional: true, indexed: true }),
  lastName: text({ optional: true, indexed: true }),
  avatar: text({ optional: true }),
  about: text({ optional: true }),
  /** The phone number (in international form) or user name with which the user signs in. */
  recipient: text({ indexed: true }),
  /** The last part of the profile's address, chosen by the user. */
  linkAlias: text({ optional: true, indexed: true }),
  /** The link to a direct chat with the user. Absent until it is requested for the first time. */
  link: text({ optional: true }),
  /** The viewer has turned off notifications. */
  muted: boolean({ default: false }),
  /**
   * The user's entry in the viewer's address book. Set by `applyContacts`; absent if there is none.
   */
  contact: link<Contact>("Contact"),
  /** The address of the introduction. */
  intro: text({ optional: true }),
  /** The name that the viewer has chosen for the user. */
  nameAlias: text({ optional: true }),
  fbProfile: text({ optional: true }),
  instagramProfile: text({ optional: true }),
  linkedInProfile: text({ optional: true }),
  snapchatProfile: text({ optional: true }),
  twitterProfile: text({ optional: true }),
  mediumProfile: text({ optional: true }),
  personalSite: text({ optional: true }),
  profileLink: text({ optional: true }),
  followersCount: integer({ optional: true }),
  followingCount: integer({ optional: true }),
  /** This and the next three fields: the bank account for payouts. */
  bankName: text({ optional: true }),
  accountNumber: text({ optional: true }),
  routingNumber: text({ optional: true }),
  achAccountType: text<UserAchType>({ optional: true }),
  /** The phone number is visible to everybody. */
  numberAvailability: boolean({ default: false }),
  /** The viewer follows the user. */
  isFavorite: boolean({ default: false }),
  /** Everybody can start a direct chat with the user. */
  oneOnOneAvailability: boolean({ default: true }),
  type: text<UserType>({ default: UserType.USER, indexed: true }),
  state: text<UserState>({ default: UserState.ACTIVE, indexed: true }),
  email: text({ optional: true }),
  /** For doctors: their medical field. */
  specializationId: integer({ optional: true }),
  isVerified: boolean({ optional: true, default: false }),
  emailVerified: boolean({ optional: true, default: false }),
  fax: text({ optional: true }),
  /** The phone number in the profile. For the one used for signing in, see `recipient`. */
  phone: text({ optional: true }),
  taxInfo: link<TaxInfo>("TaxInfo"),
  addresses: links<Address>("Address"),
  /** Ids of the categories that the user chose. */
  interests: textList(),
  /** The user has chosen interests at least once. */
  interestsUpdated: boolean({ default: false }),
}) {
  /** The name that the viewer sees. An alias is used even if it is empty. */
  get visibleAs(): string {
    return this.nameAlias ?? this.contact?.name ?? (this.name || "")
  }

  /** The picture that the viewer sees. */
  get visibleAvatarAs(): string | undefined {
    return this.contact?.avatar ?? (this.avatar || undefined)
  }

  /** Returns a plain copy that stays valid after the record was deleted. */
  toFullJSON() {
    return { ...this.toJSON(), visibleAs: this.visibleAs }
  }
}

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

/** Somebody whom the viewer knows, or the viewer. */
export class User extends recordClass("User", "id", {
  id: text(),
  created: date(),
  modified: date({ optional: true }),
  synced: date({ optional: true }),
  lastSeen: date({ optional: true }),
  name: text({ optional: true, indexed: true }),
  /** The name given at registration. */
  initialUsername: text({ optional: true, indexed: true }),
  firstName: text({ optional: true, indexed: true }),
  lastName: text({ optional: true, indexed: true }),
  avatar: text({ optional: true }),
  about: text({ optional: true }),
  /** What the user signs in with: the phone number in international form, or the user name. */
  recipient: text({ indexed: true }),
  /** The readable end of the profile's address, chosen by the user. */
  linkAlias: text({ optional: true, indexed: true }),
  /** The address that opens a direct chat. Absent until somebody asks for it. */
  link: text({ optional: true }),
  /** The viewer wants no notifications. */
  muted: boolean({ default: false }),
  /** The user's entry in the viewer's address book. */
  contact: link<Contact>("Contact"),
  /** Address of the introduction. */
  intro: text({ optional: true }),
  /** The name that the viewer gave to the user. */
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
  /** This and the next three: the bank account that earnings are paid to. */
  bankName: text({ optional: true }),
  accountNumber: text({ optional: true }),
  routingNumber: text({ optional: true }),
  achAccountType: text<UserAchType>({ optional: true }),
  /** Everybody may see the phone number. */
  numberAvailability: boolean({ default: false }),
  /** The viewer follows the user. */
  isFavorite: boolean({ default: false }),
  /** Everybody may open a direct chat. */
  oneOnOneAvailability: boolean({ default: true }),
  type: text<UserType>({ default: UserType.USER, indexed: true }),
  state: text<UserState>({ default: UserState.ACTIVE, indexed: true }),
  email: text({ optional: true }),
  /** The medical field of a doctor. */
  specializationId: integer({ optional: true }),
  isVerified: boolean({ optional: true, default: false }),
  emailVerified: boolean({ optional: true, default: false }),
  fax: text({ optional: true }),
  /** As given in the profile; `recipient` is the one that signs in. */
  phone: text({ optional: true }),
  taxInfo: link<TaxInfo>("TaxInfo"),
  addresses: links<Address>("Address"),
  /** Ids of the categories that the user chose. */
  interests: textList(),
  interestsUpdated: boolean({ default: false }),
}) {
  /** The name shown to the viewer. An alias holds even when it is empty. */
  get visibleAs(): string {
    return this.nameAlias ?? this.contact?.name ?? (this.name || "")
  }

  /** The picture shown to the viewer. */
  get visibleAvatarAs(): string | undefined {
    return this.contact?.avatar ?? (this.avatar || undefined)
  }

  /** A plain copy that outlives the record. */
  toFullJSON() {
    return { ...this.toJSON(), visibleAs: this.visibleAs }
  }
}

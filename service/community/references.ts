/*
 * Turns the names used in the scripts into what the store and the client need. `castOf` gives a
 * lookup from first names to accounts, which the functions for texts and reactions use to get ids.
 * Pictures and sounds become addresses built from a slug of their name.
 */
import { AttachmentState, AttachmentType } from "../../app/foundation/constants/enums.ts"
import { STORED_ORIGIN } from "../http/exchange.ts"
import type { Account, Content, Message } from "../store/records.ts"
import type { Store } from "../store/store.ts"
import { PEOPLE } from "./script.ts"

/** Resolve what the scripts refer to by name: people, pictures, sounds and reactions. */

export type Cast = (firstName: string) => Account

export const firstNameOf = (name: unknown) => String(name).split(" ")[0] ?? ""

export const castOf = (store: Store, newcomer?: Account): Cast => {
  // People are matched to accounts by phone. A missing account doesn't fail here, but when
  // somebody asks for that name.
  const people = new Map(
    PEOPLE.map(({ name, phone }) => [firstNameOf(name), store.accountsByOrigin.get(phone)]),
  )
  // Without a newcomer, a script that refers to "You" throws.
  people.set("You", newcomer)
  return (firstName) => {
    const account = people.get(firstName)
    if (!account) throw new Error(`The scripts know nobody called ${firstName}`)
    return account
  }
}

/** Replaces "@Maya" with the markup that the client renders as a mention. */
export const writeText = (text: string, cast: Cast): { content: Content; mentions: string[] } => {
  const mentions: string[] = []
  const message = text.replace(/(?<!\S)@(\p{L}+)/gu, (_, firstName) => {
    const { id, profile } = cast(firstName)
    mentions.push(String(id))
    return `ºº${id}$${profile.name ?? "you"}ºº`
  })
  // An empty text adds no `message` key.
  return { content: message ? { message } : {}, mentions }
}

export const addressOf = (kind: "pictures" | "voices", name: string, extension: string) =>
  `${STORED_ORIGIN}/files/${kind}/${slug(name)}.${extension}`

export const attachPictures = (names: readonly string[], created: string) =>
  names.map((name, order) => ({
    url: addressOf("pictures", name, "png"),
    name: `${name}.png`,
    contentType: "image/png",
    type: AttachmentType.MEDIA,
    state: AttachmentState.UPLOADED,
    created,
    order,
  }))

export const addReactions = (
  store: Store,
  { uuid, created }: Message,
  reactions: Record<string, readonly string[]>,
  cast: Cast,
): void => {
  const members = Object.entries(reactions).map(
    ([emoji, names]) => [emoji, new Set(names.map((name) => cast(name).id))] as const,
  )
  // Replaces earlier reactions to the message and dates them like the message itself. The sets
  // drop a name listed twice for one emoji.
  store.reactions.set(uuid, { modified: created, members: new Map(members) })
}

/**
 * Accents are split off first and then removed with the punctuation: "Café at Dawn!" becomes
 * "cafe-at-dawn". Applying it to a finished slug changes nothing.
 */
export const slug = (name: string) =>
  name
    .normalize("NFD")
    .replace(/[^\w\s-]/g, "")
    .trim()
    .replace(/\s+/g, "-")
    .toLowerCase()

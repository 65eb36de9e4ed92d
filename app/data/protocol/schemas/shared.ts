import { type ISchema, mixed, number, string } from "yup"
import { errors, hasVisibleText, SocialType } from "@/foundation"
import { compactList, record } from "./caster"
import { receivedList } from "./receivedList"

/** No screen uses this. */
export const AnyJSONSchema = mixed()

/** Ids from the service can be numbers. They are converted to texts. */
export const IdJsonSchema = string().required()
export const IdsJsonSchema = compactList(IdJsonSchema)

/** For names that users enter. Removes spaces at the ends and requires a visible character. */
export const VisibleTextJSONSchema = string()
  .trim()
  .test("visible", () => errors.required(), hasVisibleText)

/**
 * A name that users choose for themselves or for something of theirs. Marks for the writing direction
 * are removed: they would turn around the text after the name, and make "gnp.html" look like
 * "lmth.png".
 */
export const ChosenNameJSONSchema = string().transform((name) =>
  typeof name === "string" ? name.replace(DIRECTION_MARKS, "") : name,
)

const DIRECTION_MARKS = /\p{Bidi_Control}/gu

/** A time as ISO 8601 text. `Date` objects are converted. Only validation accepts an empty text. */
export const DateISO8601JSONSchema = string()
  .transform((text, given, _schema, { assert }) => {
    if (given instanceof Date) return toISOText(given)
    const isUnreadable = typeof text === "string" && Number.isNaN(Date.parse(text))
    return isUnreadable && assert !== false ? new Date(Number.NaN) : text
  })
  .matches(/^$|\d{4}-[01]\d-[0-3]\dT[0-2]\d:[0-5]\d:[0-5]\d\.\d+([+-][0-2]\d:[0-5]\d|Z)/)

/** The last part of the address of a room or profile. */
export const LinkAliasJSONSchema = string().matches(/^[\w!$'()*+,.-]*$/)

export const MaybeLinkJSONSchema = string().url()
export const LinkJSONSchema = MaybeLinkJSONSchema.required()

/** Converts empty values ("", 0 and false) to null, which clears the value on the service. */
export const NullableTransformer = <T>(value: T, given: unknown): T | null => (given ? value : null)

export const MaybeNullableLinkJSONSchema =
  MaybeLinkJSONSchema.transform(NullableTransformer).nullable()

export const now = () => new Date().toISOString()

/** Converts a message to its uuid, or to null. */
export const uuidOfMessage = string()
  .transform((_, message) => message?.uuid ?? null)
  .nullable()

// Fields that most records have.

export const simplifiedEntityFields = {
  id: IdJsonSchema,
  /** When the record was received. */
  synced: DateISO8601JSONSchema.default(now),
}

const entityFields = {
  ...simplifiedEntityFields,
  created: DateISO8601JSONSchema.required(),
  modified: DateISO8601JSONSchema.required(),
}

export const entityWithCreatorFields = { ...entityFields, creatorId: IdJsonSchema }

/** No screen uses this. */
export const SimplifiedEntityJSONSchema = record(simplifiedEntityFields)
/** No screen uses this. */
export const EntityJSONSchema = record(entityFields)
/** No screen uses this. */
export const EntityWithCreatorJSONSchema = record(entityWithCreatorFields)

/** One page of a long list. */
export const paginationFields = <T>(item: ISchema<T>) => ({
  totalAmount: number().required(),
  totalElements: number().required(),
  pagination: record({
    pageNumber: number(),
    totalPages: number(),
    elementsOnPage: number(),
    elementsTotal: number(),
  }).required(),
  content: receivedList(item).required(),
})

export const paginationJSONSchema = <T>(item: ISchema<T>) => record(paginationFields(item))

/** The address of a user's profile on another site. Other words in the text are removed. */
export const getSocialLinkJSONSchema = (type: SocialType) => {
  const profile = SOCIAL_PROFILES[type]
  if (!profile) return MaybeLinkJSONSchema.transform(addScheme).nullable()
  return string()
    .transform((text?: string) => text?.split(/\s+/).find((word) => profile.test(word)) ?? text)
    .nullable()
    .test({
      name: "matches",
      message: () => errors.socialURL(),
      test: (text) => !text || profile.test(text),
    })
}

/** Many people enter the address of their site without "https://". */
const addScheme = (text?: string | null) =>
  !text?.trim() || text.includes("://") ? text?.trim() : `https://${text.trim()}`

const SOCIAL_PROFILES: Partial<Record<SocialType, RegExp>> = {
  [SocialType.fbProfile]: /(facebook|fb)\.(com|me)\/(\w*#!\/)?[\w.-]/i,
  [SocialType.instagramProfile]: /(instagram\.com|instagr\.am)\//i,
  [SocialType.mediumProfile]: /medium\.com\/@[\dA-z]/i,
  [SocialType.snapchatProfile]: /snapchat\.com\/add\/[\dA-z.-]/i,
  [SocialType.twitterProfile]: /(twitter|\bx)\.com\/@?[\dA-z]/i,
  [SocialType.linkedInProfile]: /linkedin\.com\/(in|profile|pub)\/[\dA-z-]/i,
}

/** Invalid dates are returned unchanged, because they can't be converted. */
const toISOText = (date: Date) => (Number.isNaN(date.getTime()) ? date : date.toISOString())

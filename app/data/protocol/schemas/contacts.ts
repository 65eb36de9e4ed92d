import { array, string } from "yup"
import { isEmail, phoneNumberToInternationalFormat } from "@/foundation"
import { record } from "./caster"
import { receivedList } from "./receivedList"
import { simplifiedEntityFields } from "./shared"

/**
 * A contact of the device's address book. Phone numbers without a country code get the
 * `countryCode` of the context.
 */
export const ContactDatabaseJSONSchema = record(
  {
    ...simplifiedEntityFields,
    givenName: string().nullable(),
    familyName: string().nullable(),
    avatar: string(),
    emails: array(string().required())
      .nullable()
      .transform((entries) => pick(entries, "email")?.filter(isEmail) ?? null),
    phones: array(string().required())
      .nullable()
      .transform((entries, _given, _schema, { context }) => {
        const numbers = pick(entries, "number")
        return (
          numbers?.map((phone) => phoneNumberToInternationalFormat(phone, context?.countryCode)) ??
          null
        )
      }),
  },
  {
    recordID: "id",
    thumbnailPath: "avatar",
    emailAddresses: "emails",
    phoneNumbers: "phones",
  },
)

export const ContactsDatabaseJSONSchema = receivedList(ContactDatabaseJSONSchema)

/** Returns the texts with the given key from a list of objects. */
const pick = (entries: unknown, key: string): string[] | undefined =>
  Array.isArray(entries) ? entries.map((entry) => entry?.[key]).filter(Boolean) : undefined

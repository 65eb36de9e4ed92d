/** An entry of the device's address book. */
export type AddressBookEntry = {
  recordID: string
  givenName: string
  familyName: string
  phoneNumbers: { number: string }[]
  emailAddresses: { email: string }[]
  /** A small picture as a data URL. */
  thumbnailPath?: string
}

type Status = "granted" | "denied" | "blocked"

/**
 * "denied": the user can still be asked. "blocked": there is no contact picker, or it was already
 * used.
 */
export const checkContactsPermission = async (): Promise<Status> => {
  if (shared) return "granted"
  return picker() && !isAsked ? "denied" : "blocked"
}

/**
 * Opens the browser's contact picker. Must be called directly in the user's tap. It opens only once
 * until the client is restarted, so that users who closed it aren't asked again.
 */
export const requestContactsPermission = async (): Promise<Status> => {
  const contacts = picker()
  if (!contacts || isAsked || !navigator.userActivation.isActive) return checkContactsPermission()
  isAsked = true
  try {
    const offered = await contacts.getProperties()
    const properties = PROPERTIES.filter((property) => offered.includes(property))
    const picked = await contacts.select(properties, { multiple: true })
    if (picked.length) shared = await Promise.all(picked.map(toEntry))
  } catch {
    // The browser did not open it.
  }
  return checkContactsPermission()
}

/** The contacts that the user has shared. */
export const getAllContacts = (): AddressBookEntry[] => shared ?? []

export const getContactsByPhone = (phone: string): AddressBookEntry[] =>
  (shared ?? []).filter(({ phoneNumbers }) =>
    phoneNumbers.some(({ number }) => isSameNumber(number, phone)),
  )

/** Kept in memory only, until the page closes. */
let shared: AddressBookEntry[] | undefined
let isAsked = false

/** Only some browsers on phones have this API, and TypeScript lacks its types. */
type ContactPicker = {
  getProperties(): Promise<string[]>
  select(properties: string[], options: { multiple: boolean }): Promise<PickedContact[]>
}
type PickedContact = { name?: string[]; tel?: string[]; email?: string[]; icon?: Blob[] }

const PROPERTIES = ["name", "tel", "email", "icon"]

const picker = () => (navigator as { contacts?: ContactPicker }).contacts

/** The picker gives no ids, so the same name and numbers count as the same entry. */
const toEntry = async ({
  name: [name = ""] = [],
  tel = [],
  email = [],
  icon: [icon] = [],
}: PickedContact): Promise<AddressBookEntry> => ({
  recordID: [name, ...tel].join("|"),
  givenName: name,
  familyName: "",
  phoneNumbers: tel.map((number) => ({ number })),
  emailAddresses: email.map((address) => ({ email: address })),
  thumbnailPath: icon && (await readAsAddress(icon)),
})

/** Returns a data URL, which outlives the page, unlike an object URL. */
const readAsAddress = (picture: Blob): Promise<string | undefined> =>
  new Promise((resolve) => {
    const reader = new FileReader()
    reader.onload = () => resolve(reader.result as string)
    reader.onerror = () => resolve(undefined)
    reader.readAsDataURL(picture)
  })

/** Compares the last digits, because only one of the numbers may have a country code. */
const isSameNumber = (one: string, other: string): boolean => {
  const [shorter, longer] = [one, other]
    .map((number) => number.replace(/\D/g, "").replace(/^0+/, ""))
    .sort((a, b) => a.length - b.length) as [string, string]
  return shorter.length >= DISTINCT_DIGITS && longer.endsWith(shorter)
}

const DISTINCT_DIGITS = 7

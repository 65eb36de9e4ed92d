import type { ReadContact } from "@/data/services"
import { useAsync } from "@/ui/hooks"
import { readAllHook, readHook } from "./readHook"
import { useApi } from "./useApi"

export const useGetContact = readHook("getContact")

/** Users of the service first. */
export const useGetContacts = readAllHook("getContacts")

export const useSearchContacts = readHook("searchContacts")

/**
 * The contacts of the device's address book with a phone number. Without a number, all contacts.
 */
export const useGetContactsByPhone = ({ phone }: { phone?: string }): readonly ReadContact[] => {
  const readContacts = useApi("readContacts")
  const [contacts = NONE] = useAsync(() => readContacts({ phone }), [phone])
  return contacts
}

const NONE: readonly ReadContact[] = []

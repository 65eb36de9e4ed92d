/** An entry of the device's address book. */
export type AddressBookEntry = {
  recordID: string
  givenName: string
  familyName: string
  phoneNumbers: { number: string }[]
  emailAddresses: { email: string }[]
  /** Address of a small picture. */
  thumbnailPath?: string
}

/** "denied": the user may still be asked. "blocked": this browser has no address book to give. */
export declare function checkContactsPermission(): Promise<"granted" | "denied" | "blocked">
/** Opens the browser's contact picker, if called right in the user's tap. */
export declare function requestContactsPermission(): Promise<"granted" | "denied" | "blocked">
/** What the user has shared. */
export declare function getAllContacts(): Promise<AddressBookEntry[]>
export declare function getContactsByPhone(phone: string): Promise<AddressBookEntry[]>

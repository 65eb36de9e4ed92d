import { boolean, recordClass, text } from "@/platform/database"

/** A user's postal address. */
export class Address extends recordClass("Address", "id", {
  id: text(),
  houseNumber: text({ indexed: true }),
  streetName: text({ indexed: true }),
  apartmentNumber: text({ optional: true, indexed: true }),
  cityName: text({ indexed: true }),
  country: text({ indexed: true }),
  /** The state or region. */
  state: text({ optional: true, indexed: true }),
  zipCode: text({ indexed: true }),
  isMain: boolean({ default: false, indexed: true }),
}) {}

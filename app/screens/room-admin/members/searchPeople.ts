import type { User } from "@/data/protocol"

/** Finds users by any of their names: their own, that in the address book, and the alias. */
export const searchPeople = <Person extends Named>(
  people: readonly Person[],
  searchText: string,
): readonly Person[] => {
  if (!searchText) return people
  const wanted = searchText.toLowerCase()
  const isFound = (name?: string | null) => name?.toLowerCase().includes(wanted)
  return people.filter(
    ({ name, nameAlias, contact }) => isFound(name) || isFound(nameAlias) || isFound(contact?.name),
  )
}

type Named = Pick<User, "name" | "nameAlias"> & { contact?: { name?: string | null } | null }

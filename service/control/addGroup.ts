import { RoomType } from "../../app/foundation/constants/enums.ts"
import { addRoom } from "../actions/rooms.ts"
import { PEOPLE } from "../community/script.ts"
import { addUser } from "../store/accounts.ts"
import type { Account, Room } from "../store/records.ts"
import type { Store } from "../store/store.ts"

/** Adds a group that the account has created, with new people as its other members. */
export const addGroup = (store: Store, account: Account, name: string, size: number): Room => {
  const people = Array.from({ length: size - 1 }, (_, index) => {
    const id = store.nextId()
    const person = addUser(store, `+1999${id}`)
    Object.assign(person.profile, { name: nameOf(index), about: `Number ${index + 1}` })
    return person.id
  })
  const members = [account.id, ...people]
  return addRoom(store, { type: RoomType.GROUP, name, creatorId: account.id, members }).room
}

/** Combines the first and last names of the community. */
const nameOf = (index: number): string => {
  const names = PEOPLE.map(({ name }) => name.split(" "))
  const first = names[index % names.length]!
  const last = names[(index * 7 + Math.floor(index / names.length)) % names.length]!
  return `${first[0]} ${last.at(-1)}`
}

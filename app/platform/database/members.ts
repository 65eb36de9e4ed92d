import type { Order } from "./order"
import type { BaseRecord } from "./recordClass"
import type { CollectionChange } from "./types"

type Members = readonly BaseRecord[]

/** The members of a result after a commit, and what has changed. */
export type Update = { members: Members; change: CollectionChange }

/**
 * Updates a sorted result with the records that a commit touched. Records that stay in place are
 * neither compared nor tested again, so the effort depends only on the number of touched ones.
 *
 * @param existing the touched records that existed before the commit
 * @param matching the touched records that belong to the result now
 */
export const updateMembers = (
  members: Members,
  existing: Members,
  matching: Members,
  order: Order,
): Update | undefined => {
  const leaving = positionsOf(members, existing)
  if (!leaving.length && !matching.length) return undefined
  const kept = removeAt(members, leaving)
  const entering = matching.toSorted(order)
  const places = placesFor(kept, entering, order)

  const change = emptyChange()
  const origins = new Map(
    leaving.map((position, index) => [members[position], { position, place: position - index }]),
  )
  const stayed = new Set<BaseRecord>()
  let last = -1
  entering.forEach((record, index) => {
    const place = places[index]!
    const origin = origins.get(record)
    // A record has stayed if it is still between the same untouched ones, and behind the same
    // touched ones.
    const hasStayed = origin?.place === place && origin.position > last
    if (hasStayed) {
      stayed.add(record)
      last = origin.position
    }
    change[hasStayed ? "newModifications" : "insertions"].push(place + index)
  })
  for (const position of leaving) {
    const hasStayed = stayed.has(members[position]!)
    change[hasStayed ? "oldModifications" : "deletions"].push(position)
  }
  return { members: insertAt(kept, places, entering), change }
}

/** The change of a limited result, or `undefined` when its visible members are the same. */
export const compareWindows = (
  before: Members,
  after: Members,
  touched: ReadonlySet<BaseRecord>,
): CollectionChange | undefined => {
  const change = emptyChange()
  const [wasThere, isThere] = [new Set(before), new Set(after)]
  const common = after.filter((record) => wasThere.has(record))
  const hasStayed = new Set<BaseRecord>()
  before
    .filter((record) => isThere.has(record))
    .forEach((record, index) => {
      if (common[index] === record) hasStayed.add(record)
    })
  before.forEach((record, position) => {
    if (!hasStayed.has(record)) change.deletions.push(position)
    else if (touched.has(record)) change.oldModifications.push(position)
  })
  after.forEach((record, position) => {
    if (!hasStayed.has(record)) change.insertions.push(position)
    else if (touched.has(record)) change.newModifications.push(position)
  })
  return Object.values(change).some((positions) => positions.length) ? change : undefined
}

const emptyChange = (): CollectionChange => ({
  insertions: [],
  deletions: [],
  newModifications: [],
  oldModifications: [],
})

/**
 * Up to this number of records, searching the array for each of them is faster than building a set.
 */
const FEW = 8

const positionsOf = (members: Members, records: Members): number[] => {
  if (records.length <= FEW) {
    const positions = records.map((record) => members.indexOf(record))
    return positions.filter((position) => position >= 0).sort((a, b) => a - b)
  }
  const wanted = new Set(records)
  const positions: number[] = []
  members.forEach((record, position) => {
    if (wanted.has(record)) positions.push(position)
  })
  return positions
}

const removeAt = (members: Members, positions: number[]): Members => {
  if (positions.length > FEW) {
    const removed = new Set(positions)
    return members.filter((_, position) => !removed.has(position))
  }
  const kept = members.slice()
  for (const position of positions.toReversed()) kept.splice(position, 1)
  return kept
}

/** The position at which to insert each record of a sorted list. */
const placesFor = (members: Members, records: Members, order: Order): number[] => {
  let low = 0
  return records.map((record) => {
    let high = members.length
    while (low < high) {
      const middle = (low + high) >> 1
      if (order(members[middle]!, record) < 0) low = middle + 1
      else high = middle
    }
    return low
  })
}

const insertAt = (members: Members, places: number[], records: Members): Members => {
  if (records.length <= FEW) {
    const joined = members.slice()
    records.forEach((record, index) => {
      joined.splice(places[index]! + index, 0, record)
    })
    return joined
  }
  const joined: BaseRecord[] = []
  let next = 0
  records.forEach((record, index) => {
    while (next < places[index]!) joined.push(members[next++]!)
    joined.push(record)
  })
  while (next < members.length) joined.push(members[next++]!)
  return joined
}

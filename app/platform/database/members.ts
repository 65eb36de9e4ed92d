import type { Order } from "./order"
import type { BaseRecord } from "./recordClass"
import type { CollectionChange } from "./types"

type Members = readonly BaseRecord[]

/** What a commit did to a result, and what it holds since. */
export type Update = { members: Members; change: CollectionChange }

/**
 * Brings a sorted result up to date with the records that a commit touched. The work follows from
 * their number: those that stay where they were are never compared or tested again.
 *
 * @param existing the touched records that were there before the commit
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
  // Among the records that kept their places, one that is back where it was did not move.
  const leftFrom = new Map(leaving.map((position, index) => [members[position], position - index]))
  const stayed = new Set<BaseRecord>()
  entering.forEach((record, index) => {
    const place = places[index]!
    const hasStayed = leftFrom.get(record) === place
    if (hasStayed) stayed.add(record)
    change[hasStayed ? "newModifications" : "insertions"].push(place + index)
  })
  for (const position of leaving) {
    const hasStayed = stayed.has(members[position]!)
    change[hasStayed ? "oldModifications" : "deletions"].push(position)
  }
  return { members: insertAt(kept, places, entering), change }
}

/** The change of a result that shows only its first members, or nothing when they are the same. */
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

/** Looking through the array for each record is the fastest way for a few, and only for them. */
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

/** Where each record of a sorted list belongs among the members. */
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

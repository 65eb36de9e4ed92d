import type { DiscoveryRoom } from "@/data/protocol"
import { ALL_CATEGORIES } from "@/foundation"
import { ignoreUnreachable } from "@/platform/analytics"
import type { Results } from "@/platform/database"
import type { Api } from "../Api"
import type { DiscoverableRoom, ReceivedDiscoveryRoom } from "./types"

/**
 * Public rooms to discover. The list is fetched once per session and then read from the database.
 * Set `isSkipped` for guests, for whom nothing is stored.
 */
export class RoomDiscovery {
  findDiscoveryRooms(this: Api): Results<DiscoveryRoom> {
    return this.db.getCollection("DiscoveryRoom").sorted("position")
  }

  /** Fetches the list unless it is stored. Rejects if the service can't be reached. */
  async fetchDiscoverRooms(this: Api): Promise<readonly DiscoverableRoom[]> {
    if (this.discoverySynced) return this.findDiscoveryRooms().snapshot()
    return (await this.http.discoverRooms()).data
  }

  /** Resolves with true if the list was fetched and stored. */
  async syncDiscoverRooms(this: Api, isSkipped = false): Promise<boolean> {
    if (isSkipped || this.discoverySynced) return false
    try {
      await this.updateDiscoveryRooms((await this.http.discoverRooms()).data)
      return true
    } catch (error) {
      ignoreUnreachable("fetch the public rooms")(error)
      return false
    }
  }

  async updateDiscoveryRooms(this: Api, rooms: readonly ReceivedDiscoveryRoom[]): Promise<void> {
    const { db } = this
    db.safeBulkSave(() => {
      db.emptyTable("DiscoveryRoom")
      db.saveHandler("DiscoveryRoom", rooms)
    })
    this.resolveDiscoverySync()
  }

  /** Resolves with true if the service lists a room that is not stored. */
  async isNewDiscoveryRoomAppeared(this: Api, isSkipped = false): Promise<boolean> {
    if (isSkipped || this.discoverySynced) return false
    const known = new Set(this.findDiscoveryRooms().map(({ id }) => id))
    const isUpdated = await this.syncDiscoverRooms()
    return (
      isUpdated &&
      (!known.size ||
        this.findDiscoveryRooms()
          .map(({ id }) => id)
          .some((id) => !known.has(id)))
    )
  }

  /** Finds the rooms in at least one of the categories, like the filter of the tab. */
  searchDiscoveryRooms(
    this: Api,
    searchValue: string,
    categoryIds: readonly string[],
  ): DiscoveryRoom[] {
    const rooms = this.db.fullTextSearch({
      collection: "DiscoveryRoom",
      fieldNames: ["name", "description"],
      searchValue,
      additionalQuery: "SORT(position ASC)",
    })
    const isAll = categoryIds.every((id) => id === ALL_CATEGORIES)
    return [...rooms].filter(
      ({ categories }) => isAll || categories.some((id) => categoryIds.includes(id)),
    )
  }

  /** No screen uses this. */
  clearAllDiscoveryRooms(this: Api): void {
    this.db.emptyTable("DiscoveryRoom")
  }

  resolveDiscoverySync(this: Api, isSynced = true): void {
    this.discoverySynced = isSynced
  }
}

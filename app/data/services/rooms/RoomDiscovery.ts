import type { DiscoveryRoom } from "@/data/protocol"
import type { Results } from "@/platform/database"
import type { Api } from "../Api"
import type { DiscoverableRoom, ReceivedDiscoveryRoom } from "./types"

/**
 * Public rooms to discover. What the service lists is kept, and read from here after the first
 * fetch of a session. `isSkipped` is for guests, who keep nothing.
 */
export class RoomDiscovery {
  findDiscoveryRooms(this: Api): Results<DiscoveryRoom> {
    throw new Error("not built")
  }

  /** Empty when the service can't be reached. */
  fetchDiscoverRooms(this: Api): Promise<readonly DiscoverableRoom[]> {
    throw new Error("not built")
  }

  /** Answers whether the list was fetched and stored now. */
  syncDiscoverRooms(this: Api, _isSkipped?: boolean): Promise<boolean> {
    throw new Error("not built")
  }

  updateDiscoveryRooms(this: Api, _rooms: readonly ReceivedDiscoveryRoom[]): Promise<void> {
    throw new Error("not built")
  }

  /** Whether the service lists a room that was not known here. */
  isNewDiscoveryRoomAppeared(this: Api, _isSkipped?: boolean): Promise<boolean> {
    throw new Error("not built")
  }

  searchDiscoveryRooms(
    this: Api,
    _searchValue: string,
    _categoryIds: readonly string[],
  ): DiscoveryRoom[] {
    throw new Error("not built")
  }

  clearAllDiscoveryRooms(this: Api): void {
    throw new Error("not built")
  }

  resolveDiscoverySync(this: Api, _isSynced = true): void {
    throw new Error("not built")
  }
}

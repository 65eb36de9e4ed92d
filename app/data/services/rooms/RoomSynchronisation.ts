import type { FrameHead, RoomEvent } from "@/data/protocol"
import { Localization, notification, RoomType } from "@/foundation"
import type { Api, LeftRoom } from "../Api"
import { oneAtATime } from "../synchronisation/oneAtATime"
import { updateRoomFromEvent } from "./applyRoomEvent"
import { nameDirectRooms } from "./nameDirectRooms"
import { type ShownChat, syncShownChat } from "./shownChat"
import { type RoomReply, syncRoom } from "./syncRoom"
import { type SyncedRooms, syncAllRooms, syncFeedRooms } from "./syncRooms"

/** Keeps the stored rooms up to date. */
export class RoomSynchronisation {
  /** Fetches the changes in all rooms of the viewer, or in the given rooms of the feed. */
  syncRooms(this: Api, { ids }: { ids?: string[] } = {}): Promise<SyncedRooms> {
    if (ids?.length) return syncFeedRooms(this, ids)
    return oneAtATime(this.db, "rooms", () => syncAllRooms(this))
  }

  /** Resolves with the reply when the room is stored. */
  async syncRoom(this: Api, { id }: { id: string }): Promise<RoomReply> {
    if (!id) throw new Error("Api::syncRoom - id is required")
    return oneAtATime(this.db, `room ${id}`, () => syncRoom(this, id))
  }

  /** The chat calls this when it opens, and the returned function when it is left or covered. */
  setShownChat(this: Api, chat: ShownChat): () => void {
    this.shownChat = chat
    return () => {
      // Another chat may have opened above this one.
      if (this.shownChat === chat) this.shownChat = undefined
    }
  }

  /** Fetches the changes in the shown chat. */
  syncRoomChat(this: Api): Promise<void> {
    return syncShownChat(this)
  }

  /** Resolves once no screen shows the room, so that its records can be deleted. */
  navigateOutsideCurrentRoom(
    this: Api,
    roomId: string,
    notice?: LeftRoom["notice"],
  ): Promise<void> {
    return this.emitter.emitAndWait("onRoomLeaving", { roomId, notice })
  }

  updateRoomFromEvent(this: Api, event: RoomEvent, frame: FrameHead): Promise<void> {
    return updateRoomFromEvent(this, event, frame)
  }

  /** Direct rooms show the name and picture of the other person. Never rejects. */
  processDirectRooms(this: Api, ids?: readonly string[]): Promise<void> {
    return nameDirectRooms(this, ids)
  }

  /** Keeps the name of the notification channel in the language of the interface. */
  syncNotificationChannelName(this: Api): void {
    // The language of the device may have changed since the last session.
    this.updateNotificationChannelName()
    this.localizationSubscription?.remove()
    this.localizationSubscription = Localization.onLocalizationChanged(() =>
      this.updateNotificationChannelName(),
    )
  }

  updateNotificationChannelName(this: Api): void {
    const name = notification.notificationChannel()
    const channel = this.db
      .getCollection("Room")
      .filtered("type == $0 AND name != $1 LIMIT(1)", RoomType.NOTIFICATION_CHANNEL, name)
      .at(0)
    if (channel) this.db.safeSave("Room", { id: channel.id, name })
  }

  /**
   * The latest time at which the history of a joined room was synchronised. No screen uses this.
   */
  getMaxSyncRoomsDate(this: Api): Date | undefined {
    return this.db
      .getCollection("Room")
      .filtered("type != $0 AND isPeeked != true", RoomType.NOTIFICATION_CHANNEL)
      .max("synced")
  }

  /** No screen uses this. */
  async shouldSyncNewMessages(this: Api, lastRoomSyncTime: string): Promise<unknown> {
    return (await this.http.shouldSyncNewMessages(lastRoomSyncTime)).data
  }
}

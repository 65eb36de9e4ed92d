import type { HttpClient, Message, RecordValues, Room, SocketFrame, Topic } from "@/data/protocol"
import type { Api } from "../Api"

/** How the stored rooms follow the service. */
export class RoomSynchronisation {
  /** All rooms of the viewer, or those of the feed that `ids` names. */
  syncRooms(this: Api, _options?: { ids?: string[] }): Promise<SyncedRooms> {
    throw new Error("not built")
  }

  syncRoom(this: Api, _room: { id: string }): ReturnType<HttpClient["getRoomById"]> {
    throw new Error("not built")
  }

  /** Brings the chat on the screen up to date. */
  syncRoomChat(this: Api): Promise<void> {
    throw new Error("not built")
  }

  /** Resolves once no screen shows the room, so that its records can go. */
  navigateOutsideCurrentRoom(this: Api, _roomId: string): Promise<void> {
    throw new Error("not built")
  }

  updateRoomFromEvent(this: Api, _data: object, _frame: Pick<SocketFrame, "event">): Promise<void> {
    throw new Error("not built")
  }

  /** Direct rooms show the name and picture of the other person. */
  processDirectRooms(this: Api, _ids?: readonly string[]): Promise<void> {
    throw new Error("not built")
  }

  /** The notification channel is named in the interface language, also after it changes. */
  syncNotificationChannelName(this: Api): void {
    throw new Error("not built")
  }

  updateNotificationChannelName(this: Api): void {
    throw new Error("not built")
  }

  /** When the newest history of a joined room was brought up to date. */
  getMaxSyncRoomsDate(this: Api): Date | undefined {
    throw new Error("not built")
  }

  shouldSyncNewMessages(this: Api, _lastRoomSyncTime: string): Promise<unknown> {
    throw new Error("not built")
  }
}

export type SyncedRooms = {
  serverRooms: Map<string, RecordValues<Room> & { id: string }>
  serverTopics: Set<RecordValues<Topic>>
  /** The last message of each room that has a new one. */
  serverMessages: Set<RecordValues<Message>>
  /** Ids of the members, administrators and banned people. */
  serverUsers: Set<string>
}

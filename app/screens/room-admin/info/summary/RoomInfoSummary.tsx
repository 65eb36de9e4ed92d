import type { Room, User } from "@/data/protocol"
import { SettingsSection } from "@/ui"

/** Describes the room: picture, name, link, description, categories and members. */
export const RoomInfoSummary = ({ room }: RoomInfoSummaryProps) => (
  <SettingsSection title={room.name ?? ""} />
)

/** The screen passes new objects after every change, so the rights of the viewer are up to date. */
export type RoomInfoSummaryProps = { room: Room; viewer: User }

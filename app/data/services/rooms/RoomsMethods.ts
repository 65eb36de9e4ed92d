import { combineClasses } from "@/foundation"
import { MedicalRecords } from "./MedicalRecords"
import { RoomDiscovery } from "./RoomDiscovery"
import { RoomMembership } from "./RoomMembership"
import { RoomQueries } from "./RoomQueries"
import { RoomSettings } from "./RoomSettings"
import { RoomSynchronisation } from "./RoomSynchronisation"

/** Reading, joining and changing rooms. */
export const RoomsMethods = combineClasses([
  RoomSynchronisation,
  RoomQueries,
  RoomDiscovery,
  RoomSettings,
  RoomMembership,
  MedicalRecords,
])

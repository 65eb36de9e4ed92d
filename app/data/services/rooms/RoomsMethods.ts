import { applyMixins } from "@/foundation"
import { MedicalRecords } from "./MedicalRecords"
import { RoomDiscovery } from "./RoomDiscovery"
import { RoomMembership } from "./RoomMembership"
import { RoomQueries } from "./RoomQueries"
import { RoomSettings } from "./RoomSettings"
import { RoomSynchronisation } from "./RoomSynchronisation"

/** All that happens to rooms. */
export class RoomsMethods {}

export interface RoomsMethods
  extends RoomSynchronisation,
    RoomQueries,
    RoomDiscovery,
    RoomSettings,
    RoomMembership,
    MedicalRecords {}

applyMixins(RoomsMethods, [
  RoomSynchronisation,
  RoomQueries,
  RoomDiscovery,
  RoomSettings,
  RoomMembership,
  MedicalRecords,
])

import { combineClasses } from "@/foundation"
import { StoredAccounts } from "./StoredAccounts"
import { UserQueries } from "./UserQueries"
import { UserRelations } from "./UserRelations"
import { UserSynchronisation } from "./UserSynchronisation"
import { ViewerProfile } from "./ViewerProfile"

/** Users, and the accounts that are signed in on this device. */
export const UsersMethods = combineClasses([
  UserQueries,
  UserSynchronisation,
  ViewerProfile,
  UserRelations,
  StoredAccounts,
])

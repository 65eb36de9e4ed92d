import { applyMixins } from "@/foundation"
import { StoredAccounts } from "./StoredAccounts"
import { UserQueries } from "./UserQueries"
import { UserRelations } from "./UserRelations"
import { UserSynchronisation } from "./UserSynchronisation"
import { ViewerProfile } from "./ViewerProfile"

/** People, and the accounts that are signed in on this device. */
export class UsersMethods {}

export interface UsersMethods
  extends UserQueries,
    UserSynchronisation,
    ViewerProfile,
    UserRelations,
    StoredAccounts {}

applyMixins(UsersMethods, [
  UserQueries,
  UserSynchronisation,
  ViewerProfile,
  UserRelations,
  StoredAccounts,
])

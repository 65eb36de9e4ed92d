import type { HttpClient, User } from "@/data/protocol"
import type { Results } from "@/platform/database"
import type { Api } from "../Api"
import type { ReaderPair } from "../ReaderPair"

/** The people on this device. The requests bring those who are missing. */
export class UserQueries {
  /** `force` asks the service although the user is stored. */
  getUser(
    this: Api,
    _user: { id?: string | null; force?: boolean },
  ): ReaderPair<User, ReturnType<HttpClient["getUserById"]>> {
    throw new Error("not built")
  }
  getUsers(
    this: Api,
    _selection: { ids?: readonly string[] } = {},
  ): ReaderPair<Results<User>, ReturnType<HttpClient["getUsersByIds"]>> {
    throw new Error("not built")
  }
  searchUsers(
    this: Api,
    _search: {
      searchValue: string
      excludeUserIds?: readonly string[]
      includeUserIds?: readonly string[]
    },
  ): ReaderPair<Results<User>> {
    throw new Error("not built")
  }
  getAllMembersFromDirectRooms(this: Api): string[] {
    throw new Error("not built")
  }
}

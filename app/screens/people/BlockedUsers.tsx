import { useGetBlockedUsers, useLocale } from "@/data/hooks"
import { shouldUpdateCollection } from "@/foundation"
import { SettingsScreen } from "@/ui"
import { messages } from "./messages"
import { UserList } from "./UserList"

/** The users whom the viewer has blocked. Opening a direct chat with one of them lifts the block. */
export const BlockedUsers = () => {
  useLocale()
  const { data: users = [] } = useGetBlockedUsers(hasOtherUsers)
  return (
    <SettingsScreen title={messages.blockedUsers()} testID="blocked_users" isScrolling={false}>
      <UserList users={users} />
    </SettingsScreen>
  )
}

const hasOtherUsers = shouldUpdateCollection(["insertions", "deletions"])

import { useGetBlockedUsers, useLocale } from "@/data/hooks"
import { shouldUpdateCollection } from "@/foundation"
import { EmptyData, SettingsScreen, type StyleBlocks, Text, useStyles } from "@/ui"
import { messages } from "./messages"
import { UserList } from "./UserList"

/** The users whom the viewer has blocked. Opening a direct chat with one of them lifts the block. */
export const BlockedUsers = () => {
  useLocale()
  const [styles] = useStyles([blocks])
  const { data: users = [] } = useGetBlockedUsers(hasOtherUsers)
  return (
    <SettingsScreen title={messages.blockedUsers()} testID="blocked_users" isScrolling={false}>
      {users.length > 0 && <Text style={styles.hint}>{messages.howToUnblock()}</Text>}
      <UserList
        users={users}
        empty={<EmptyData iconName="block" description={messages.noBlockedUsers()} />}
      />
    </SettingsScreen>
  )
}

const hasOtherUsers = shouldUpdateCollection(["insertions", "deletions"])

const blocks = {
  hint: { paddingTop: 12, paddingHorizontal: 16, color: "$neutralColor" },
} satisfies StyleBlocks

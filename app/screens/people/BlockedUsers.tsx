import { useGetBlockedUsers } from "@/data/hooks"
import { hasOtherRecords } from "@/foundation"
import { EmptyData, SettingsScreen, type StyleBlocks, Text, useStyles } from "@/ui"
import { texts } from "./texts"
import { UserList } from "./UserList"

/** The users whom the viewer has blocked. Opening a direct chat with one of them lifts the block. */
export const BlockedUsers = () => {
  const [styles] = useStyles([blocks])
  const { data: users = [] } = useGetBlockedUsers(hasOtherRecords)
  return (
    <SettingsScreen title={texts.blockedUsers()} testID="blocked_users" isScrolling={false}>
      {users.length > 0 && <Text style={styles.hint}>{texts.howToUnblock()}</Text>}
      <UserList
        users={users}
        empty={<EmptyData iconName="block" description={texts.noBlockedUsers()} />}
      />
    </SettingsScreen>
  )
}

const blocks = {
  hint: { paddingTop: 12, paddingHorizontal: 16, color: "$neutralColor" },
} satisfies StyleBlocks

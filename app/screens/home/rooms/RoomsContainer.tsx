import { memo, useState } from "react"
import { Keyboard, View } from "react-native"
import { useCloseFirst, useDebouncedCallback, useGuestHandler } from "@/data/hooks"
import type { Room } from "@/data/protocol"
import { common } from "@/foundation"
import { Icon, InputSearch, type StyleBlocks, useStyles } from "@/ui"
import { CreateRoomButton } from "./CreateRoomButton"
import { Rooms } from "./Rooms"

/** The rooms tab: a search field above the list. */
export const RoomsContainer = memo(({ hasOwnRoom, rooms }: RoomsContainerProps) => {
  const [styles] = useStyles([blocks])
  const { isGuestViewer } = useGuestHandler()
  const [isSearching, setSearching] = useState(false)
  const [searchValue, setSearchValue] = useState("")
  const search = useDebouncedCallback(setSearchValue, 500)
  const leave = () => {
    search.cancel()
    setSearchValue("")
    setSearching(false)
    Keyboard.dismiss()
  }
  useCloseFirst(isSearching, leave)
  return (
    <View style={styles.container}>
      {!isGuestViewer && (
        <InputSearch
          // Each change clears the text.
          isSearching={isSearching}
          onFocus={() => setSearching(true)}
          onChangeText={(text) => {
            if (text.length !== 1) search(text)
          }}
          leftIcon={
            isSearching ? (
              <Icon
                name="arrow-back-bold"
                size={18}
                color="$neutralColor"
                accessibilityLabel={common.cancel()}
                onPress={leave}
              />
            ) : (
              <Icon name="loupe-bold" size={15} color="$neutralColor" />
            )
          }
          containerStyle={blocks.search}
        />
      )}
      {!isSearching && !hasOwnRoom && <CreateRoomButton />}
      <Rooms rooms={rooms} searchValue={searchValue} />
    </View>
  )
})

export type RoomsContainerProps = { hasOwnRoom: boolean; rooms: readonly Room[] }

const blocks = {
  container: { flex: 1 },
  search: { marginVertical: 8, marginHorizontal: 16 },
} satisfies StyleBlocks

/*
 * Turns the stored messages of a room into two lists, one shown at a time under a row of tabs. A
 * separate status covers the time before the messages are known, and both lists show it while they
 * are empty. Downloads started in the file list are counted here, so their loader stays visible
 * after a change of tab.
 */
import { useMemo, useReducer, useState } from "react"
import { View } from "react-native"
import { useApi, useGetMessagesWithFiles, useGetRoom } from "@/data/hooks"
import { common, failureMessage } from "@/foundation"
import { useRouteParameters } from "@/platform/navigation"
import {
  type ListStatusProps,
  Loader,
  Screen,
  type StyleBlocks,
  Text,
  TitleHeader,
  TranslatedText,
  useStyles,
} from "@/ui"
import { useAsync } from "@/ui/hooks"
import { listShared } from "./listShared"
import { SharedFiles } from "./SharedFiles"
import { SharedMedia } from "./SharedMedia"
import { Tab } from "./Tab"

/** Shows the attachments of all stored messages of a room. */
export const RoomSharedMediaScreen = () => {
  const [styles] = useStyles([blocks])
  const { roomId } = useRouteParameters("SharedMedia")
  const { data: messages } = useGetMessagesWithFiles({ roomId })
  // Memoized so that changing the tab or the download count doesn't build new lists.
  const { media, files } = useMemo(() => listShared(messages ?? []), [messages])
  const status = useFirstMessages(roomId)
  const [tab, setTab] = useState<"media" | "files">("media")
  // A count, not a flag, because downloads can overlap: when the first of two ends, 2 becomes 1
  // and the loader stays.
  const [downloads, setDownloads] = useState(0)
  // The promise must not reject, or the count would never go down again. `SharedFiles` catches
  // failures before passing it on.
  const followDownload = async (download: Promise<void>) => {
    setDownloads((count) => count + 1)
    await download
    setDownloads((count) => count - 1)
  }

  const shared = { isActive: false, onPress: ({ type }: { type: typeof tab }) => setTab(type) }
  return (
    <Screen testID="room_shared_media_screen">
      <TitleHeader title={common.sharedMedia()} />
      <View role="tablist" style={styles.tabs}>
        <Tab
          {...shared}
          type="media"
          isActive={tab === "media"}
          title={<TranslatedText id="general.shared.media" components={PLAIN} />}
        />
        <Tab
          {...shared}
          type="files"
          isActive={tab === "files"}
          title={<TranslatedText id="general.shared.files" components={PLAIN} />}
        />
        {downloads > 0 && (
          <View style={styles.loader}>
            <Loader size="small" />
          </View>
        )}
      </View>
      {tab === "media" ? (
        <SharedMedia media={media} roomId={roomId} status={status} />
      ) : (
        <SharedFiles files={files} roomId={roomId} status={status} onDownload={followDownload} />
      )}
    </Screen>
  )
}

/** Fetches the messages if the room has never been opened. Until then, its files are unknown. */
const useFirstMessages = (roomId: string): ListStatusProps => {
  const syncMessages = useApi("syncMessages")
  const { data: room } = useGetRoom({ id: roomId })
  const isKnown = Boolean(room?.synced)
  // The count is only a dependency of `useAsync`: raising it runs the fetch again.
  const [attempt, reload] = useReducer((count: number) => count + 1, 0)
  const [, failure, isLoading] = useAsync(async () => {
    if (!isKnown) await syncMessages({ roomId })
  }, [roomId, attempt])
  // Without a status, an empty list means that the room really has no such files.
  if (isKnown) return {}
  return { isLoading, error: failure ? failureMessage(failure) : undefined, onReload: reload }
}

const PLAIN = { 0: <Text /> }

/**
 * The automatic left margin pushes the loader to the far end of the tab row.
 */
const blocks = {
  tabs: {
    flexDirection: "row",
    gap: 24,
    paddingHorizontal: 16,
    borderBottomWidth: 0.5,
    borderBottomColor: "$neutralLighterColor",
  },
  loader: { marginLeft: "auto", justifyContent: "center" },
} satisfies StyleBlocks

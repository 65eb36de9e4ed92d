import { useMemo, useState } from "react"
import { View } from "react-native"
import { useGetMessagesWithFiles } from "@/data/hooks"
import { common } from "@/foundation"
import { useRouteParameters } from "@/platform/navigation"
import {
  Loader,
  Screen,
  type StyleBlocks,
  Text,
  TitleHeader,
  TranslatedText,
  useStyles,
} from "@/ui"
import { listShared } from "./listShared"
import { SharedFiles } from "./SharedFiles"
import { SharedMedia } from "./SharedMedia"
import { Tab } from "./Tab"

/** Shows the attachments of all stored messages of a room. */
export const RoomSharedMediaScreen = () => {
  const [styles] = useStyles([blocks])
  const { roomId } = useRouteParameters("SharedMedia")
  const { data: messages } = useGetMessagesWithFiles({ roomId })
  const { media, files } = useMemo(() => listShared(messages ?? []), [messages])
  const [tab, setTab] = useState<"media" | "files">("media")
  const [downloads, setDownloads] = useState(0)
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
        <SharedMedia media={media} roomId={roomId} />
      ) : (
        <SharedFiles files={files} roomId={roomId} onDownload={followDownload} />
      )}
    </Screen>
  )
}

const PLAIN = { 0: <Text /> }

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

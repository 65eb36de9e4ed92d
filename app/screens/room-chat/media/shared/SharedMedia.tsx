import { LegendList } from "@legendapp/list/react-native"
import { useState } from "react"
import { useWindowDimensions, View } from "react-native"
import { MediaViewer, type MediaViewerProps, MessagesList } from "@/chat-views"
import type { Attachment } from "@/data/protocol"
import { noop } from "@/foundation"
import { type StyleBlocks, useStyles } from "@/ui"

/** A grid of photos and videos. A press opens the viewer, which can page through all of them. */
export const SharedMedia = ({ media, roomId }: SharedMediaProps) => {
  const [styles] = useStyles([blocks])
  const { width } = useWindowDimensions()
  const [opened, setOpened] = useState<Opened>({ visible: false, attachments: [] })

  const open = (pressed: Attachment) =>
    setOpened({
      visible: true,
      pressedIndex: media.indexOf(pressed),
      // Copy the values: the viewer must not change while it is open.
      attachments: media.map(({ url, path, signature, name, thumbnailUrl }) => ({
        url,
        path,
        signature,
        name,
        thumbnailUrl,
      })),
    })
  return (
    <>
      <LegendList
        data={media}
        keyExtractor={keyOf}
        numColumns={COLUMNS}
        estimatedItemSize={width / COLUMNS}
        renderItem={({ item }) => (
          <View style={styles.cell}>
            <MessagesList.VerticalListItemAttachment
              isFullWidth
              isShowReloadAttachmentButton={false}
              attachment={item}
              roomId={roomId}
              messageId={item.messageId ?? undefined}
              onPressAttachment={() => open(item)}
              onLongPressItem={noop}
              containerStyle={blocks.tile}
            />
          </View>
        )}
        style={FILLING}
      />
      <MediaViewer
        {...opened}
        onCloseViewer={() => setOpened((before) => ({ ...before, visible: false }))}
      />
    </>
  )
}

type SharedMediaProps = { media: readonly Attachment[]; roomId?: string }
type Opened = Pick<MediaViewerProps, "visible" | "attachments" | "pressedIndex">

const keyOf = ({ messageId, url }: Attachment) => `${messageId}${url}`

const COLUMNS = 3
const FILLING = { flex: 1 }

const blocks = {
  cell: { padding: 2.5 },
  tile: { height: "auto", aspectRatio: 1, borderRadius: 0 },
} satisfies StyleBlocks

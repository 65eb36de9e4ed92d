/*
 * Shows shared photos and videos as a grid of square tiles, with a viewer next to it. Pressing a
 * tile copies the whole list into the viewer's state, together with what is stored on the device
 * for each file. Closing only hides the viewer and keeps that list.
 */
import { LegendList } from "@legendapp/list/react-native"
import { useState } from "react"
import { View } from "react-native"
import { MediaViewer, type MediaViewerProps, MessagesList } from "@/chat-views"
import { useApi, useGetAttachment } from "@/data/hooks"
import { withCopy } from "@/data/services"
import { noop } from "@/foundation"
import { EmptyData, ListStatus, type ListStatusProps, type StyleBlocks, useStyles } from "@/ui"
import { useColumnWidth } from "@/ui/hooks"
import type { SharedFile } from "./listShared"
import { texts } from "./texts"

/** A grid of photos and videos. A press opens the viewer, which can page through all of them. */
export const SharedMedia = ({ media, roomId, status }: SharedMediaProps) => {
  const [styles] = useStyles([blocks])
  const width = useColumnWidth()
  const [opened, setOpened] = useState<Opened>({ visible: false, attachments: [] })

  const getAttachment = useApi("getAttachment")
  // `map` keeps the order, so the index in `media` also fits `attachments`. The list is fixed at
  // the press: a message that arrives later doesn't shift the pages of an open viewer.
  const open = (pressed: SharedFile) =>
    setOpened({
      visible: true,
      pressedIndex: media.indexOf(pressed),
      attachments: media.map((file) => withCopy(file, getAttachment({ url: file.url })[0])),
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
            <SharedTile file={item} roomId={roomId} onPress={() => open(item)} />
          </View>
        )}
        ListEmptyComponent={
          <ListStatus
            {...status}
            empty={<EmptyData iconName="picture-filled" description={texts.noMedia()} />}
          />
        }
        style={FILLING}
      />
      <MediaViewer
        {...opened}
        onCloseViewer={() => setOpened((before) => ({ ...before, visible: false }))}
      />
    </>
  )
}

type SharedMediaProps = {
  media: readonly SharedFile[]
  roomId?: string
  /** Shown instead of the grid while no photos and videos are known. */
  status: ListStatusProps
}

/**
 * Each tile looks up the stored copy of its own file, whereas `open` reads the copies of all files
 * once, at the press.
 */
const SharedTile = ({ file, roomId, onPress }: SharedTileProps) => {
  const { data: copy } = useGetAttachment({ url: file.url })
  return (
    <MessagesList.VerticalListItemAttachment
      isFullWidth
      isShowReloadAttachmentButton={false}
      attachment={withCopy(file, copy)}
      roomId={roomId}
      messageId={file.messageId}
      onPressAttachment={onPress}
      onLongPressItem={noop}
      containerStyle={blocks.tile}
    />
  )
}

type SharedTileProps = { file: SharedFile; roomId?: string; onPress: () => void }
type Opened = Pick<MediaViewerProps, "visible" | "attachments" | "pressedIndex">

/**
 * Unique, because `listShared` keeps one entry per `url`.
 */
const keyOf = ({ url }: SharedFile) => url

/**
 * Also gives the estimated tile size: a column 600 wide makes tiles of about 200.
 */
const COLUMNS = 3
const FILLING = { flex: 1 }

/**
 * The width of the cell decides the height of the square tile. The padding of 2.5 on each side
 * leaves a gap of 5 between neighbours.
 */
const blocks = {
  cell: { padding: 2.5 },
  tile: { height: "auto", aspectRatio: 1, borderRadius: 0 },
} satisfies StyleBlocks

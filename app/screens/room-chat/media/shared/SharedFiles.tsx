import { LegendList } from "@legendapp/list/react-native"
import { useEffect, useRef } from "react"
import { ActionMessageDropdown } from "@/chat-views"
import { useApi, useFileOpener } from "@/data/hooks"
import type { Attachment } from "@/data/protocol"
import { common, convertBytes, errorAlert, formatDay, MessageType, noop, SCALE } from "@/foundation"
import { type StyleBlocks, TouchableHighlight } from "@/ui"

/** A list of files. A press opens a file. If it isn't on this device, it is downloaded first. */
export const SharedFiles = ({ files, roomId, onDownload }: SharedFilesProps) => {
  const openFile = useFileOpener()
  const downloadAttachment = useApi("downloadAttachment")
  const isShown = useRef(false)
  useEffect(() => {
    isShown.current = true
    return () => {
      isShown.current = false
    }
  }, [])

  const open = ({ url, name, path, signature }: Attachment) =>
    openFile({ url, name, path, signature })
  const download = async (file: Attachment) => {
    const { url, name } = file
    const settings = { isCache: true, isRewrite: true, roomId }
    // The user may have left the screen during the download.
    const onSuccess = () => isShown.current && open(file)
    const onError = () => isShown.current && errorAlert({ body: common.errorOpenFile() })
    const callbacks = { onSuccess, onError }
    const transfer = await downloadAttachment({ file: { url, name }, ...settings, ...callbacks })
    await transfer?.result
  }
  const press = (file: Attachment) => {
    if (file.path) open(file)
    else onDownload(download(file).catch(noop))
  }

  return (
    <LegendList
      data={files}
      keyExtractor={({ messageId, url }) => `${messageId}${url}`}
      estimatedItemSize={ROW_HEIGHT}
      renderItem={({ item }) => (
        <TouchableHighlight onPress={() => press(item)}>
          <ActionMessageDropdown
            isVisible
            isFixed={false}
            type={MessageType.ATTACHMENT}
            title={item.name ?? undefined}
            message={convertBytes(item.size) ?? ""}
            meta={item.created ? formatDay(item.created).replaceAll("/", ".") : undefined}
            attachments={[describe(item)]}
            containerStyle={blocks.row}
          />
        </TouchableHighlight>
      )}
      style={FILLING}
    />
  )
}

type SharedFilesProps = {
  files: readonly Attachment[]
  roomId?: string
  /** Called with a promise that resolves when the download has ended, even if it failed. */
  onDownload: (download: Promise<void>) => void
}

const describe = ({ url, path, name, thumbnailUrl, type }: Attachment) => ({
  url,
  path: path ?? undefined,
  name: name ?? undefined,
  thumbnailUrl,
  type,
})

const ROW_HEIGHT = 50 * SCALE
const FILLING = { flex: 1 }

const blocks = { row: { backgroundColor: "transparent" } } satisfies StyleBlocks

import { ActionMessageDropdown } from "@/chat-views"
import { useApi, useFileOpener } from "@/data/hooks"
import { common, convertBytes, errorAlert, formatDay, MessageType, noop, SCALE } from "@/foundation"
import { SteadyList } from "@/platform/lists"
import {
  EmptyData,
  ListStatus,
  type ListStatusProps,
  type StyleBlocks,
  TouchableHighlight,
} from "@/ui"
import { useIsMounted } from "@/ui/hooks"
import type { SharedFile } from "./listShared"
import { texts } from "./texts"

/** A list of files. A press opens a file. If it isn't on this device, it is downloaded first. */
export const SharedFiles = ({ files, roomId, status, onDownload }: SharedFilesProps) => {
  const openFile = useFileOpener()
  const downloadAttachment = useApi("downloadAttachment")
  const isMounted = useIsMounted()
  const getAttachment = useApi("getAttachment")
  const copyOf = ({ url }: SharedFile) => getAttachment({ url })[0]
  const open = (file: SharedFile) => {
    const { path, signature } = copyOf(file) ?? {}
    return openFile({ url: file.url, name: file.name, path, signature })
  }
  const download = async (file: SharedFile) => {
    const { url, name } = file
    const settings = { isCache: true, isRewrite: true, roomId }
    // The user may have left the screen during the download.
    const onSuccess = () => isMounted() && open(file)
    const onError = () => isMounted() && errorAlert({ body: common.errorOpenFile() })
    const callbacks = { onSuccess, onError }
    const transfer = await downloadAttachment({ file: { url, name }, ...settings, ...callbacks })
    await transfer?.result
  }
  const press = (file: SharedFile) => {
    if (copyOf(file)?.path) open(file)
    // `onError` tells the user.
    else onDownload(download(file).catch(noop))
  }

  return (
    <SteadyList
      data={files}
      keyExtractor={({ url }) => url}
      estimatedItemSize={ROW_HEIGHT}
      renderItem={({ item }) => (
        <TouchableHighlight onPress={() => press(item)}>
          <ActionMessageDropdown
            isVisible
            isFixed={false}
            type={MessageType.ATTACHMENT}
            title={item.name}
            message={convertBytes(item.size) ?? ""}
            meta={formatDay(item.created).replaceAll("/", ".")}
            attachments={[item]}
            containerStyle={blocks.row}
          />
        </TouchableHighlight>
      )}
      ListEmptyComponent={
        <ListStatus
          {...status}
          empty={<EmptyData iconName="file" description={texts.noFiles()} />}
        />
      }
      style={FILLING}
    />
  )
}

type SharedFilesProps = {
  files: readonly SharedFile[]
  roomId?: string
  /** Shown instead of the list while no files are known. */
  status: ListStatusProps
  /** Called with a promise that resolves when the download has ended, even if it failed. */
  onDownload: (download: Promise<void>) => void
}

const ROW_HEIGHT = 50 * SCALE
const FILLING = { flex: 1 }

const blocks = { row: { backgroundColor: "transparent" } } satisfies StyleBlocks

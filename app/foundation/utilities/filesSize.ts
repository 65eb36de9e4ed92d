import { errorAlert } from "../alerts/errorAlert"
import { FILE_SIZE_LIMIT } from "../configuration"
import { common } from "../texts/common"
import { humanFileSize } from "./numbers"

type SizedFile = { size?: number | string | null }

/**
 * Whether the files together exceed the size limit. If so, calls `onExceeded` or shows an alert.
 */
export const isFilesSizeExceeded = <File extends SizedFile, Files extends File | readonly File[]>(
  files: Files,
  onExceeded?: (files: Files, total: number) => void,
): boolean => {
  const list: readonly SizedFile[] = Array.isArray(files) ? files : [files]
  const total = list.reduce((sum, { size }) => sum + Number(size), 0)
  // If a size is unknown, the total is `NaN` and never exceeds the limit.
  if (!(total >= FILE_SIZE_LIMIT)) return false
  if (onExceeded) onExceeded(files, total)
  else {
    errorAlert({
      title: common.fileSizeWarningTitle(),
      body: common.fileSizeWarningText({ size: humanFileSize(FILE_SIZE_LIMIT) }),
    })
  }
  return true
}

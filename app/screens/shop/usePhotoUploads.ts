/*
 * Takes picked files through the upload to the list of photos, which belongs to the caller and
 * changes only through `onChange`. The hook itself keeps the files without a finished upload in
 * `waiting`. A local file is deleted once it is uploaded, discarded or beyond the limit, or when
 * the screen closes.
 */
import { useEffect, useState } from "react"
import { type PickedAttachment, useApi, useAttachment } from "@/data/hooks"
import { allSettled } from "@/foundation"
import { useLatest } from "@/ui/hooks"
import type { ProductValues } from "./productValues"

type Photos = ProductValues["attachments"]

export const MAX_PHOTOS = 10

/**
 * Lets the user pick photos and uploads them. Those that couldn't be uploaded stay in `waiting`, so
 * that the user can try again.
 */
export const usePhotoUploads = (photos: Photos, onChange: (photos: Photos) => void) => {
  const latest = useLatest({ photos, onChange })
  const uploadFile = useApi("uploadFile")
  const deleteFile = useApi("deleteFile")
  const [waiting, setWaiting] = useState<readonly PickedAttachment[]>([])
  const [isUploading, setUploading] = useState(false)
  const { handler, attachments: picked } = useAttachment({ pickerProps: PICKER })

  const upload = async (files: readonly PickedAttachment[]) => {
    setWaiting(files)
    setUploading(true)
    const uploads = await allSettled(
      files.map((file) => uploadFile({ file, temp: true, isEncrypt: false, isCache: false })),
    )
    // Read after the upload, because the user may have removed photos in the meantime. The
    // `photos` from the start of the upload would bring them back.
    const { photos, onChange } = latest.current
    const added = uploads.flatMap((upload) =>
      upload.status === "fulfilled" ? [{ url: upload.value.url, isMain: false }] : [],
    )
    if (added.length) onChange(withMain([...photos, ...added]))
    // The results are matched to the files by their position, so `uploads` must keep the order of
    // `files`.
    setWaiting(files.filter((_, at) => uploads[at]?.status === "rejected"))
    setUploading(false)
    for (const [at, { url }] of files.entries())
      if (uploads[at]?.status === "fulfilled") void deleteFile(url)
  }

  const latestUpload = useLatest((files: readonly PickedAttachment[]) => {
    // Waiting files count towards the limit too. With 7 photos, 1 waiting file and 5 picked ones,
    // 2 places are free: the first 2 files are uploaded and the other 3 deleted.
    const free = MAX_PHOTOS - photos.length - waiting.length
    for (const { url } of files.slice(free)) void deleteFile(url)
    return upload([...waiting, ...files.slice(0, free)])
  })
  // Depends on the picked files alone. If it also ran whenever `photos` changes, each finished
  // upload would start the same files again.
  useEffect(() => {
    if (picked?.length) void latestUpload.current(picked)
  }, [picked, latestUpload])

  // Gives the cleanup below the list as it is at the end, not the empty one of the first render.
  const left = useLatest(waiting)
  useEffect(
    () => () => {
      for (const { url } of left.current) void deleteFile(url)
    },
    [left, deleteFile],
  )

  return {
    waiting,
    isUploading,
    pick: () => void handler(),
    retry: () => void upload(waiting),
    discard: (file: PickedAttachment) => {
      setWaiting(waiting.filter((one) => one !== file))
      void deleteFile(file.url)
    },
    // If the main photo is removed, `withMain` makes the first remaining one the main photo.
    remove: (photo: Photos[number]) =>
      onChange(withMain(photos.filter(({ url }) => url !== photo.url))),
  }
}

/** One of the photos is always the main one. */
const withMain = (photos: Photos): Photos =>
  photos.some(({ isMain }) => isMain)
    ? photos
    : photos.map((photo, at) => ({ ...photo, isMain: at === 0 }))

const PICKER = { cropping: false, multiple: true, compressImageQuality: 1 }

import type { HttpClient, LinkMeta, RecordValues } from "@/data/protocol"
import { getSupportedImages, makeCancelable } from "@/foundation"
import type { Api } from "../Api"

export type LinkMetaRequest = Promise<RecordValues<LinkMeta>> & {
  cancel: () => void
  isCancelled: () => boolean
}

type Page = { id: string; address: string; language: string }

export const fetchLinkMeta = (api: Api, page: Page): LinkMetaRequest => {
  const run = makeCancelable(load, api, page)
  return Object.assign(run.promise, {
    cancel: run.cancelToken,
    isCancelled: () => run.cancelled,
  })
}

function* load(
  { db, http }: Api,
  { id, address, language }: Page,
): Generator<unknown, RecordValues<LinkMeta>, Awaited<ReturnType<HttpClient["getLinkPreview"]>>> {
  const { data } = yield http.getLinkPreview(address, language)
  const preview = {
    ...data,
    id,
    title: data.title || data.siteName || data.url,
    images: getSupportedImages(data.images),
    favicons: getSupportedImages(data.favicons),
  }
  db.safeSave("LinkMeta", preview)
  return preview
}

import type { DatabaseClient, HttpClient, LinkMeta, RecordValues } from "@/data/protocol"
import { getSupportedImages, makeCancelable } from "@/foundation"
import type { HttpError } from "@/platform/http"
import type { Api } from "../Api"

export type LinkMetaRequest = Promise<RecordValues<LinkMeta>> & {
  cancel: () => void
  isCancelled: () => boolean
}

type Page = { id: string; address: string; language: string }

export const fetchLinkMeta = (api: Api, page: Page): LinkMetaRequest => {
  // The session may have ended when the answer arrives.
  const { db } = api
  const run = makeCancelable(load, api, page)
  run.promise.catch(({ response }: HttpError) => {
    if (response && response.status < 500) rememberWithoutPreview(db, page)
  })
  return Object.assign(run.promise, {
    cancel: run.cancelToken,
    isCancelled: () => run.cancelled,
  })
}

/**
 * Pages that had no preview since the client was started, so that not every row with such a page sends
 * a request again. If a request got no answer, its page is not included and can be tried again.
 */
export const pagesWithoutPreview = new Set<string>()

/** With the stored record, the next start doesn't reserve space for a preview. */
const rememberWithoutPreview = (db: DatabaseClient, { id, address }: Page) => {
  pagesWithoutPreview.add(id)
  if (db.getById("LinkMeta", id)) return
  db.safeSave("LinkMeta", { id, url: address, mediaType: "", contentType: "", title: "" })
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

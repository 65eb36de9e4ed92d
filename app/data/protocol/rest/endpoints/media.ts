import { isIOS } from "@/platform/device"
import type { Http } from "@/platform/http"
import { transformLinksResponse } from "../replyTransforms"

/** Addresses for uploads and links, and the latest version of the client. */
export const mediaEndpoints = (http: Http) => ({
  getLinkToUpload: (temp: boolean, fileName: string) =>
    http.get<{ url: string; contentType: string; preSignedUrl: string }>(
      temp ? "/upload/temp" : "/upload/perm",
      { fileName },
    ),

  refreshLink: (oldUrl: string) => http.get("/upload/refresh", { oldUrl }),

  /** The link to a direct chat with a user. */
  getDirectLink: (talkTo: string, topicName?: string) =>
    http.get("/public/links/direct", { talkTo, topicName }, transformLinksResponse),

  /** The link to a room, or to a topic or message in it. */
  getDeepLink: (roomId: string, topicId?: string, messageUuid?: string) =>
    http.get("/public/links/room", { roomId, topicId, messageUuid }, transformLinksResponse),

  /**
   * The preview of a web page. The service creates it, because browsers can't read pages of other
   * sites.
   */
  getLinkPreview: (url: string, language: string) =>
    http.get<PagePreview>("/links/preview", { url, language }),

  getVersion: () => http.get(isIOS ? "/public/version/ios" : "/public/version/android"),
})

export type PagePreview = {
  url: string
  contentType: string
  /** The kind of page, such as "website" or "video". */
  mediaType: string
  title?: string
  siteName?: string
  description?: string
  images: string[]
  videos: string[]
  favicons: string[]
}

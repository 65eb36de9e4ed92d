import { getLinkMetaId, type HttpClient, type LinkMeta, type Message } from "@/data/protocol"
import { Localization } from "@/foundation"
import type { HttpResponse } from "@/platform/http"
import type { Api } from "../Api"
import type { ReaderPair } from "../ReaderPair"
import { storeReply } from "../storeReply"
import { oneAtATime } from "../synchronisation/oneAtATime"
import { fetchLinkMeta, type LinkMetaRequest, pagesWithoutPreview } from "./fetchLinkMeta"
import { findAddress } from "./findAddress"

/** Links for sharing, and previews of the web pages in messages. */
export class LinksMethods {
  /**
   * The link that opens a direct chat with the user. Links are stored in the record of their
   * target.
   */
  getDirectDeepLink(
    this: Api,
    { userId }: { userId: string },
  ): ReturnType<HttpClient["getDirectLink"]> {
    if (!userId) throw new Error("Api::getDirectDeepLink - userId is required")
    const { db } = this
    return storeReply(this.http.getDirectLink(userId), ({ data: link }) => {
      if (db.getById("User", userId)) db.safeSave("User", { id: userId, link })
    })
  }

  getRoomDeepLink(
    this: Api,
    { roomId, topicId }: { roomId: string; topicId?: string },
  ): Promise<HttpResponse<string>> {
    if (!roomId) throw new Error("Api::getRoomDeepLink - roomId is required")
    const { db } = this
    const [table, id] = topicId ? (["Topic", topicId] as const) : (["Room", roomId] as const)
    // Browsers answer equal requests one after the other. Several parts of a screen need the link, and
    // a user who wants to share it would have to wait for all of them.
    return oneAtATime(db, `link to ${table} ${id}`, () =>
      storeReply(this.http.getDeepLink(roomId, topicId), ({ data: link }) => {
        if (db.getById(table, id)) db.safeSave(table, { id, link })
      }),
    )
  }

  getMessageDeepLink(
    this: Api,
    { message }: { message: Pick<Message, "id" | "uuid" | "roomId" | "topicId"> },
  ): ReturnType<HttpClient["getDeepLink"]> {
    if (!message) throw new Error("Api::getMessageDeepLink - message is required")
    const { db } = this
    const { id, uuid, roomId, topicId } = message
    return storeReply(
      this.http.getDeepLink(roomId, topicId ?? undefined, uuid ?? undefined),
      ({ data: deepLink }) =>
        db.safeBulkSave(() => {
          const stored = db.getById("Message", id)
          if (stored) stored.content = { ...stored.content, deepLink }
        }),
    )
  }

  /**
   * The preview of the first web page in a text, in the language of the interface. It has no title if
   * the page had no preview. The next start looks for one again.
   */
  getLinkMeta(
    this: Api,
    { value, force }: { value?: string | null; force?: boolean },
  ): ReaderPair<LinkMeta, LinkMetaRequest> {
    const address = findAddress(value)
    if (!address) return []
    const language = Localization.getLocale()
    const id = getLinkMetaId(address, language)
    const preview = this.db.getById("LinkMeta", id)
    const isKnown = preview && (preview.title || pagesWithoutPreview.has(id))
    if (isKnown && !force) return [preview]
    return [preview, () => fetchLinkMeta(this, { id, address, language })]
  }
}

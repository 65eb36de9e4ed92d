import type { HttpClient, LinkMeta, Message } from "@/data/protocol"
import type { Api } from "../Api"
import type { ReaderPair } from "../ReaderPair"
import type { CancellableFetch } from "./fetchLinkMeta"

/** Links that people share, and previews of the pages that messages name. */
export class LinksMethods {
  getDirectDeepLink(this: Api, _user: { userId: string }): ReturnType<HttpClient["getDirectLink"]> {
    throw new Error("not built")
  }

  getRoomDeepLink(
    this: Api,
    _place: { roomId: string; topicId?: string },
  ): ReturnType<HttpClient["getDeepLink"]> {
    throw new Error("not built")
  }

  getMessageDeepLink(
    this: Api,
    _link: { message: Pick<Message, "id" | "uuid" | "roomId" | "topicId"> },
  ): ReturnType<HttpClient["getDeepLink"]> {
    throw new Error("not built")
  }

  /** The preview of the first page that a text names. */
  getLinkMeta(
    this: Api,
    _text: { value?: string | null; force?: boolean },
  ): ReaderPair<LinkMeta, CancellableFetch> {
    throw new Error("not built")
  }
}

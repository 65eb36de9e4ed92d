import type { HttpClient, RedEnvelope } from "@/data/protocol"
import type { Results } from "@/platform/database"
import type { Api } from "../Api"
import type { ReaderPair } from "../ReaderPair"

/** Amounts that members share with the first who open them. */
export class RedEnvelopesMethods {
  getRedEnvelope(
    this: Api,
    _envelope: { id?: string | null; roomId?: string | null; force?: boolean },
  ): ReaderPair<RedEnvelope, ReturnType<HttpClient["getProducts"]>> {
    throw new Error("not built")
  }

  getRedEnvelopes(this: Api, _room: { roomId?: string | null }): ReaderPair<Results<RedEnvelope>> {
    throw new Error("not built")
  }

  addRedEnvelope(
    this: Api,
    _envelope: Parameters<HttpClient["createRedEnvelope"]>[0],
  ): ReturnType<HttpClient["createRedEnvelope"]> {
    throw new Error("not built")
  }

  openRedEnvelope(
    this: Api,
    _envelope: Parameters<HttpClient["openRedEnvelope"]>[0],
  ): ReturnType<HttpClient["openRedEnvelope"]> {
    throw new Error("not built")
  }

  getRedEnvelopesStatistic(
    this: Api,
    _envelope: { redEnvelopeId: string },
  ): ReturnType<HttpClient["getRedEnvelopesStatistic"]> {
    throw new Error("not built")
  }

  updateRedEnvelopeFromEvent(this: Api, _data: unknown): Promise<void> {
    throw new Error("not built")
  }
}

import type { HttpClient } from "@/data/protocol"
import type { Api } from "../Api"

export class VersionMethods {
  /** Of the client, as it is published for this kind of device. */
  getVersion(this: Api): ReturnType<HttpClient["getVersion"]> {
    return this.http.getVersion()
  }
}

import type { HttpClient } from "@/data/protocol"
import type { Api } from "../Api"

export class VersionMethods {
  /**
   * Fetches the latest published version of the client for this kind of device.
   * No screen uses this.
   */
  getVersion(this: Api): ReturnType<HttpClient["getVersion"]> {
    return this.http.getVersion()
  }
}

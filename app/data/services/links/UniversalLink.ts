import { STORAGE_KEY_LAST_BRANCH_LINK, Storage, URI_PREFIX } from "@/foundation"
import { reporting } from "@/platform/analytics"
import { getInitialLink, type LinkClick, onLinkClick } from "@/platform/links"

/** `link` is an address that the client can open. */
type LinkListener = (link: string, campaign?: string) => void

/** Links that open the client from outside. */
export class BaseUniversalLink {
  /** The address with which the client was opened. */
  getInitial = async (): Promise<string | undefined> => getInitialLink()

  /**
   * Calls the listener once for each click, even if the browser reports it repeatedly. Returns a
   * function that removes the listener.
   */
  onLink = (listener: LinkListener): (() => void) =>
    onLinkClick(
      (click) => void reportClick(click, listener).catch(reporting("open a clicked link")),
    )
}

export const UniversalLink = new BaseUniversalLink()

const reportClick = async ({ error, params }: LinkClick, listener: LinkListener): Promise<void> => {
  if (error || !params?.["+clicked_branch_link"]) return
  const path = params.$canonical_identifier
  const last = await Storage.getItem(STORAGE_KEY_LAST_BRANCH_LINK)
  const click = `${params["~id"] ?? ""}|${params["+click_timestamp"] ?? ""}`
  const isFromPreview = String(params["~referring_link"] ?? "").includes("deepview")
  if (last === click && !isFromPreview) return
  Storage.setItem(STORAGE_KEY_LAST_BRANCH_LINK, click).catch(reporting("remember a clicked link"))
  if (typeof path !== "string" || !path) return
  const campaign = params["~campaign"]
  listener(URI_PREFIX + path, typeof campaign === "string" ? campaign : undefined)
}

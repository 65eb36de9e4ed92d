import { Analytics, report } from "@/platform/analytics"
import { isIOS } from "@/platform/device"
import { showAlert } from "@/platform/dialogs"
import { canShare, copyText, savePicture, share } from "@/platform/links"
import { EventTypes } from "../constants/analytics"
import { LINK_DETECTION_REGEX } from "../constants/patterns"
import { common } from "../texts/common"
import { invitation } from "../texts/invitation"
import { type OpenAppRequest, OpenAppType, openApp } from "./openApp"

/**
 * The ways to send a text out of the client. With `SHARE`, the user chooses in the system's share
 * sheet.
 */
export const DistributeType = { ...OpenAppType, SHARE: "SHARE" } as const
export type DistributeType = (typeof DistributeType)[keyof typeof DistributeType]

type DistributeRequest = {
  /** The name of an invitation text, or the text itself. */
  message?: string
  /** The values for the invitation text. */
  params?: Record<string, string>
  /** A link, or a picture as a `data:` address. */
  url?: string
  /** The link that the picture shows. Copied if the browser can't share pictures. */
  link?: string
}

/**
 * Sends an invitation or another text. Must be called directly in the user's tap. Never rejects.
 */
export const distribute = async (
  type: DistributeType,
  { message, params, url, link }: DistributeRequest,
  options?: OpenAppRequest,
): Promise<void> => {
  const text = textOf(message, params)
  if (!text) return
  try {
    if (type === DistributeType.SHARE) await shareText(text, url, link)
    else await openApp(type, { body: text, ...options })
  } catch (error) {
    // Nothing was sent. The system has already told the user why.
    report(error, "share a text")
  }
  Analytics.logEvent(EventTypes.SHARE, {
    content_type: type,
    item_id: new RegExp(LINK_DETECTION_REGEX, "i").exec(text)?.[0] ?? "not_a_link",
  })
}

const textOf = (message?: string, params?: Record<string, string>): string | undefined => {
  if (!message || !Object.hasOwn(invitation, message)) return message
  const invite = invitation[message as keyof typeof invitation] as (values?: object) => string
  return invite(params)
}

const shareText = async (text: string, url?: string, link?: string): Promise<void> => {
  const title = common.share()
  if (canShare(url)) {
    // The share sheet of iOS accepts only one item. Prefer the link to the text.
    return share(isIOS ? (url ? { title, url } : { text }) : { title, text, url })
  }
  const isPicture = url?.startsWith("data:")
  const copied = isPicture ? (link ?? text) : url && !text.includes(url) ? `${text}\n${url}` : text
  if (isPicture) savePicture(url!)
  await copyText(copied)
  showAlert({ title: common.copied(), message: copied, buttons: [{ label: common.ok() }] })
}

import type { MessageContent } from "@/data/protocol"
import { shortenText } from "@/ui"

/**
 * Returns the text of the message in which the search has found something. This can also be the
 * teaser of a paid post, or the name of a file. The result row shows a single line, so a long text
 * begins shortly before the place.
 */
export const chooseText = (content: MessageContent = {}, searchValue: string): string => {
  const { message, preview, name, roomName, planName, attachments = [] } = content
  const files = attachments.flatMap((file) => [file.caption, file.name])
  const texts = [message, preview, name, roomName, planName, ...files].filter((text) => !!text)
  const sought = searchValue.toLowerCase()
  const found = texts.find((text) => text!.toLowerCase().includes(sought))
  return found ? beginNear(found, sought) : (texts[0] ?? "")
}

const beginNear = (text: string, sought: string): string => {
  const line = text.replace(/\s+/g, " ")
  const place = line.toLowerCase().indexOf(sought)
  if (place <= VISIBLE) return text
  const skipped = shortenText(line, place - CONTEXT)
  return `…${line.slice(skipped.length).trimStart()}`
}

/** In letters. Narrow phones also have to show the author in the same line. */
const VISIBLE = 20
const CONTEXT = 8

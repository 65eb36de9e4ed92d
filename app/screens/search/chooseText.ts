import type { MessageContent } from "@/data/protocol"

/**
 * Returns the text of the message in which the search has found something. This can also be the
 * teaser of a paid post, or the name of a file.
 */
export const chooseText = (content: MessageContent = {}, searchValue: string): string => {
  const { message, preview, name, roomName, planName, attachments = [] } = content
  const files = attachments.flatMap((file) => [file.caption, file.name])
  const texts = [message, preview, name, roomName, planName, ...files].filter((text) => !!text)
  const sought = searchValue.toLowerCase()
  return texts.find((text) => text!.toLowerCase().includes(sought)) ?? texts[0] ?? ""
}

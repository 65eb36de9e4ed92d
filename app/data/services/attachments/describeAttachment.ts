import type { Attachment, MessageAttachment } from "@/data/protocol"
import { AttachmentState, AttachmentType, isFile } from "@/foundation"

/** Completes what a message says about one of its files. Older clients have swapped type and state. */
export const describeAttachment = (
  sent: MessageAttachment & { url: string },
): MessageAttachment & { url: string } => {
  const types: readonly (string | undefined)[] = Object.values(AttachmentType)
  const states: readonly (string | undefined)[] = Object.values(AttachmentState)
  const guessed = isFile(sent.url) ? AttachmentType.FILES : AttachmentType.MEDIA
  return {
    ...sent,
    type: types.includes(sent.type) ? sent.type : guessed,
    state: states.includes(sent.state) ? sent.state : AttachmentState.UPLOADED,
  }
}

/**
 * Adds the copy of a file on this device. Its name, picture and so on come from the message or
 * product that shows it, because everybody can send the same file with another description.
 */
export const withCopy = <File extends { path?: string | null; state?: AttachmentState | null }>(
  file: File,
  copy?: Pick<Attachment, "path" | "signature" | "state">,
): File & { signature?: string | null } =>
  copy
    ? { ...file, path: copy.path ?? file.path, signature: copy.signature, state: copy.state }
    : file

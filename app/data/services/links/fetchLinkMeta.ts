import type { LinkMeta, RecordValues } from "@/data/protocol"

export type CancellableFetch = Promise<RecordValues<LinkMeta>> & {
  cancel: () => void
  isCancelled: () => boolean
}

/*
 * Private windows refuse to store files, so their files stay in memory until the page is closed.
 * These are the methods of the browser's folders and files that the client uses.
 */

export class MemoryFolder {
  readonly kind = "directory"
  readonly entries = new Map<string, MemoryFolder | MemoryFile>()

  async getDirectoryHandle(name: string, options?: FileSystemGetDirectoryOptions) {
    return this.#open(name, MemoryFolder, options)
  }

  async getFileHandle(name: string, options?: FileSystemGetFileOptions) {
    return this.#open(name, MemoryFile, options)
  }

  async removeEntry(name: string): Promise<void> {
    if (!this.entries.delete(name)) throw missing(name)
  }

  keys() {
    return this.entries.keys()
  }

  #open<Entry extends MemoryFolder | MemoryFile>(
    name: string,
    kind: new (name: string, folder: MemoryFolder) => Entry,
    { create = false } = {},
  ): Entry {
    if (create && !this.entries.has(name)) this.entries.set(name, new kind(name, this))
    const entry = this.entries.get(name)
    if (!entry) throw missing(name)
    if (!(entry instanceof kind)) throw new DOMException(name, "TypeMismatchError")
    return entry
  }
}

export class MemoryFile {
  readonly kind = "file"
  content = new Blob()

  constructor(
    private name: string,
    private folder: MemoryFolder,
  ) {}

  async getFile(): Promise<File> {
    const extension = this.name.split(".").at(-1)?.toLowerCase() ?? ""
    return new File([this.content], this.name, { type: TYPES[extension] })
  }

  async move(folder: MemoryFolder, name: string): Promise<void> {
    this.folder.entries.delete(this.name)
    this.folder = folder
    this.name = name
    folder.entries.set(name, this)
  }

  /** Unlike the browser's, it returns the content, which a worker has to send to the page. */
  async createSyncAccessHandle() {
    const parts: { bytes: Uint8Array; at: number }[] = []
    return {
      write: (bytes: Uint8Array, { at }: { at: number }): number => {
        parts.push({ bytes: bytes.slice(), at })
        return bytes.length
      },
      close: (): Blob => {
        const size = Math.max(0, ...parts.map(({ bytes, at }) => at + bytes.length))
        const whole = new Uint8Array(size)
        for (const { bytes, at } of parts) whole.set(bytes, at)
        return new Blob([whole])
      },
    }
  }
}

const missing = (name: string) => new DOMException(name, "NotFoundError")

/** Browsers derive the type of stored files from the extension. */
const TYPES: Record<string, string> = {
  jpg: "image/jpeg",
  jpeg: "image/jpeg",
  png: "image/png",
  gif: "image/gif",
  webp: "image/webp",
  heic: "image/heic",
  mp4: "video/mp4",
  mov: "video/quicktime",
  webm: "video/webm",
  m4a: "audio/mp4",
  mp3: "audio/mpeg",
  ogg: "audio/ogg",
  wav: "audio/wav",
  txt: "text/plain",
  pdf: "application/pdf",
}

/** Content types by file extension. Browsers only download files of any other type. */
const TYPES = new Map(
  Object.entries({
    png: "image/png",
    jpg: "image/jpeg",
    jpeg: "image/jpeg",
    gif: "image/gif",
    webp: "image/webp",
    bmp: "image/bmp",
    heic: "image/heic",
    mp4: "video/mp4",
    m4v: "video/mp4",
    mov: "video/quicktime",
    webm: "video/webm",
    mkv: "video/x-matroska",
    ogv: "video/ogg",
    mp3: "audio/mpeg",
    m4a: "audio/mp4",
    aac: "audio/aac",
    ogg: "audio/ogg",
    wav: "audio/wav",
    pdf: "application/pdf",
    txt: "text/plain; charset=utf-8",
    zip: "application/zip",
  }),
)

export const typeOfFile = (name: string): string =>
  TYPES.get(name.split(".").pop()?.toLowerCase() ?? "") ?? "application/octet-stream"

/** Whether browsers may display the file instead of downloading it. */
export const isMedia = (type: string): boolean => /^(image|video|audio)\//.test(type)

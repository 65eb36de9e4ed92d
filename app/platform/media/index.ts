import type { Cancellable } from "@/platform/files"

/** A copy of what the user chose, kept until it is deleted. */
export type PickedFile = { path: string; name: string; mime: string; size: number }

// The pickers open only right in the user's tap. Who closes one without a choice gets an empty list.
export declare function pickMedia(options?: {
  mediaType?: "photo" | "video" | "any"
  multiple?: boolean
}): Promise<PickedFile[]>
export declare function pickDocuments(): Promise<PickedFile[]>
export declare function takePhoto(): Promise<PickedFile[]>

/** As JPEG, upright. `quality` is between 0 and 1; a narrower picture keeps its width. */
export declare function encodeImage(
  path: string,
  options: { quality: number; maxWidth: number },
): Promise<Blob>

/** Its first picture, in a new temporary file whose path is given. */
export declare function makeVideoStill(path: string): Promise<string>

/** Of a sound or video, in milliseconds. */
export declare function getMediaDuration(path: string): Promise<number>

/**
 * Writes an MP4 to `target`. "Unsupported" where this browser can't make one of that video: `target`
 * doesn't exist then. `onProgress` gets fractions up to 1.
 */
export declare function transcodeVideo(video: {
  path: string
  target: string
  preset: "low" | "high"
  onProgress?: (fraction: number) => void
}): Cancellable<"Finished" | "Unsupported">

/** Into the device's photos or downloads, whichever the browser reaches. */
export declare function saveToDevice(path: string, name: string): Promise<void>
/** In another application of the user's choice. */
export declare function openOutside(path: string, name: string): Promise<void>

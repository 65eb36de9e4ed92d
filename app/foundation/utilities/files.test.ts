import { expect, test } from "vitest"
import {
  changeFileExtension,
  convertUnicode,
  getExtFromUrl,
  getIdFromPHAsset,
  getSupportedImages,
  getUri,
  isFile,
  isImage,
  isVideo,
} from "./files"

// The query is cut off first, or "?v=1.2" would give the extension "2". A path without a scheme
// keeps its "#". Gallery addresses have no dot, so the whole text is returned and the kind comes
// from the path.
test.each([
  ["https://a.example/b.JPG?size=2#top", "jpg", "image"],
  ["https://a.example/b.jpg?v=1.2", "jpg", "image"],
  ["/cache/notes #2.pdf", "pdf", "file"],
  ["/cache/clip.mov", "mov", "video"],
  ["/cache/notes.pdf", "pdf", "file"],
  ["content://media/external/images/media/17", "content://media/external/images/media/17", "image"],
  ["content://media/external/video/media/17", "content://media/external/video/media/17", "video"],
  [undefined, "", "file"],
])("%s", (address, extension, kind) => {
  expect(getExtFromUrl(address)).toBe(extension)
  expect([isImage(address), isVideo(address), isFile(address)]).toEqual(
    ["image", "video", "file"].map((each) => each === kind),
  )
})

// The address wins over the path. The random number is below 1000, hence one to three digits.
test.each([
  ["/a/b.jpg", undefined, true, /^file:\/\/\/a\/b\.jpg\?hash=\d{1,3}$/],
  ["/a/b.jpg", "https://a.example/b?c", true, /^https:\/\/a\.example\/b\?c\?hash=\d{1,3}$/],
  ["/a/b.jpg", undefined, false, /^file:\/\/\/a\/b\.jpg$/],
  ["blob:http://localhost/17", undefined, true, /^blob:http:\/\/localhost\/17$/],
  ["data:image/png;base64,AA==", undefined, true, /AA==$/],
])("shows %s at %s", (path, address, isFresh, expected) => {
  expect(getUri(path, address, isFresh)).toMatch(expected)
})

test("names and addresses", () => {
  expect(getUri(undefined, null)).toBeUndefined()
  expect(getIdFromPHAsset("ph://9F98/L0/001")).toBe("9F98")
  // ".png" is dropped because its only dot is at index 0, so it has no name.
  expect(getSupportedImages(["a.png?x=.txt", "a.PNG", ".png", "a", "b.c.heic"])).toEqual([
    "a.png?x=.txt",
    "b.c.heic",
  ])
  // "é" has the code 233, or E9. "ф" is above 255 and becomes its decimal code without a percent
  // sign.
  expect(convertUnicode("a b_ф@é.txt")).toBe("a%20b_1092@%E9.txt")
  expect(changeFileExtension("my.clip.mov", "mp4")).toBe("my.clip.mp4")
  expect(changeFileExtension("clip", "mp4")).toBe("clip.mp4")
})

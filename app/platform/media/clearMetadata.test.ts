/*
 * Checks that clearing empties the Exif part of a picture and keeps its other bytes and its
 * length. The two samples hold their Exif data at the very end, so the expected result is the
 * unchanged beginning plus an Exif header without entries, padded with zeros. The remaining tests
 * cover input that is no HEIC or WebP picture, and a broken HEIC file.
 */
import { expect, test } from "vitest"
import { clearMetadata } from "./clearMetadata"

/** Pictures of four pixels. Their Exif data, which says where they were taken, is at the end. */
const HEIC =
  "AAAAHGZ0eXBoZWljAAAAAG1pZjFoZWljbWlhZgAAAeFtZXRhAAAAAAAAACFoZGxyAAAAAAAAAABwaWN0AAAAAAAAAAAA" +
  "AAAAAAAAAA5waXRtAAAAAAACAAAAEGlkYXQAAAAAAAIAAgAAAExpbG9jAQAAAERAAAMAAQAAAAAAAAIFAAEAAAAAAAAA" +
  "JgACAAEAAAAAAAAAAQAAAAAAAAAIAAMAAAAAAAACKwABAAAAAAAAAKAAAABNaWluZgAAAAAAAwAAABVpbmZlAgAAAQAB" +
  "AABodmMxAAAAABVpbmZlAgAAAAACAABncmlkAAAAABVpbmZlAgAAAQADAABFeGlmAAAAANVpcHJwAAAAs2lwY28AAABz" +
  "aHZjQwEDcAAAAAAAAAAAAB7wAPz9+PgAAA8DIAABABhAAQwB//8DcAAAAwCQAAADAAADAB66AkAhAAEAJ0IBAQNwAAAD" +
  "AJAAAAMAAAMAHqAggQWW6q6a5sCAAAADAIAAAAMAhCIAAQAGRAHBc8GJAAAAFGlzcGUAAAAAAAAAQAAAAEAAAAAUaXNw" +
  "ZQAAAAAAAAACAAAAAgAAABBwaXhpAAAAAAMICAgAAAAaaXBtYQAAAAAAAAACAAECgQIAAgIDhAAAAChpcmVmAAAAAAAA" +
  "AA5kaW1nAAIAAQABAAAADmNkc2MAAwABAAIAAADObWRhdAAAACIoAa8EEhNM4Pjpwmg/rQe0hLvkvJ+0qyvjSZ93sRiS" +
  "qf+gAAAAAE1NACoAAAAIAAUBGgAFAAAAAQAAAEoBGwAFAAAAAQAAAFIBKAADAAAAAQACAAACEwADAAAAAQABAACIJQAE" +
  "AAAAAQAAAFoAAAAAAAAASAAAAAEAAABIAAAAAQADAAAAAQAAAAQCAwAAAAEAAgAAAAJOAAAAAAIABQAAAAMAAACEAAAA" +
  "AAAAADQAAAABAAAAHgAAAAEAAAAAAAAAAQ=="
const WEBP =
  "UklGRu4AAABXRUJQVlA4WAoAAAAIAAAAAQAAAQAAVlA4ICQAAACQAQCdASoCAAIAB0CWJaACdLoAA5gA/tDK5GQ26Oeu" +
  "8WkpAABFWElGpAAAAE1NACoAAAAQRXhpZk1ldGEABQEaAAUAAAABAAAAUgEbAAUAAAABAAAAWgEoAAMAAAABAAIAAAIT" +
  "AAMAAAABAAEAAIglAAQAAAABAAAAYgAAAAAAAABIAAAAAQAAAEgAAAABAAMAAAABAAAABAIDAAAAAQACAAAAAk4AAAAA" +
  "AgAFAAAAAwAAAIwAAAAAAAAANAAAAAEAAAAeAAAAAQAAAAAAAAAB"

test.each([
  ["HEIC", HEIC],
  ["WebP", WEBP],
])("a %s picture loses its metadata, and nothing else changes", async (_, content) => {
  const given = Buffer.from(content, "base64")
  const cleared = await clearMetadata(new Blob([given]))
  // The search finds the header of the Exif data. The four bytes in front of it in the HEIC sample
  // are zero before and after, so they belong to the unchanged beginning.
  const start = given.indexOf("MM\0*")
  const empty = Buffer.alloc(given.length - start)
  empty.write("MM\0*\0\0\0\b")
  const expected = Buffer.concat([given.subarray(0, start), empty])
  expect(Buffer.from(await cleared!.arrayBuffer()).equals(expected)).toBe(true)
})

// The GIF text is longer than twelve bytes, so it is refused for its names and not for its length.
test.each(["", "GIF89a, and more"])("other pictures are left alone: %j", async (content) => {
  expect(await clearMetadata(new Blob([content]))).toBe(undefined)
})

test("a damaged file doesn't keep the client busy forever", async () => {
  // The size 1 announces a long size, which is 0 here. The reader must still advance: by 8 bytes,
  // then by the 8 that remain.
  const damaged = new Blob(["\0\0\0\x01ftyp", new Uint8Array(8)])
  expect((await clearMetadata(damaged))?.size).toBe(16)
})

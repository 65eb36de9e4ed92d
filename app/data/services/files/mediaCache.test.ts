/*
 * Checks that the path of a cached copy joins the account's folder, a hash and a cleaned name.
 */
import { expect, test } from "vitest"
import { mediaDirectory } from "@/platform/files"
import { getCacheName } from "./mediaCache"

// 文件 becomes its decimal character codes, 25991 and 20214.
test.each([
  ["https://host/photo (1).jpg", undefined, "photo_%281%29.jpg"],
  ["https://host/a", "文件.pdf", "2599120214.pdf"],
  ["https://host/a", "../../other/my photo.jpg", ".._.._other_my_photo.jpg"],
])("the copy of %s named %s", (url, name, expected) => {
  const path = getCacheName({ url, name }, "7")
  expect(path).toMatch(new RegExp(`^${mediaDirectory}/7/-?\\d+_`))
  expect(path.slice(path.indexOf("_") + 1)).toBe(expected)
})

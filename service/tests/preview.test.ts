/*
 * Checks how a page is fetched and its metadata read. `fetchPage` must refuse private addresses
 * and whatever isn't a web address, and `readPage` must cope with untidy and very long markup.
 */
import { expect, test } from "vitest"
import { fetchPage, isPublic } from "../preview/fetchPage.ts"
import { readPage } from "../preview/readPage.ts"

test.each([
  "http://127.0.0.1/",
  "http://2130706433/",
  "http://localhost/",
  "http://[::1]/",
  "http://[::ffff:10.0.0.1]/",
  "http://169.254.169.254/latest",
  "file:///etc/passwd",
  "no address",
])("never loads %s", async (address) => {
  await expect(fetchPage(address, {})).rejects.toMatchObject({ status: 400 })
})

test("tells public addresses from private ones", () => {
  // The last address carries an IPv4 address in its second and third groups: 7f00 and 0001 make
  // 127.0.0.1.
  const addresses = ["93.184.215.14", "2606:4700::1111", "172.31.0.1", "fd00::1", "2002:7f00:1::"]
  expect(addresses.map(isPublic)).toEqual([true, true, false, false, false])
})

test("reads the metadata of a page", () => {
  const text = `<title>Plain &amp; simple</title>
    <meta content='It&#39;s "nice"' property="og:description">
    <meta property=og:image content=/a.png><meta property="og:image" content="javascript:alert(1)">
    <link rel="shortcut icon" href="icon.ico">`
  // The address of the page completes relative ones: "/a.png" starts at the host, but "icon.ico"
  // replaces "page" and stays in "/sub/".
  const page = { url: "https://example.org/sub/page", type: "text/html; charset=utf-8", text }
  expect(readPage(page)).toMatchObject({
    title: "Plain & simple",
    description: `It's "nice"`,
    images: ["https://example.org/a.png"],
    favicons: ["https://example.org/sub/icon.ico"],
  })
})

// If the time grew with the square of the length, the test would exceed its time limit.
test.each([
  ["tags that never end", "<title ", ""],
  ["one long name", "a", "<meta "],
  ["names without values", "a ", "<meta "],
  ["values that never end", `a="b='`, "<meta "],
  ["blanks", " ", "<meta a"],
])("reads a long page of %s", (_, part, start) => {
  // `repeat` rounds down, so the 7 characters of "<title " are repeated 71428 times. The closing
  // ">" is added only where `start` has opened a tag.
  const text = start + part.repeat(500_000 / part.length)
  readPage({ url: "https://example.org", type: "text/html", text: `${text}${start && ">"}` })
})

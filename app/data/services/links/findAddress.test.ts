import { expect, test } from "vitest"
import { findAddress } from "./findAddress"

test.each([
  ["look: https://Example.com/Some/Page?Q=1 nice", "https://Example.com/Some/Page?Q=1"],
  ["first\nftp://a.example:8080\nhttp://b.example", "ftp://a.example:8080"],
  ["https://пример.испытание/путь", "https://пример.испытание/путь"],
  ["https://ann:secret@a.example", "https://ann:secret@a.example"],
  ["http://93.184.216.34/", "http://93.184.216.34/"],
  // A comma ends a host, but not a path.
  ["https://a.example, yes", undefined],
  ["https://a.example/b, yes", "https://a.example/b,"],
  ["https://a.example\thttps://b.example", undefined],
  ["a.example", undefined],
  ["http://localhost/", undefined],
  ["http://a-.example", undefined],
  ["http://a.example2", undefined],
  ["http://10.1.2.3", undefined],
  ["http://127.0.0.1", undefined],
  ["http://172.20.0.1", undefined],
  ["http://192.168.1.1", undefined],
  ["http://169.254.169.254", undefined],
  ["http://224.1.2.3", undefined],
  ["http://1.2.3.255", undefined],
  ["http://1.2.3", undefined],
  // A browser would open the first host.
  ["http://127.0.0.1/@a.example", undefined],
  ["http://127.0.0.1\\@a.example", undefined],
  ["", undefined],
  [undefined, undefined],
])("%s", (text, expected) => {
  expect(findAddress(text)).toBe(expected)
})

// If the time grew with the square of the length, the test would exceed its time limit.
test("no text blocks the client", () => {
  for (const part of ["a", "a-", "a.", "a@", "1."]) findAddress(`http://${part.repeat(500_000)}!`)
})

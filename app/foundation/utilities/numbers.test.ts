/*
 * Checks how sizes, counts and durations become short texts, including the values at which the
 * unit changes.
 */
import { expect, test } from "vitest"
import { convertBytes, formatDuration, formatNumber, humanFileSize } from "./numbers"

// A negative number of decimals counts as 0, so 1536 bytes, which are 1.5 KB, round to "2 KB".
// Durations drop fractions of a second: 3725 seconds split into 1 hour, 2 minutes and 5 seconds.
test.each([
  [humanFileSize(0), "0.00 Bytes"],
  [humanFileSize(999), "999.00 Bytes"],
  [humanFileSize(512_000_000), "512.00 MB"],
  [humanFileSize(1024, true), "1.00 kB"],
  [convertBytes(0), "0 Bytes"],
  [convertBytes(1024), "1 KB"],
  [convertBytes(1536), "1.5 KB"],
  [convertBytes(1536, -1), "2 KB"],
  [convertBytes(undefined), undefined],
  [formatNumber(0), "0"],
  [formatNumber(12.5), "12.5"],
  [formatNumber(999), "999"],
  [formatNumber(1000), "1.0k"],
  [formatNumber(1500), "1.5k"],
  [formatNumber(1_000_000_000), "1.0G"],
  [formatDuration(0), undefined],
  [formatDuration(-1), undefined],
  [formatDuration(Number.POSITIVE_INFINITY), undefined],
  [formatDuration(5.9), "0:05"],
  [formatDuration(65), "1:05"],
  [formatDuration(3725), "1:02:05"],
])("%s", (text, expected) => expect(text).toBe(expected))

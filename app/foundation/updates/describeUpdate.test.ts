/*
 * Checks which published versions are offered as an update, from which source, and whether they
 * count as ignored.
 */
import { expect, test } from "vitest"
import { describeUpdate } from "./describeUpdate"

const url = "https://store.example/pelno"
/**
 * The ignored version equals the published one below, so `ignored` is true unless the update is
 * mandatory.
 */
const device = { runningVersion: "1.9.0", ignoredVersion: "1.10.0", isDownloaded: false }
const downloaded = { ...device, isDownloaded: true }

// Each row has a title, changes to the published version, the device and the expected part of the
// result.
test.each([
  ["a version to install from a store", { url }, device, { source: "server", url, ignored: true }],
  ["one that is downloaded", {}, downloaded, { source: "code", ignored: true }],
  ["one that has become mandatory", { mandatory: true }, downloaded, { ignored: false }],
  ["one that isn't there yet", {}, device, undefined],
  ["an older one", { version: "1.2.0" }, downloaded, undefined],
  ["an unsafe address", { url: "javascript:alert(1)" }, device, undefined],
  ["an unencrypted address", { url: "http://store.example" }, device, undefined],
  ["a service that says nothing", { version: undefined }, downloaded, undefined],
])("%s", (_, published, on, expected) => {
  // The row is spread last, so its `version: undefined` replaces "1.10.0" and becomes "" in
  // `describeUpdate`, which isn't newer than "1.9.0".
  const update = describeUpdate({ version: "1.10.0", ...published }, on)
  if (expected) expect(update).toMatchObject(expected)
  else expect(update).toBeUndefined()
})

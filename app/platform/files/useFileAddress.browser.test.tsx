/*
 * Checks in a browser how long the address of a local file stays loadable. The component and a
 * direct loan share one address, and that address must outlive the component while the loan is
 * open. The other test replaces and deletes the file at the same path, and compares what new loans
 * then give.
 */
import { createRoot } from "react-dom/client"
import { expect, test, vi } from "vitest"
import { borrowAddress, deleteFile, mediaDirectory, useFileAddress, writeFile } from "."

/**
 * The space is encoded as %20 in the component's address but stays plain in the loan, so both
 * spellings must lead to the same file.
 */
const path = `${mediaDirectory}/a (1).txt`
const Shown = ({ address }: { address: string }) => <b>{useFileAddress(address)}</b>
const isReadable = (address?: string) =>
  fetch(address!).then(
    () => true,
    () => false,
  )

test("the address of a local file is revoked some time after its last use", async () => {
  await writeFile(path, new Blob(["text"]))
  const page = document.body.appendChild(document.createElement("div"))
  const root = createRoot(page)
  root.render(<Shown address={`file://${encodeURI(path)}?hash=1`} />)
  await vi.waitFor(() => expect(page.textContent).toMatch(/^blob:/))
  const address = page.textContent
  expect(await (await fetch(address)).text()).toBe("text")

  const loan = borrowAddress(path)
  expect(await loan.address).toBe(address)
  // Must come before the component lets go of the address, so that the wait before revoking can be
  // skipped.
  vi.useFakeTimers()
  root.render(<Shown address="https://example.org/a.png" />)
  await vi.waitFor(() => expect(page.textContent).toBe("https://example.org/a.png"))
  vi.advanceTimersByTime(60_000)
  expect(await isReadable(address)).toBe(true)
  loan.giveBack()
  vi.advanceTimersByTime(60_000)
  vi.useRealTimers()
  await vi.waitFor(async () => expect(await isReadable(address)).toBe(false))
  root.unmount()
})

test("a replaced file gets a new address, a missing one has none", async () => {
  await writeFile(path, new Blob(["old"]))
  const old = borrowAddress(path)
  await old.address
  await writeFile(path, new Blob(["new"]))
  const renewed = borrowAddress(path)
  expect(await (await fetch((await renewed.address)!)).text()).toBe("new")
  for (const loan of [old, renewed]) loan.giveBack()
  await deleteFile(path)
  expect(await borrowAddress(path).address).toBeUndefined()
})

/*
 * Drives `usePagination` with a mocked `getDonors`, which is restored after each test. The tests
 * follow a list through loading, failure, retry and restart, and read `pages[0]` again after each
 * step to see the hook's latest result.
 */
import { afterEach, expect, test, vi } from "vitest"
import { drawHook } from "@/testing/drawHook"
import { api } from "./testSession"
import { usePagination } from "./usePagination"

afterEach(() => {
  vi.restoreAllMocks()
})

const soon = (check: () => void) => vi.waitFor(check, { interval: 5 })
const drawn = () => new Promise((resolve) => setTimeout(resolve, 20))

/** Simulates a list of three pages with two donors each. One page can fail once. */
const serveDonors = () => {
  const failures = new Set<number>()
  const getDonors = vi.spyOn(api, "getDonors").mockImplementation((async ({ page = 0 }) => {
    // `delete` returns true only if the page was in the set, so an added page fails once and its
    // next request succeeds.
    if (failures.delete(page)) throw new Error("Busy")
    const pagination = { pageNumber: page, totalPages: 3, elementsTotal: 6, elementsOnPage: 2 }
    return { data: { content: [`${page}a`, `${page}b`], pagination, totalAmount: 9 } }
  }) as never)
  return { getDonors, failures }
}
const donors = { actionName: "getDonors", params: { type: "rooms" } } as never

test("a list is loaded page by page, and a failed page can be requested again", async () => {
  const { getDonors, failures } = serveDonors()
  failures.add(0)
  const pages = drawHook(() => usePagination<"getDonors">(donors))
  expect(pages[0]).toMatchObject({ content: [], isLoading: true })
  await soon(() => expect(pages[0]).toMatchObject({ content: [], error: "Busy" }))
  // Nothing is loaded yet, so the hook has to ask for page 0 again. Page 1 would be refused, as
  // the initial `totalPages` is 1.
  await pages[0]!.onChangePage()
  await soon(() => expect(pages[0]).toMatchObject({ content: ["0a", "0b"], isLoading: false }))
  expect(pages[0]?.additionalParams).toEqual({ totalAmount: 9 })

  failures.add(1)
  await pages[0]!.onChangePage()
  await soon(() => expect(pages[0]).toMatchObject({ content: ["0a", "0b"], error: "Busy" }))
  // A list that is scrolled to its end may request the page twice.
  await Promise.all([pages[0]!.onChangePage(), pages[0]!.onChangePage()])
  // Both calls append page 1 to the same known items, `0a` and `0b`, so the second reply replaces
  // the first instead of doubling it.
  await soon(() => expect(pages[0]!.content).toEqual(["0a", "0b", "1a", "1b"]))
  expect(pages[0]!.error).toBeUndefined()
  await pages[0]!.onChangePage()
  await soon(() => expect(pages[0]!.pagination.isLastPage).toBe(true))
  getDonors.mockClear()
  // The next page would be 3, which isn't below `totalPages`, so the hook returns before it
  // fetches.
  await pages[0]!.onChangePage()
  expect(getDonors).not.toHaveBeenCalled()
})

test("a restarted list ignores the pages that were requested before", async () => {
  const { getDonors } = serveDonors()
  const pages = drawHook(() => usePagination<"getDonors">(donors))
  await soon(() => expect(pages[0]!.isLoading).toBe(false))
  let answer = (_: unknown) => {}
  const late = new Promise((resolve) => {
    answer = resolve
  })
  getDonors.mockReturnValueOnce(late as never)
  const next = pages[0]!.onChangePage()
  // Page 0 starts a new list id. The pending request for page 1 still holds the old one, so its
  // reply is dropped.
  await pages[0]!.onChangePage(0)
  answer({ data: { content: ["old"], pagination: { totalPages: 3 } } })
  await next
  await drawn()
  expect(pages[0]!.content).toEqual(["0a", "0b"])
})

test("with options but without `enabled`, nothing is requested", async () => {
  const { getDonors } = serveDonors()
  const pages = drawHook(() => usePagination<"getDonors">(donors, { force: true }))
  await drawn()
  expect(getDonors).not.toHaveBeenCalled()
  expect(pages[0]!.isLoading).toBe(true)
})

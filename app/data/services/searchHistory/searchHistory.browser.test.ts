/*
 * Runs the search history against an opened session, and then without one.
 */
import { expect, test } from "vitest"
import { createApi, openSession } from "../testSession"

test("each text is stored once, with the newest search first", async () => {
  const { api } = await openSession()
  // Read only once: the later expectations rely on this list following each change.
  const [history] = api.getSearchHistory()
  for (const content of ["cats", "dogs", "cats"]) {
    api.pushSearchHistory({ content })
    // Dates count in milliseconds, so without the pause two searches could get equal dates and an
    // undefined order.
    await new Promise((resolve) => setTimeout(resolve, 5))
  }
  expect(history?.map(({ content }) => content)).toEqual(["cats", "dogs"])

  api.deleteSearchHistoryByKey("birds")
  api.deleteSearchHistoryByKey("cats")
  expect(history?.map(({ content }) => content)).toEqual(["dogs"])
  api.deleteAllSearchHistory()
  expect(history).toHaveLength(0)
})

test("the history is empty without a session", () => {
  const api = createApi()
  api.pushSearchHistory({ content: "cats" })
  expect(api.getSearchHistory()[0]).toBeUndefined()
})

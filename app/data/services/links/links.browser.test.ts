import { expect, test, vi } from "vitest"
import { control } from "@/testing/localService"
import { meet, openSession } from "../testSession"
import { pagesWithoutPreview } from "./fetchLinkMeta"

const page = (title: string) => ({
  request: "GET /v1/links/preview",
  status: 200,
  times: 1,
  body: JSON.stringify({
    url: "https://a.example/Cats",
    contentType: "text/html",
    mediaType: "website",
    siteName: title,
    images: ["https://a.example/cat.png", "https://a.example/cat.svg"],
    videos: [],
    favicons: [],
  }),
})

test("the preview of a page is fetched once, with the address as it was written", async () => {
  const { api, account } = await openSession()
  const lookUp = vi.spyOn(api.http, "getLinkPreview")
  const value = "Look:\nHTTPS://A.example/Cats and https://b.example"
  const [nothing, fetch] = api.getLinkMeta({ value })
  expect(nothing).toBeUndefined()

  await control("fault", account, page("All Cats"))
  await fetch?.()
  expect(lookUp).toHaveBeenCalledWith("HTTPS://A.example/Cats", expect.any(String))
  const [preview, again] = api.getLinkMeta({ value: "https://a.example/Cats" })
  expect(preview).toMatchObject({ title: "All Cats", images: ["https://a.example/cat.png"] })
  expect(again).toBeUndefined()
  expect(api.getLinkMeta({ value, force: true })[1]).toBeDefined()
  expect(api.getLinkMeta({ value: "https://a.example/cats" })[0]).toBeUndefined()
  expect(api.getLinkMeta({ value: "no link" })).toEqual([])
})

test("a cancelled request stores no preview, and a page without one is remembered", async () => {
  const { api, account } = await openSession()
  const value = "https://a.example/Cats"
  const [, fetch] = api.getLinkMeta({ value })
  const request = fetch!()
  request.cancel()
  await expect(request).rejects.toEqual({ message: "canceled" })
  expect(request.isCancelled()).toBe(true)
  expect(api.getLinkMeta({ value })[0]).toBeUndefined()

  await control("fault", account, { request: "GET /v1/links/preview", status: 404, times: 1 })
  await expect(fetch?.()).rejects.toMatchObject({ response: { status: 404 } })
  const [remembered, again] = api.getLinkMeta({ value })
  expect(remembered?.title).toBe("")
  expect(again).toBeUndefined()

  // As after a new start.
  pagesWithoutPreview.clear()
  await control("fault", account, page("All Cats"))
  await api.getLinkMeta({ value })[1]?.()
  expect(api.getLinkMeta({ value })[0]?.title).toBe("All Cats")
})

test("a link for sharing is stored in the record that it opens", async () => {
  const { hers, ben, roomId, topicId } = await meet()
  await hers.getUser({ id: String(ben.id) })[1]?.()
  const { data } = await hers.http.createMessage({
    roomId,
    topicId,
    type: "TEXT",
    content: { message: "Hello" },
  })
  await vi.waitFor(() => expect(hers.db.getById("Message", data.id)).toBeDefined())
  const message = hers.db.getById("Message", data.id)!

  const links = await Promise.all([
    hers.getDirectDeepLink({ userId: String(ben.id) }),
    hers.getRoomDeepLink({ roomId }),
    hers.getRoomDeepLink({ roomId, topicId }),
    hers.getMessageDeepLink({ message }),
  ])
  expect(links.map(({ data }) => data)).toEqual([
    hers.db.getById("User", String(ben.id))?.link,
    hers.db.getById("Room", roomId)?.link,
    hers.db.getById("Topic", topicId)?.link,
    message.content?.deepLink,
  ])
  expect(message.content?.message).toBe("Hello")
  expect(() => hers.getRoomDeepLink({ roomId: "" })).toThrow("roomId is required")
})

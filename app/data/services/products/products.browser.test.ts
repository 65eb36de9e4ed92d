/*
 * Runs two members' clients against a local service and checks that products, prices and pictures
 * reach both. Objects read from the database are live, so the tests keep one and wait until it
 * shows the new values. Faults set through `control` make single requests fail, and spies hold
 * back events.
 */
import { expect, test, vi } from "vitest"
import { control } from "@/testing/localService"
import { meet } from "../testSession"

const bread = {
  name: "Bread",
  description: "Dark and slow",
  price: 5,
  quantity: 3,
  shippingPrice: 2,
  shippingDescription: "By bike",
}
const picture = (name: string) => ({ url: `${location.origin}/files/${name}.png` })

test("a product and its pictures are created and changed for all members", async () => {
  const { hers, his, roomId } = await meet()
  const attachments = [picture("crust"), picture("crumb")]
  const tax = { taxCode: "A1", taxFeePct: 7 }
  const { data } = await hers.addProduct({ ...bread, ...tax, roomId, attachments })
  const { id } = data
  // Readable without fetching, because `addProduct` stores the reply.
  const mine = hers.getProduct({ id, roomId })[0]!
  expect(mine).toMatchObject(bread)

  await his.getProduct({ id, roomId })[1]?.()
  const product = his.getProduct({ id, roomId })[0]!
  expect(product).toMatchObject(tax)
  // Shortens each address to its file name, so ".../files/crust.png" becomes "crust".
  const urls = () => product.attachments?.map(({ url }) => url?.match(/\w+(?=\.png)/)?.[0])
  expect(urls()).toEqual(["crust", "crumb"])
  expect(his.getProducts({ roomId })[0]).toHaveLength(1)

  // Without `attachments`, the pictures don't change. The product has no tax any more.
  await hers.updateProduct({ ...bread, id, roomId, price: 6 })
  await vi.waitFor(() => expect(product.price).toBe(6))
  expect(product).toMatchObject({ taxCode: null, taxFeePct: null })
  expect(urls()).toEqual(["crust", "crumb"])

  const [crust] = mine.attachments!
  // The new list keeps "crust" by its id, lacks "crumb", which is therefore deleted, and adds
  // "slice", which has no id yet.
  await hers.updateProduct({
    ...bread,
    id,
    roomId,
    quantity: null,
    attachments: [crust!, picture("slice")],
  })
  // The pictures and the other fields arrive with separate events.
  await vi.waitFor(() => {
    expect(urls()).toEqual(["crust", "slice"])
    expect(product.quantity).toBeNull()
    expect(mine.attachments).toEqual(product.attachments)
  })
  expect(mine.attachments).toEqual([
    expect.objectContaining({ id: expect.anything(), isMain: true }),
    expect.objectContaining({ id: expect.anything(), isMain: false }),
  ])

  // Unlike a missing list, an empty one removes all pictures.
  await hers.updateProduct({ ...bread, id, roomId, attachments: [] })
  await vi.waitFor(() => expect(urls()).toEqual([]))
})

test("a refused change fails and changes no stored data", async () => {
  const { hers, ann, roomId } = await meet()
  const { data } = await hers.addProduct({ ...bread, roomId, attachments: [picture("crust")] })
  const product = hers.getProduct({ id: data.id, roomId })[0]!
  const change = { ...bread, id: data.id, roomId, price: 9 }
  await control("fault", ann, { request: "PATCH /v1/shop-products/*", status: 500, times: 1 })
  await expect(hers.updateProduct(change)).rejects.toMatchObject({ response: { status: 500 } })

  // Spied on only after the first refusal, so that its request isn't counted.
  const patch = vi.spyOn(hers.http, "updateProduct")
  await control("fault", ann, { request: "DELETE /v1/shop-products/*", status: 500, times: 1 })
  await expect(hers.updateProduct({ ...change, attachments: [] })).rejects.toThrow()
  // Pictures are deleted before the other fields are sent, so a failed deletion stops the whole
  // change and the price stays 5.
  expect(patch).not.toHaveBeenCalled()
  expect(product.price).toBe(5)
  await expect(hers.updateProduct({ ...change, id: "" })).rejects.toThrow("id is required")
})

test("a new price is fetched, even if other data of the room was synchronised since", async () => {
  const { hers, his, roomId } = await meet()
  const { data } = await hers.addProduct({ ...bread, roomId, attachments: [] })
  await his.syncMessages({ roomId })
  const product = await vi.waitFor(() => {
    const [stored] = his.getProduct({ id: data.id, roomId })
    expect(stored?.price).toBe(5)
    return stored!
  })

  // Drops the event with the new price, which leaves synchronising as the way to learn of it.
  vi.spyOn(his, "updateProductFromEvent").mockResolvedValue()
  await hers.updateProduct({ ...bread, id: data.id, roomId, price: 7 })
  // This change is newer than the price. If rooms and products shared one time of last
  // synchronisation, `syncRooms` would move it past the price, and the 7 would never be fetched.
  await hers.updateRoom({ id: roomId, name: "Bakery" })
  await his.syncRooms()
  // Makes sure that the rooms really were synchronised, without which the test would prove
  // nothing.
  expect(his.getRoom({ id: roomId })[0]!.name).toBe("Bakery")
  await his.syncMessages({ roomId })
  await vi.waitFor(() => expect(product.price).toBe(7))
})

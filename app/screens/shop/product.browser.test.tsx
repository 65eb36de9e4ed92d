/*
 * Takes the product wizard through the router and a local service, from opening it to what the
 * shop contains afterwards. The session of Ann is shared, while each test gets a new channel and
 * starts from the home screen. Faults set with control delay or refuse chosen requests, and
 * results are read from the service and the local database as well as from the page.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from "vitest"
import { page } from "vitest/browser"
import { Api } from "@/data/services"
import { openSession, whenSynced } from "@/data/services/testSession"
import { Localization, MessageType, PaymentRule, RoomType } from "@/foundation"
import { HttpError } from "@/platform/http"
import { Navigation, type Routes } from "@/platform/navigation"
import { hasUnsavedWork } from "@/platform/updates"
import { renderRouter } from "@/shell/testRouter"
import { control, type SignedIn, signIn } from "@/testing/localService"
import { chooseFiles, makePicture } from "@/testing/media"

const api = Api.getInstance()
let ann: SignedIn
/**
 * Replaced before each test, so it must be read inside a test or a helper and not while the module
 * loads.
 */
let place: { roomId: string; topicId: string }

beforeAll(async () => {
  await Localization.setLocale("en")
  ann = await signIn("Ann")
  await api.initSession({ token: ann.token })
  await whenSynced(api)
})

beforeEach(async () => {
  const { data: room } = await api.http.createRoom({
    type: RoomType.CHANNEL,
    name: "Bakery",
    contacts: [],
  })
  await api.updateRoom({ id: room.id, paymentRule: PaymentRule.SUBSCRIPTION })
  // Has to come before the lookup below, which expects the topic of the new room in the local
  // database.
  await api.syncRooms()
  const topic = api.db.getCollection("Topic").filtered("roomId == $0", room.id).at(0)!
  place = { roomId: room.id, topicId: topic.id }
  renderRouter()
  await Navigation.reset("General")
})
// The api object is shared, so a spy on one of its methods must not outlive its test.
afterEach(() => vi.restoreAllMocks())

/**
 * Without exact, a name would also match as a part of a longer one.
 */
const field = (name: string) => page.getByRole("textbox", { name, exact: true })
const button = (name: string) => page.getByRole("button", { name, exact: true })
const current = async () => (await Navigation.getCurrentRoute())?.routeName

/**
 * Brings a new product to the last step, passing the photos without adding one. The default price
 * has a comma on purpose: "4,5" must arrive at the service as 4.5.
 */
const describeBread = async (price = "4,5") => {
  await Navigation.navigate("Product", { ...place, onSend })
  await field("Product name").fill("Rye bread")
  await field("Description").fill("Dark and slow")
  await button("Next").click()
  await button("Next").click()
  await field("Price").fill(price)
}
const onSend = vi.fn()

/** The products at the service, and the messages that announce them. */
const readShop = async () => {
  const { data: products } = await api.http.getProducts({ roomId: place.roomId })
  const filter = "roomId == $0 AND type == $1"
  const { SHOP_PRODUCT } = MessageType
  const messages = api.db.getCollection("Message").filtered(filter, place.roomId, SHOP_PRODUCT)
  // A message without a product id gives the text "undefined" and so fails the comparison instead
  // of going unnoticed.
  return { products, announced: messages.map(({ content }) => String(content?.productId)) }
}

test("a double tap publishes the product once, with the entered values", async () => {
  // The same mock is passed whenever describeBread runs, so calls from other tests must not be
  // counted.
  onSend.mockClear()
  await describeBread()
  await field("Available quantity").fill("3")
  await button("Publish").dblClick()
  // As after a reload, only the home screen was below the wizard.
  await expect.poll(current).toBe("RoomChat")
  const { products, announced } = await readShop()
  expect(products).toMatchObject([{ name: "Rye bread", price: 4.5, quantity: 3 }])
  // Comparing the whole list rules out a second message as well as one for another product.
  expect(announced).toEqual([products[0]!.id])
  expect(onSend).toHaveBeenCalledOnce()
})

test("if the answer of the service gets lost, publishing again changes the same product", async () => {
  // Kept before the spy takes its place, since the replacement still has to create the product.
  const { createProduct } = api.http
  vi.spyOn(api.http, "createProduct").mockImplementationOnce((product) => {
    // The error comes after the service has answered, so the product exists although the wizard is
    // told that the request failed.
    const lost = createProduct(product).then(() => {
      throw new HttpError("Network Error")
    })
    return lost as unknown as ReturnType<typeof createProduct>
  })
  await describeBread()
  await button("Publish").click()
  await button("OK").click()
  // Not being able to look for the product doesn't mean that there is none.
  await control("fault", ann, { request: "GET /v1/shop-products", status: 403, times: 1 })
  // The replacement above covers one call. If the refused lookup were taken for "no product", the
  // real createProduct would run now and the shop would end up with two.
  await button("Publish").click()
  await button("OK").click()
  await field("Price").fill("6")
  await button("Publish").click()
  await expect.poll(current).toBe("RoomChat")
  const { products, announced } = await readShop()
  // The list must have exactly one entry, and the price of 6 shows that the last attempt changed
  // the product of the first.
  expect(products).toMatchObject([{ price: 6 }])
  expect(announced).toEqual([products[0]!.id])
})

test("a refused change keeps the wizard open, and going back meanwhile asks the user", async () => {
  const bread = { name: "Rye bread", description: "Dark", price: 5, quantity: 0, ...place }
  const { id } = (await api.addProduct(bread)).data
  await Navigation.navigate("Product", { ...place, productId: id })
  await button("Next").click()
  await button("Next").click()
  // A stock of zero has to appear as "0", neither as an empty field nor as an unlimited quantity.
  await expect.element(field("Available quantity")).toHaveValue("0")
  await expect.element(button("Tax")).toHaveAttribute("aria-pressed", "false")
  const fault = { request: "PATCH /v1/shop-products/*", delay: 500, times: 1 }
  // The delay keeps the request open long enough to go back while it runs; after that it is
  // refused.
  await control("fault", ann, { ...fault, status: 400, message: "Not now" })
  await field("Price").fill("7")
  await button("Publish").click()
  history.back()
  await expect.element(page.getByText("Leave while this is being saved?")).toBeVisible()
  // The question is left unanswered, so the refusal arrives while it is still open.
  await expect.element(page.getByText("Not now")).toBeVisible()
  await button("OK").click()
  await expect.element(field("Price")).toHaveValue("7")
  await button("Publish").click()
  await expect.poll(current).toBe("RoomChat")
  // The stock of a sold-out product doesn't change with the price.
  expect(await readShop()).toMatchObject({ products: [{ price: 7, quantity: 0 }], announced: [] })
})

test("a change that was made elsewhere isn't undone", async () => {
  const bread = { name: "Rye bread", description: "Dark", price: 5, quantity: 3, ...place }
  const { id } = (await api.addProduct(bread)).data
  // What this device knows is out of date.
  api.db.safeSave("Product", { id, quantity: 4, taxCode: "VAT", taxFeePct: 7 })
  // Holds the answer back for a second, so that the price is edited while the outdated values are
  // still shown.
  await control("fault", ann, { request: "GET /v1/shop-products*", delay: 1000, times: 1 })
  await Navigation.navigate("Product", { ...place, productId: id, mode: "details" })
  await field("Price").fill("6")
  // Seeing the button busy first and ready afterwards shows that publishing waits for the values
  // of the service.
  await expect.element(button("Publish")).toHaveAttribute("aria-busy", "true")
  await expect.element(button("Publish")).toHaveAttribute("aria-busy", "false")
  await button("Publish").click()
  await expect.poll(current).toBe("RoomChat")
  const { products } = await readShop()
  // The price is the only edit. A quantity of 4 or the tax code "VAT" here would mean that
  // outdated local values had been sent.
  expect(products).toMatchObject([{ price: 6, quantity: 3, taxCode: null, taxFeePct: null }])
})

test("only errors in fields that are sent prevent publishing", async () => {
  await describeBread("0.99")
  const publish = button("Publish")
  await expect.element(page.getByText("Incorrect price", { exact: false })).toBeVisible()
  await expect.element(publish).toBeDisabled()
  await field("Price").fill("999")
  await expect.element(publish).toBeEnabled()
  // The tax fields are still empty, and they count from the moment the box is ticked.
  await button("Tax").click()
  await expect.element(publish).toBeDisabled()
  await field("Tax name").fill("VAT")
  await field("VAT(%)").fill("150")
  await expect.element(page.getByText("Incorrect value", { exact: true })).toBeVisible()
  await expect.element(publish).toBeDisabled()
  // The rate of 150 hasn't been corrected. It stops counting because the product is no longer
  // taxed.
  await button("Tax").click()
  await expect.element(publish).toBeEnabled()
})

test("going back returns to the previous step, and leaving a new product asks first", async () => {
  await describeBread()
  // The back button of the browser and the one of the wizard must both go back by one step, so the
  // test uses one after the other.
  history.back()
  await expect.element(page.getByText("Photo gallery", { exact: false })).toBeVisible()
  await button("Go back").click()
  await expect.element(field("Product name")).toHaveValue("Rye bread")
  // Blanks at the start are cut, so two of them leave an empty name.
  await field("Product name").fill("  ")
  await expect.element(button("Next")).toBeDisabled()
  // Wait until the closed step has removed its own entry from the browser's history.
  await expect.poll(() => history.state.interceptors).toBe(1)
  history.back()
  // Declining must keep the wizard open, or there would be no cancel button to press next.
  await button("No").click()
  await button("Cancel").click()
  await button("Yes").click()
  await expect.poll(current).toBe("General")
})

test("a photo that could not be uploaded can be uploaded again, and there is always a main photo", async () => {
  await Navigation.navigate("Product", { ...place, mode: "attachments" })
  const files = await Promise.all(
    ["a", "b"].map(
      async (name, at) => new File([await makePicture(32, 32, at * 90)], `${name}.jpg`),
    ),
  )
  // The files and the fault have to be ready before the press below, which starts the upload.
  chooseFiles(...files)
  await control("fault", ann, { request: "GET /v1/upload/*", status: 500, times: 1 })
  await page.getByTestId("add_photos_button").click()
  await button("Try again").click()
  const remove = button("Delete")
  await expect.poll(() => remove.elements().length).toBe(2)
  // Files that failed have a delete button too, so counting those isn't enough. That nothing
  // offers another try shows that both were uploaded.
  await expect.element(button("Try again")).not.toBeInTheDocument()
  await remove.first().click()
  await expect.poll(() => remove.elements().length).toBe(1)
  const { changes } = (await Navigation.getCurrentRoute())!.params as Routes["Product"]
  // With the first photo deleted, the one that is left must be marked as the main photo.
  expect(changes?.attachments).toEqual([{ url: expect.anything(), isMain: true }])
})

test("the wizard closes for people who may not sell in the room, and for an unknown product, but not for one that isn't stored yet", async () => {
  const { api: bens } = await openSession(await signIn("Ben"))
  // Ann is a contact of this channel but didn't create it, so she can know the room without being
  // allowed to sell there.
  const room = { type: RoomType.CHANNEL, name: "Bens", contacts: [String(ann.id)] }
  const { data } = await bens.http.createRoom(room)
  await api.syncRooms()
  // Each entry spoils one thing: the first replaces the room, the second adds an id that no
  // product has.
  for (const unusable of [{ roomId: data.id }, { productId: "unknown" }]) {
    await Navigation.navigate("Product", { ...place, ...unusable })
    await expect.poll(current).toBe("General")
  }
  const bread = { name: "Rye bread", description: "Dark", price: 5, quantity: 1, ...place }
  const { id } = (await api.addProduct(bread)).data
  // Removes the product from this device alone. The service still has it, so the wizard must load
  // it instead of closing.
  api.db.deleteObject(api.db.getById("Product", id))
  await Navigation.navigate("Product", { ...place, productId: id })
  await expect.element(field("Product name")).toHaveValue("Rye bread")
})

test("a letter that was typed and deleted again needs no question before leaving", async () => {
  const bread = { name: "Rye bread", description: "Dark", price: 5, quantity: 1, ...place }
  const { id } = (await api.addProduct(bread)).data
  await Navigation.navigate("Product", { ...place, productId: id })
  await field("Product name").fill("Rye breads")
  // Waiting for true first proves that the edit was noticed. Otherwise the false below could
  // simply be the state from before it.
  await expect.poll(hasUnsavedWork).toBe(true)
  await field("Product name").fill("Rye bread")
  await expect.poll(hasUnsavedWork).toBe(false)
})

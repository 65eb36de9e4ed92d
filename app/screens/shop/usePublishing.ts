import { useRef, useState } from "react"
import { useApi, useCreation } from "@/data/hooks"
import { alerts, EventTypes, failureAlert, MessageType } from "@/foundation"
import { Analytics } from "@/platform/analytics"
import { Navigation, useCloseScreen, useScreenFocus } from "@/platform/navigation"
import { toProduct } from "./productValues"
import type { useProductValues } from "./useProductValues"

/**
 * Returns the function that saves the product, announces a new one in the topic and returns to
 * the chat. If that fails, the wizard stays open.
 */
export const usePublishing = ({ parameters, values }: Wizard) => {
  const { roomId, topicId, productId, changes, onSend } = parameters
  const close = useCloseScreen()
  const { isFocused } = useScreenFocus()
  const addProduct = useApi("addProduct")
  const updateProduct = useApi("updateProduct")
  const findCreatedProduct = useApi("findCreatedProduct")
  const addRoomMessage = useApi("addRoomMessage")
  const [isPublishing, setPublishing] = useState(false)
  /** The second tap can come before the next render. */
  const isStarted = useRef(false)

  const product = { ...toProduct(values), roomId, attachments: changes?.attachments?.slice() }
  const create = useCreation({
    create: async (request: typeof product) => (await addProduct(request)).data,
    find: (sent, since) =>
      findCreatedProduct({ roomId, names: sent.map(({ name }) => name), since }),
    update: ({ id }, request) => updateProduct({ ...request, id }),
  })

  const publish = async () => {
    if (isStarted.current) return
    isStarted.current = true
    setPublishing(true)
    try {
      if (productId) await updateProduct({ ...product, id: productId })
      else {
        const content = { productId: String((await create(product)).id) }
        // The message is stored at once. The chat shows whether it was sent, and can send it again.
        addRoomMessage({ roomId, topicId, content, type: MessageType.SHOP_PRODUCT }).catch(
          failureAlert,
        )
        const { price } = product
        Analytics.logEvent(EventTypes.PRODUCT_CREATED, { roomId, topicId, price })
      }
      const isHere = isFocused()
      await close()
      // After a reload, only the home screen was below the wizard.
      if (isHere && (await Navigation.getRoutes()).length === 1) {
        await Navigation.navigate("RoomChat", { roomId, topicId })
      }
      onSend?.()
    } catch (failure) {
      failureAlert(failure, isFocused() ? undefined : alerts.savingFailed())
      isStarted.current = false
      setPublishing(false)
    }
  }

  return { publish, isPublishing }
}

type Wizard = Pick<ReturnType<typeof useProductValues>, "parameters" | "values">

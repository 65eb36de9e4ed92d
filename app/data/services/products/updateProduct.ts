/*
 * Sends picture changes to the service, then the product, and stores the product from the last
 * reply. What is uploaded or removed depends on comparing the wanted pictures with those in the
 * database.
 */
import type { Api } from "../Api"
import { compareAttachments } from "./compareAttachments"
import type { ProductChanges } from "./ProductsMethods"
import { storeProducts } from "./storeProducts"

/**
 * Updates the pictures before the product, so that the product stays unchanged if a picture fails.
 */
export const updateProduct = async (api: Api, changes: ProductChanges): Promise<void> => {
  const { db } = api
  // An empty list is truthy and still runs this step, so it differs from leaving `attachments`
  // out.
  const attachments = changes.attachments && (await updateAttachments(api, changes))
  const { data } = await api.http.updateProduct({ ...changes, attachments })
  storeProducts(db, [data])
}

const updateAttachments = async (
  { db, http }: Api,
  { id: productId, attachments }: ProductChanges,
) => {
  const stored = db.getById("Product", productId)?.attachments
  const { deletedAttachments, addedAttachments } = compareAttachments(attachments ?? [], stored)
  const newOnes = addedAttachments.filter(({ id }) => !id)
  // The requests run together, so if one fails, others may have taken effect.
  await Promise.all([
    newOnes.length && http.addProductAttachments({ productId, attachments: newOnes }),
    ...deletedAttachments.map(({ id }) => id && http.removeProductAttachment({ productId, id })),
  ])
  return addedAttachments
}

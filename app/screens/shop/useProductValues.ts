import { useGetProduct, useGetViewer } from "@/data/hooks"
import type { Routes } from "@/platform/navigation"
import { useNavigation, useRouteParameters } from "@/platform/navigation"
import { describeNew, describeStored, type ProductValues } from "./productValues"

type Parameters = Routes["Product"]

/**
 * The product with the user's changes. Only the changes are kept, so that a unit that is sold
 * meanwhile isn't added to the stock again.
 */
export const useProductValues = () => {
  const parameters = useRouteParameters("Product")
  const { productId, roomId, changes = {} } = parameters
  const navigation = useNavigation()
  const { data: viewer } = useGetViewer()
  const { data: product, loading } = useGetProduct({ id: productId, roomId, force: true })
  const initial = product
    ? describeStored(product)
    : describeNew(productId ? null : viewer?.taxInfo)
  const values: ProductValues = { ...initial, ...changes }

  /** `Navigation.setParams` would change the screen on top, which may be another one by now. */
  const setParameters = (next: Partial<Parameters>) => navigation?.setParams(next)
  return {
    parameters,
    setParameters,
    values,
    /** Typing a letter and deleting it again isn't a change. */
    hasChanges: JSON.stringify(values) !== JSON.stringify(initial),
    /** Undefined while it isn't known yet. */
    exists: !productId || Boolean(product) || (loading ? undefined : false),
    /** Until then, publishing could undo what others have changed or sold. */
    isCurrent: !productId || !loading,
    change: (next: Partial<ProductValues>) => setParameters({ changes: { ...changes, ...next } }),
  }
}

/*
 * Opens a saved plan if the route has one, and otherwise a form for a new plan. Both paths end in
 * `finish`, which asks the previous screen to load its plans again and then closes this one. A new
 * plan runs from the form values through `toNewPlan` to the service, with `useCreation` in
 * between.
 */
import { useApi, useCreation } from "@/data/hooks"
import { canMonetize } from "@/data/permissions"
import type { ProductPrice } from "@/data/protocol"
import { common, EventTypes, hapticTrigger } from "@/foundation"
import { Analytics, ignoreUnreachable } from "@/platform/analytics"
import { useCloseScreen, useRouteParameters } from "@/platform/navigation"
import { FormScreen, useForm, useRoomAccess } from "@/ui"
import { PlanFields } from "./PlanFields"
import { planSchema, readPlan, toNewPlan } from "./planValues"
import { SavedPlan } from "./SavedPlan"
import { texts } from "./texts"

/** Creates a subscription plan, or shows a saved one. Saved plans can only be deactivated. */
export const AddProductPriceScreen = () => {
  const { roomId, productPrice, refetchProductPrices } = useRouteParameters("AddProductPrice")
  const isAllowed = useRoomAccess(roomId, canMonetize)
  const close = useCloseScreen()
  // The list is fetched before closing, so the previous screen is up to date when it appears. The
  // callback is optional; `Promise.resolve` gives `catch` a promise even if there is none.
  const finish = async () => {
    // The change is already saved, so a list that can't be updated isn't a failure of this screen.
    await Promise.resolve(refetchProductPrices?.()).catch(
      ignoreUnreachable("fetch the plans again"),
    )
    hapticTrigger()
    await close()
  }
  // Stands after the hooks, which have to run in the same order on each render, whether or not
  // access is given.
  if (!isAllowed) return null
  return productPrice ? (
    <SavedPlan plan={productPrice} onDeactivated={finish} />
  ) : (
    <PlanForm roomId={roomId} onCreated={finish} />
  )
}

const PlanForm = ({ roomId, onCreated }: { roomId: string; onCreated: () => Promise<void> }) => {
  // `readPlan` without an argument gives the initial values of an empty form.
  const form = useForm(planSchema, readPlan())
  const fetchPlans = useApi("getActiveProductPrices")
  const createPlan = useApi("putProductPrice")
  const deactivatePlan = useApi("deactivateProductPrice")
  const add = useCreation({
    create: async (plan: ReturnType<typeof toNewPlan>) => (await createPlan(plan)).data,
    // Looks for a saved plan equal to one sent earlier. Saved plans pass through `readPlan` and
    // `toNewPlan` first, which gives both sides the same shape and key order; a direct comparison
    // of the JSON would fail on fields that only the service adds.
    find: async ([earlier]) => {
      const { prices = [] } = (await fetchPlans({ roomId })).data
      const describe = (plan: ProductPrice) => JSON.stringify(toNewPlan(roomId, readPlan(plan)))
      return prices.find((saved) => describe(saved) === JSON.stringify(earlier))
    },
    remove: deactivatePlan,
  })
  const create = async () => {
    // The steps run in order, and a failure in `add` skips the rest: no event is logged and the
    // screen stays open with the typed values.
    const plan = toNewPlan(roomId, form.values)
    await add(plan)
    const { type, price } = plan.price
    Analytics.logEvent(EventTypes.SUBSCRIPTION_CREATED, {
      roomId,
      name: form.values.name,
      type,
      price,
    })
    await onCreated()
  }
  return (
    <FormScreen
      form={form}
      title={texts.headline()}
      submitTitle={common.save()}
      confirmation={{
        title: texts.createProductPriceTitle(),
        message: texts.createProductPriceDescriptionAlert(),
        cancel: common.goBack(),
        submit: common.submit(),
      }}
      onSubmit={create}
      testID="add_product_price"
    >
      <PlanFields form={form} />
    </FormScreen>
  )
}

/*
 * Joins the hooks that hold the state of the wizard and picks the page to draw. The current step
 * and the changes are kept in the parameters of the route, so moving between pages keeps what was
 * entered. Uploaded photos enter the values through change, like any other edit.
 */
import { canManageShop } from "@/data/permissions"
import { noop } from "@/foundation"
import { Navigation } from "@/platform/navigation"
import { useAccess, useRoomAccess, WizardStep } from "@/ui"
import { DetailsStep } from "./DetailsStep"
import { InfoStep } from "./InfoStep"
import { PhotosStep } from "./PhotosStep"
import { STEPS, StepBar } from "./StepBar"
import { texts } from "./texts"
import { usePhotoUploads } from "./usePhotoUploads"
import { useProductValues } from "./useProductValues"
import { usePublishing } from "./usePublishing"

/** The wizard that puts a product into the shop of a room, or changes it. */
export const ProductScreen = () => {
  const wizard = useProductValues()
  const { parameters, setParameters, values, change, exists } = wizard
  const { roomId, productId, changes = {}, mode } = parameters
  const photos = usePhotoUploads(values.attachments, (attachments) => change({ attachments }))
  const { publish, isPublishing } = usePublishing(wizard)
  const isFound = useAccess(exists)
  const isAllowed = useRoomAccess(roomId, canManageShop)

  // A missing mode gives 0, "details" gives 2, and an unknown one gives -1, which is raised to 0.
  const step = Math.max(0, STEPS.indexOf(mode ?? "info"))
  const open = (at: number) => setParameters({ mode: STEPS[at] })
  // Waiting files aren't part of the values yet, so they are counted as input separately.
  const frame = {
    testID: "product_screen",
    title: productId ? texts.editHeadline() : texts.newHeadline(),
    banner: <StepBar step={step} onPress={isPublishing ? noop : open} />,
    hasInput: wizard.hasChanges || photos.waiting.length > 0,
    isSaving: isPublishing,
    leaveTitle: productId ? undefined : texts.leaveQuestion(),
    // While the product is being published, going back leaves the wizard.
    toPreviousStep: isPublishing ? Navigation.back : step > 0 ? () => open(step - 1) : undefined,
  }
  const props = { frame, values, changes, change, toNextStep: () => open(step + 1) }

  // Has to stay below the hooks, which React needs in the same order on each render.
  if (!isFound || !isAllowed) return <WizardStep {...frame} loading buttons={[]} />
  if (step === 1) return <PhotosStep {...props} {...photos} />
  if (step === 2)
    return (
      <DetailsStep
        {...props}
        isNew={!productId}
        isCurrent={wizard.isCurrent}
        publish={publish}
        isPublishing={isPublishing}
      />
    )
  return <InfoStep {...props} isNew={!productId} />
}

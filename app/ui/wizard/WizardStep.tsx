import { noop } from "@/foundation"
import { useUncoveredField } from "@/platform/keyboard"
import { useAskBeforeLeaving } from "@/platform/updates"
import { StickedButtons, type StickedButtonsProps } from "../components"
import { useCloseFirst } from "../hooks"
import { SettingsScreen, type SettingsScreenProps } from "../settings"

/**
 * One step of a wizard, with the buttons that lead to the next one.
 *
 * All steps of a wizard belong to one screen. It keeps the current step and everything that the user
 * has entered in the parameters of its route. With `isKept`, the route also restores them after a
 * reload.
 */
export const WizardStep = ({
  hasInput,
  isSaving = false,
  leaveTitle,
  toPreviousStep,
  buttons,
  ...rest
}: WizardStepProps) => {
  useAskBeforeLeaving(hasInput && (isSaving ? "saving" : true), leaveTitle)
  useCloseFirst(Boolean(toPreviousStep), toPreviousStep ?? noop)
  useUncoveredField()
  return (
    <SettingsScreen
      {...rest}
      backType={toPreviousStep ? "ARROW" : "CROSS"}
      onBack={toPreviousStep}
      // The last step's button is often where the one of the previous step was.
      footer={<StickedButtons isGuarded buttons={buttons} />}
    />
  )
}

export type WizardStepProps = Pick<
  SettingsScreenProps,
  "title" | "testID" | "loading" | "banner" | "children"
> &
  Pick<StickedButtonsProps, "buttons"> & {
    /** Whether the user has entered anything in any step. Then they are asked before it closes. */
    hasInput: boolean
    /**
     * Set this while the input is being saved: the question before leaving then says so. If the user
     * leaves, the saving continues, so show an alert if it fails.
     */
    isSaving?: boolean
    /** The title of that question, instead of the usual one. */
    leaveTitle?: string
    /** Going back calls it instead of closing the wizard. The first step has none. */
    toPreviousStep?: () => void
  }

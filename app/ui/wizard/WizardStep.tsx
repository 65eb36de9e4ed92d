import { useCloseFirst } from "@/data/hooks"
import { noop } from "@/foundation"
import { useUncoveredField } from "@/platform/keyboard"
import { StickedButtons, type StickedButtonsProps } from "../components"
import { useAskBeforeLeaving } from "../forms"
import { SettingsScreen, type SettingsScreenProps } from "../settings"

/**
 * One step of a wizard, with the buttons that lead to the next one.
 *
 * All steps of a wizard belong to one screen. It keeps the current step and everything that the user
 * has entered in the parameters of its route. With `isKept`, the route also restores them after a
 * reload.
 */
export const WizardStep = ({ toPreviousStep, leaveTitle, buttons, ...rest }: WizardStepProps) => {
  const leave = useAskBeforeLeaving(toPreviousStep ? undefined : leaveTitle)
  useCloseFirst(Boolean(toPreviousStep), toPreviousStep ?? noop)
  useUncoveredField()
  return (
    <SettingsScreen
      {...rest}
      backType={toPreviousStep ? "ARROW" : "CROSS"}
      onBack={toPreviousStep ?? leave}
      footer={<StickedButtons buttons={buttons} />}
    />
  )
}

export type WizardStepProps = Pick<
  SettingsScreenProps,
  "title" | "testID" | "loading" | "banner" | "children"
> &
  StickedButtonsProps & {
    /** Going back calls it instead of closing the wizard. The first step has none. */
    toPreviousStep?: () => void
    /** The title of the question before the user leaves the wizard. Without it, there is none. */
    leaveTitle?: string
  }

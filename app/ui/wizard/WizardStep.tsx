import { useCloseFirst } from "@/data/hooks"
import { noop } from "@/foundation"
import { useUncoveredField } from "@/platform/keyboard"
import { StickedButtons, type StickedButtonsProps } from "../components"
import { SettingsScreen, type SettingsScreenProps } from "../settings"

/**
 * One step of a wizard, with the buttons that lead to the next one.
 *
 * All steps of a wizard belong to one screen. It keeps the current step and everything that the user
 * has entered in the parameters of its route. With `isKept`, the route also restores them after a
 * reload.
 */
export const WizardStep = ({ toPreviousStep, buttons, ...rest }: WizardStepProps) => {
  useCloseFirst(Boolean(toPreviousStep), toPreviousStep ?? noop)
  useUncoveredField()
  return (
    <SettingsScreen
      {...rest}
      backType={toPreviousStep ? "ARROW" : "CROSS"}
      onBack={toPreviousStep}
      footer={<StickedButtons buttons={buttons} />}
    />
  )
}

export type WizardStepProps = Pick<SettingsScreenProps, "title" | "testID" | "children"> &
  StickedButtonsProps & {
    /** Going back calls it instead of closing the wizard. The first step has none. */
    toPreviousStep?: () => void
  }

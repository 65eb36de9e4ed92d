import type { WizardStepProps } from "@/ui"
import type { ProductValues } from "./productValues"

/** The properties that all steps of the wizard have. */
export type StepProps = {
  frame: Omit<WizardStepProps, "buttons" | "children">
  values: ProductValues
  /** What the user has changed. Other fields don't show errors while they are empty. */
  changes: Partial<ProductValues>
  change: (changes: Partial<ProductValues>) => void
  toNextStep: () => void
}

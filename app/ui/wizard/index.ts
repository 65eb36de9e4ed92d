export { WizardStep, type WizardStepProps } from "./WizardStep"

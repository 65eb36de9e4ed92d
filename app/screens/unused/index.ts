export { AppointmentTutorialButton } from "./AppointmentTutorialButton"
export { PayPerPost, type PayPerPostProps } from "./PayPerPost"
export { Selection as PayPerPostSelection, type SelectionProps } from "./Selection"
export { useUserInterests } from "./useUserInterests"

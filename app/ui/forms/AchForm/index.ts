export { AchForm, type AchFormProps, type AchFormValue } from "./AchForm"

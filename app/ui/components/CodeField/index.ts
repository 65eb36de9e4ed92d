export { CodeField, type CodeFieldProps } from "./CodeField"
export { CODE_LENGTH, readCode } from "./readCode"

export { EditScreen } from "./EditScreen"
export { type EditorProps, type EditRequest, editValue } from "./editValue"

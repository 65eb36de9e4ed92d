export { Input, type InputProps } from "./Input"
export { InputCharacter, type InputCharacterProps } from "./InputCharacter"
export { InputWithLabel, type InputWithLabelProps } from "./InputWithLabel"

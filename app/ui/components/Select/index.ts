export { CurrencySelect, type CurrencySelectProps } from "./CurrencySelect"
export { Select, type SelectProps } from "./Select"
export { SelectWithLabel, type SelectWithLabelProps } from "./SelectWithLabel"

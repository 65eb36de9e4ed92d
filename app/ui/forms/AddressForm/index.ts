export { AddressForm, type AddressFormProps, type AddressFormValue } from "./AddressForm"

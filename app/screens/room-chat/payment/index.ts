export { PaymentScreen } from "./PaymentScreen"

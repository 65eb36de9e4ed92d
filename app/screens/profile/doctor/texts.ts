import { text } from "@/foundation"

export const bankTexts = {
  title: text("member.profile.memberACH.title", "ACH data"),
  description: text("member.profile.memberACH.description", "Provide information for payments"),
  errorFields: text("member.profile.memberACH.errorFields", "Please enter all fields"),
  errorRepeatAccountNumber: text(
    "member.profile.memberACH.errorRepeatAccountNumber",
    "The account number does not equal the repeat account number",
  ),
}

export const officeTexts = {
  title: text("member.profile.extra-info.title", "Office information"),
  phone: text("member.profile.extra-info.phoneNumber", "Phone"),
  fax: text("member.profile.extra-info.fax", "Fax"),
  phoneValidationError: text(
    "member.profile.extra-info.phoneValidationError",
    "Enter valid phone number",
  ),
  mainAddress: text("member.profile.extra-info.mainAddress", "Main Address"),
  secondaryAddress: text("member.profile.extra-info.secondaryAddress", "Address {index}"),
  addAddressAction: text("member.profile.extra-info.addAddressAction", "Add Address"),
  addAddressActionError: text(
    "member.profile.extra-info.addAddressActionError",
    "Please enter all required fields",
  ),
}

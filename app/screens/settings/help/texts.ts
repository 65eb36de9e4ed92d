/*
 * Pairs the translation keys of the help screen and of its agreement email with their English
 * wording.
 */
import { text } from "@/foundation"

/**
 * The placeholder in baaBody has to keep the name that requestAgreement passes, which is "name".
 * The row and the email's subject have separate keys, so they can be worded differently.
 */
export const texts = {
  title: text("information.help-and-information.title", "Help and Information"),
  privacy: text("information.help-and-information.privacy", "Important Privacy Information"),
  chatWithUs: text("information.help-and-information.chatWithUs", "Chat with us"),
  licences: text("information.help-and-information.licences", "Licences of the software used"),
  baa: text("information.help-and-information.baa", "Request BAA"),
  baaSubject: text("information.help-and-information.baaSubject", "Request BAA"),
  baaBody: text(
    "information.help-and-information.baaBody",
    "Dear Yulp Team, Please send me BAA for my compliance records.\nMy name is {name}",
  ),
}

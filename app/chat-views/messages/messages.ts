import { text } from "@/foundation"

export const messages = {
  commentsBtnTitle: text("verticalListItemReactions.commentsBtnTitle", "Comment"),
  donationBtnTitle: text("payment.button.tips", "Tips"),
}

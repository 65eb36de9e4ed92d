import { text } from "@/foundation"

export const messages = {
  commentsBtnTitle: text("verticalListItemReactions.commentsBtnTitle", "Comment"),
  viewers: text("rooms.room-message-views-screen-header.headline", "Viewers"),
  donationBtnTitle: text("payment.button.tips", "Tips"),
}

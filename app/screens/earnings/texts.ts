import { text } from "@/foundation"

/** The texts of the earnings tab. `earnings.balance.total` belongs here too. */
export const texts = {
  currentBalance: text("earnings.balance.current", "Current Account Balance"),
  balanceHint: text(
    "earnings.balance.descriptionTooltip",
    "This is the money you’ve earned that hasn’t been paid out to your bank yet.",
  ),
  lifetimeEarned: text("transactionsHistory.lifetimeEarned", "Lifetime Earned:"),
  shop: text("transactionsHistory.shop", "Shop"),
  shopDescription: text("transactionsHistory.shopDescription", "Sell your stuff on Pelno."),
  shopButtonDescription: text(
    "transactionsHistory.shopButtonDescription",
    "Sell your stuff on Pelno",
  ),
  paidPosts: text("transactionsHistory.paidPosts", "Paid Post"),
  paidPostsDescription: text(
    "transactionsHistory.paidPostsDescription",
    "Monetize content your way with Paid Posts",
  ),
  paidPostsButtonDescription: text(
    "transactionsHistory.paidPostsButtonDescription",
    "Monetize content your way with Paid Posts",
  ),
  tipsDonations: text("transactionsHistory.tipsDonations", "Tips"),
  tipsDonationsDescription: text(
    "transactionsHistory.tipsDonationsDescription",
    "“Likes” are great, but Tips are better. Have your community show you some love with Tips integrated into every group and channel.",
  ),
  tipsDonationsButtonDescription: text(
    "transactionsHistory.tipsDonationsButtonDescription",
    "Get tips",
  ),
  subscriptions: text("transactionsHistory.subscriptions", "Subscriptions"),
  subscriptionsDescription: text(
    "transactionsHistory.subscriptionsDescription",
    "Monetize your content with Subscriptions",
  ),
  subscriptionsButtonDescription: text(
    "transactionsHistory.subscriptionsButtonDescription",
    "Build your community with Subscription-based monetization",
  ),
  appointments: text("transactionsHistory.appointments", "Appointments"),
  appointmentsDescription: text(
    "transactionsHistory.appointmentsDescription",
    "Schedule paid appointments",
  ),
  appointmentsButtonDescription: text(
    "transactionsHistory.appointmentsButtonDescription",
    "Payment for Appointment",
  ),
  showTutorial: text("transactionsHistory.showTutorial", "Show tutorial"),
  profileLink: text("transactionsHistory.profileLink", "Profile Link"),
  referralDescription: text(
    "transactionsHistory.referralDescription",
    "Every time a creator joins Pelno through your unique referral URL, you will receive 3% of their earnings for life.",
  ),
  learnMore: text("transactionsHistory.learnMore", "Learn more"),
  lifetimesReferrals: text(
    "transactionsHistory.lifetimesReferrals",
    "Lifetime Earned from Referrals",
  ),
}
